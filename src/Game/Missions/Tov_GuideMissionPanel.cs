using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows what a newcomer should do next, leads there and gives the reward. After the last guide mission it shows the missions of the day and the week.
/// </summary>
public sealed class Tov_GuideMissionPanel : Component
{
    /// <summary>The number of missions of the day, and of the week, that can show here one after the other.</summary>
    private const int MostShown = 8;

    /// <summary>How many seconds the reward's name, the show of the reward and the mark of a new mission stay.</summary>
    private const float NameTime = 0.7f;
    private const float RewardTime = 1.5f;
    private const float NewTime = 2;

    /// <summary>The number of frames after which the panel looks whether the player has got on.</summary>
    private const int LookEvery = 6;

    /// <summary>Shows a guide mission that isn't done yet. Its button leads to where the player can do it.</summary>
    public Tov_GuideMissionInfo missionInfo;

    /// <summary>Shows one that is done. Its button takes the reward.</summary>
    public Tov_GuideMissionInfo missionComplete;

    /// <summary>The same for a mission of the day or the week. Both buttons lead to the list of these missions.</summary>
    public Tov_GuideMissionInfo dailyMission, dailyMissionComplete;

    /// <summary>The mark of a new mission.</summary>
    public Node newMission;

    /// <summary>The box that names the reward for a moment.</summary>
    public Node itemInfo;

    public Text itemName;

    /// <summary>The show of a reward that has just been taken.</summary>
    public Node rewardEffect;

    /// <summary>What the panel shows. Another menu's panel may have taken its reward meanwhile.</summary>
    private Tov_MissionData? shown;

    /// <summary>How that mission stood when the panel showed it.</summary>
    private (bool IsDone, int Count) shownState;

    /// <summary>The routine that celebrates a reward and announces the next mission.</summary>
    private Routine? celebration;

    /// <summary>Hides the reward's name.</summary>
    private Routine? naming;

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    /// <summary>The mission that the panel should show: the guide mission, and after the last one those of the day and the week.</summary>
    private static Tov_MissionData? Current => Missions.guideMissionData is { isActive: true } or { rewardEnable: true }
        ? Missions.guideMissionData
        : NextOf(MissionSheet.Daily) ?? NextOf(MissionSheet.Weekly);

    /// <summary>Shows the mission that the player has now.</summary>
    public void SetMissionInfo()
    {
        rewardEffect.SetActive(false);
        if (Missions.isClaimingGuide)
        {
            // The player took the reward in another menu and came here at once. The next mission shows as soon as it has begun.
            ShowWithoutNewMark(missionInfo, null);
            return;
        }

        Tov_MissionData? mission = Current;
        bool isDone = mission is { rewardEnable: true };
        if (mission != Missions.guideMissionData)
        {
            ShowWithoutNewMark(isDone ? dailyMissionComplete : dailyMission, mission);
        }
        else if (mission.isActive)
        {
            // A mission that was done before the lobby was loaded is still active. One that is done during play isn't any more.
            ShowWithoutNewMark(isDone ? missionComplete : missionInfo, mission);
        }
        else
        {
            // The mission was done just now. If the panel still marks it as new, the mark stays.
            Show(missionComplete, mission);
        }
    }

    /// <summary>
    /// Follows what the player does while the panel shows, such as raising an element of the airship, and the counts that the server answers later. While a
    /// reward is taken the panel waits.
    /// </summary>
    protected override void OnUpdate()
    {
        bool isRewarding = Missions.isClaimingGuide || celebration is { IsDone: false };
        if (isRewarding || Stage.Clock.Frame % LookEvery != 0)
        {
            return;
        }

        Tov_MissionData? mission = Current;
        if (mission != shown || StateOf(mission) != shownState)
        {
            SetMissionInfo();
        }
    }

    /// <summary>Hides the reward's name and the mark of a new mission, which wouldn't disappear by themselves once the menu is left.</summary>
    protected override void OnDisabled()
    {
        itemInfo.SetActive(false);
        newMission.SetActive(false);
    }

    private static (bool IsDone, int Count) StateOf(Tov_MissionData? mission) =>
        mission == null ? default : (mission.rewardEnable, Tov_GuideMissionInfo.Done(mission));

    /// <summary>Shows a mission without the mark of a new one.</summary>
    private void ShowWithoutNewMark(Tov_GuideMissionInfo view, Tov_MissionData? mission)
    {
        newMission.SetActive(false);
        itemInfo.SetActive(false);
        Show(view, mission);
    }

    /// <summary>Shows a mission on one of the four views and hides the others. Without a mission it hides them all.</summary>
    private void Show(Tov_GuideMissionInfo view, Tov_MissionData? mission)
    {
        shown = mission;
        shownState = StateOf(mission);
        foreach (Tov_GuideMissionInfo each in (Tov_GuideMissionInfo[])[missionInfo, missionComplete, dailyMission, dailyMissionComplete])
        {
            each.Node.SetActive(each == view && mission != null);
        }

        if (mission != null)
        {
            view.SetInfo(mission);
            itemName.Value = ItemIcon.Name(mission.rewardType);
        }
    }

    /// <summary>The first mission of a list whose reward wasn't taken, or null if all were taken.</summary>
    /// <param name="list">A <see cref="MissionSheet"/>.</param>
    private static Tov_MissionData? NextOf(int list)
    {
        List<Tov_MissionData> listed = Missions.GeMissionData(list) ?? [];
        Tov_MissionData? open = listed.Take(MostShown).FirstOrDefault(static mission => !mission.isGetReward);
        if (open != null || listed.Count >= MostShown)
        {
            return open;
        }

        // A shorter list never counts as done, and goes on showing its last mission. The game has no such list.
        return listed.LastOrDefault();
    }

    /// <summary>Takes the reward of the guide mission.</summary>
    public void OnCompleteMission()
    {
        if (Missions.isClaimingGuide)
        {
            return;
        }

        if (shown != Missions.guideMissionData)
        {
            SetMissionInfo();
            return;
        }

        // The request belongs to the player's state and not to this panel, since the claim must also end if the panel is gone by then. After a refusal the
        // button is simply still there. The player reads of it only if the server can't save.
        Missions.isClaimingGuide = true;
        Tov_MissionData done = Missions.guideMissionData;
        Tov_UserInfo.Instance.Ask(
            new Tov_NetGuideMissionReward { data = new() { idx = done.id } },
            busy: false,
            quiet: true,
            apply: static answer => Missions.BeginGuideMission(answer.idx),
            show: _ => ShowReward(done),
            known: new(Tov_GameManager.TellsNotStored) { [Tov_NetErrorCode.ALREADY_REWARD] = GoOn },
            failed: static code =>
            {
                // This also runs after GoOn. Then the claim ends only when the next mission has begun.
                if (code != Tov_NetErrorCode.ALREADY_REWARD)
                {
                    Missions.isClaimingGuide = false;
                }
            });

        // The server has sent the reward before, but its answer was lost on the way.
        void GoOn()
        {
            Missions.BeginGuideMission(done.id + 1);
            ShowReward(done);
        }
    }

    /// <summary>Celebrates the reward, and then shows the next mission.</summary>
    private void ShowReward(Tov_MissionData done)
    {
        Popups.Toast(Tov_Language.STR("value_menu_guide_reward"));
        Tov_MainUI.InstanceOrNone?.CheckNewMaile();
        if (!IsDestroyed && Node.IsActive)
        {
            // The next mission may be done already, and its reward taken while it is still announced.
            celebration?.Stop();
            newMission.SetActive(false);
            missionComplete.Node.SetActive(false);
            rewardEffect.SetActive(true);
            Flourish.ToMailbox(Node, (Tov_Property)done.rewardType, done.rewardCount, SoundId.Gift);
            celebration = StartRoutine(Reward());
        }
    }

    private IEnumerator<Wait> Reward()
    {
        yield return Wait.Seconds(RewardTime);
        yield return Wait.Until(static () => !Missions.isClaimingGuide);
        SetNextMission();
        if (shown == null)
        {
            // That was the last guide mission, and those of the day and the week are all done.
            yield break;
        }

        Tov_SoundManager.Play(SoundId.MissionNew);
        newMission.SetActive(true);
        yield return Wait.Seconds(NewTime);
        newMission.SetActive(false);
    }

    /// <summary>Shows the next mission. The player may have done long ago what it asks for, and can then take the reward at once.</summary>
    private void SetNextMission()
    {
        SetMissionInfo();
        if (Missions.guideMissionData.rewardEnable)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.GuideMissionComplete));
        }
    }

    /// <summary>Leads to where the guide mission can be done.</summary>
    public void OnMoveMission() => GuideMissionWay.Go(Missions.guideMissionData.id);

    /// <summary>Opens the missions of the day and the week in the lobby.</summary>
    public void OnCompleteDailyMission()
    {
        Tov_MainUI main = Tov_MainUI.Instance;
        if (main.curMenuType != Tov_MenuType.Lobby)
        {
            main.BackToLobby();
        }

        main.OnBtnMission();
    }

    /// <summary>Marks the mission as new, when the guide missions have just begun.</summary>
    public void ShowNewMark() => newMission.SetActive(true);

    /// <summary>Names the reward for a moment, which begins anew with each press.</summary>
    public void OnItemInfo()
    {
        itemInfo.SetActive(true);
        naming?.Stop();
        naming = After(NameTime, () => itemInfo.SetActive(false));
    }
}
