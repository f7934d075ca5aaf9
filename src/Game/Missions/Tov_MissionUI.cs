using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The side panel with the daily, weekly and continuing missions. Every tab loads the lists anew.</summary>
public sealed class Tov_MissionUI : Tov_SidePanel
{
    /// <summary>A tab for each <see cref="MissionSheet"/>, except the guide's.</summary>
    public TabGroup tabs;
    public CellList items;
    public Countdown remainTime;
    public Text count;

    /// <summary>The open tab, which is a <see cref="MissionSheet"/>.</summary>
    [State]
    public int curTap;

    private Routine? loading;

    /// <summary>Whether the panel has just opened, and goes to the only tab with a reward when the missions have come.</summary>
    private bool seeksReward;

    public int totalMissionCount => Shown.Count;

    public int compMissionCount => Shown.Count(static mission => mission.isGetReward);

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    private List<Tov_MissionData> Shown => Missions.GeMissionData(curTap) ?? [];

    /// <summary>Opens the first tab.</summary>
    public void SetMission()
    {
        tabs.Select(MissionSheet.Daily);
        ChangeTap(MissionSheet.Daily);
        seeksReward = true;
    }

    /// <summary>Empties the panel, and loads the missions for a tab.</summary>
    public void ChangeTap(int index)
    {
        curTap = index;
        seeksReward = false;
        ClearList();
        Reload();
    }

    public void ClearList()
    {
        items.Clear();
        count.Value = "";
        remainTime.Stop();
    }

    /// <summary>Shows the missions of the open tab, and when they end.</summary>
    public void SetList()
    {
        items.Show(Shown, (Tov_MissionUIItem row, Tov_MissionData mission) => row.SetMissionItem(mission, OnGetReward));
        string collected = Format.Fraction(compMissionCount, totalMissionCount);

        // Continuing missions have no end, so their tab has neither a time nor a count.
        switch (curTap)
        {
            case MissionSheet.Daily:
                count.Value = Tov_Language.STR("value_menu_mission_daily_count", collected);
                remainTime.Run(Missions.endTime[MissionSheet.Daily], static left => Tov_Language.STR("value_menu_mission_daily_time", left), Reload);
                break;
            case MissionSheet.Weekly:
                count.Value = Tov_Language.STR("value_menu_mission_weekly_count", collected);
                remainTime.Run(Missions.endTime[MissionSheet.Weekly], static left => Tov_Language.STR("value_menu_mission_weekly_time", left), Reload);
                break;
        }

        checkRedMark();
    }

    /// <summary>Takes the reward of a mission, or says why there is none.</summary>
    public void OnGetReward(int id)
    {
        if (Missions.GetMissionData(curTap, id - 1) is not { } mission)
        {
            return;
        }

        if (mission.rewardEnable)
        {
            RequestMissionReward(mission);
        }
        else
        {
            bool isComplete = mission.curCount >= mission.maxCount;
            Popups.Refuse(Tov_Language.STR(isComplete ? MessageKey.RewardAlreadyCollected : MessageKey.MissionIsNotComplete));
        }
    }

    public void RequestMissionReward(Tov_MissionData mission)
    {
        // A continuing mission shows its next reward by the time the answer is celebrated.
        var item = (Tov_Property)mission.rewardType;
        int amount = mission.rewardCount;

        // Requests number the lists from 1: see MissionType.
        int requestType = mission.type + 1;
        this.Ask(
            new Tov_NetMissionReward { data = new() { idx = mission.id, type = requestType, lv = mission.level } },
            apply: static answer => Missions.GetReward(answer.type, answer.idx - 1),
            show: answer => ResultMissionReward(answer.idx, item, amount),
            known: new()
            {
                [Tov_NetErrorCode.MISSION_ALREADY_REWARD] = () =>
                {
                    Popups.Toast(Tov_Language.STR(MessageKey.RewardAlreadyCollected));
                    Reload();
                },
                [Tov_NetErrorCode.MISSION_FINISHED] = () =>
                {
                    Missions.ResetReward(requestType, mission.id - 1);
                    SetList();
                },

                // The day or the week has turned since the list came.
                [Tov_NetErrorCode.DO_NOT_REWARD] = Reload,
            });
    }

    /// <summary>Shows on the tabs and on the panel's button whether a reward waits.</summary>
    public void checkRedMark()
    {
        foreach ((int list, bool waits) in Missions.isGetReward.Index())
        {
            tabs.SetMark(list, waits);
        }

        Tov_MainUI.Instance.SetRedMark_Mission(Missions.isGetReward.Contains(true));
    }

    public void CloseUI() => Node.SetActive(false);

    /// <summary>Opens the mailbox. When it is closed, the missions come back with the same tab.</summary>
    public void GotoMailBox()
    {
        int tab = curTap;
        CloseUI();
        Tov_MainUI.Instance.OpenSentGifts(back: () =>
        {
            Tov_MainUI.Instance.OnBtnMission();
            tabs.Select(tab);
            ChangeTap(tab);
        });
    }

    public override void BackButton() => CloseUI();

    protected override void OnEnabled()
    {
        tabs.Changed = ChangeTap;
        SetMission();
    }

    /// <summary>Loads all missions anew, if the panel is open.</summary>
    private void Reload()
    {
        loading?.Stop();
        loading = Node.IsActive ? StartRoutine(LoadMission()) : null;
    }

    private IEnumerator<Wait> LoadMission()
    {
        yield return Missions.RequestMissionList(busy: true);
        if (Missions.missionListLoad)
        {
            SetList();
            if (seeksReward && tabs.OnlyMarked is { } tab)
            {
                curTap = tab;
                tabs.Select(tab);
                ClearList();
                SetList();
            }

            seeksReward = false;
            ScrollToReward();
        }
    }

    /// <summary>Shows the first mission whose reward waits, or the top of the list if there is none.</summary>
    private void ScrollToReward() => items.ScrollTo(Math.Max(0, Shown.FindIndex(static mission => mission.rewardEnable)));

    private void ResultMissionReward(int id, Tov_Property item, int amount)
    {
        Tov_MissionUIItem? row = items.Cells<Tov_MissionUIItem>().ElementAtOrDefault(id - 1);
        Flourish.ToMailbox(row?.reward.Node ?? Node, item, amount);
        Popups.Toast(Tov_Language.STR(MessageKey.RewardIsInMailbox));
        SetList();
        if (Missions.isGetReward[curTap])
        {
            ScrollToReward();
        }

        Tov_MainUI.Instance.CheckNewMaile();
    }
}
