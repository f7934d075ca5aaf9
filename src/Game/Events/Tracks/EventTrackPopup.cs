using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A counter that travels along a row of steps, each with a reward. The templates of both popups use <c>event/track</c>.</summary>
public abstract class EventTrackPopup : Tov_Event_Popup
{
    /// <summary>The <see cref="Tov_EventMission.rewardState"/> of a step whose reward has been taken.</summary>
    private const int Claimed = 1;

    public Text count;
    public Countdown remainTime;
    public CellList missionItem;

    /// <summary>The steps that the list shows.</summary>
    private List<Tov_EventMission>? shown;

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>The name of the popup's template.</summary>
    protected abstract string Template { get; }

    protected abstract List<Tov_EventMission> Steps { get; }

    protected abstract int CurCount { get; }

    protected abstract DateTime EndTime { get; }

    private bool IsOver => EndTime <= Stage.Clock.Now;

    public override void SetPopup()
    {
        base.SetPopup();
        SetMission();
    }

    /// <summary>Lists the steps and scrolls to the first reward that waits, or else to the step at which the player is.</summary>
    public void SetMission()
    {
        shown = Steps;
        count.Value = Format.Count(CurCount);
        int current = Math.Max(0, Steps.FindLastIndex(step => step.startCount <= CurCount));
        missionItem.Show(Steps.Index(), (Tov_Event_MissionItem row, (int Index, Tov_EventMission Step) entry) =>
        {
            row.actionReward = OnGetReward;
            row.SetMissionItem(entry.Step, CurCount);
            row.countObject.SetActive(entry.Index == current);
        });
        int waiting = Steps.FindIndex(static step => step.CanBeClaimed);
        missionItem.ScrollTo(waiting >= 0 ? waiting : current);
        ShowTime();
    }

    public abstract void OnGetReward(int level);

    /// <summary>Opens the mailbox, which lies below all popups. When it is closed, the track comes back.</summary>
    public void OnMailBox()
    {
        Action? whenClosed = actionClose;
        string template = Template;
        Close();
        Tov_MainUI.Instance.OpenSentGifts(back: () => Popups.OpenEvent<EventTrackPopup>(template, popup => popup.actionClose = whenClosed));
    }

    /// <summary>Closes the popup. Reserved: nothing calls it.</summary>
    public void OnClosePopup() => Close();

    /// <summary>Claims the reward of a step. If the server has sent it before and its answer was lost, the step now shows as claimed too.</summary>
    protected void Claim<TBody>(int level, Tov_NetRequest<TBody, NoData> request)
        where TBody : class, new()
    {
        Dictionary<int, Action> known = new(Tov_GameManager.TellsNotStored)
        {
            [Tov_NetErrorCode.ALREADY_REWARD] = () =>
            {
                MarkClaimed();
                ResultGetReward(level);
            },
            [Tov_NetErrorCode.DO_NOT_REWARD] = () =>
            {
                // The server pays nothing after the event's end, which may have come while the request was on its way.
                TellFailure();
                ShowTime();
            },
            [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer,
        };
        this.Ask(
            request,
            apply: _ => MarkClaimed(),
            show: _ => ResultGetReward(level),
            known: known,
            failed: known.IfNotListed(TellFailure),
            quiet: true);

        void MarkClaimed()
        {
            // The step is looked up only now, since a reload of the missions may have replaced all steps.
            Steps.Find(step => step.level == level)?.rewardState = Claimed;
            Tov_LobbyUI.InstanceOrNone?.ShowEventButtons();
        }

        void TellFailure() => Popups.Toast(Tov_Language.STR(IsOver ? "value_event_end" : MessageKey.CollectingFailed));
    }

    /// <summary>Shows the steps as soon as they are there. They come with the missions, which may still be loading when the popup opens.</summary>
    protected override void OnUpdate()
    {
        if (shown != Steps)
        {
            SetMission();
        }
    }

    private void ShowTime()
    {
        if (!IsOver)
        {
            remainTime.Run(EndTime, static left => $"{Tov_Language.STR("value_remain_Time")}: {left}", ShowTime);
            return;
        }

        remainTime.Stop(Tov_Language.STR("value_event_end"));
        if (Steps.FindAll(static step => step.CanBeClaimed) is { Count: > 0 } rest)
        {
            rest.ForEach(static step => step.rewardState = Claimed);
            EventHost.TellRest();
            SetMission();
        }
    }

    private void ResultGetReward(int level)
    {
        int place = Steps.FindIndex(step => step.level == level);
        missionItem.Cells<Tov_Event_MissionItem>().ElementAtOrDefault(place)?.GetReward();
        Popups.Toast(Tov_Language.STR(MessageKey.RewardIsInMailbox));
    }
}

/// <summary>The festival's challenge, which counts cleared stages.</summary>
public sealed class Tov_Event_MissionPopup : EventTrackPopup
{
    public const string TemplateName = "Evt_ChickenRib_Popup";

    protected override string Template => TemplateName;

    protected override List<Tov_EventMission> Steps => Player.eventMission.eventMissions;

    protected override int CurCount => Player.eventMission.curCount;

    protected override DateTime EndTime => Player.eventMission.endTime;

    public override void OnGetReward(int level) =>
        Claim(level, new Tov_NetEventMissionGetReward { data = new() { idx = Player.eventMission.id, type = Player.eventMission.type, lv = level } });
}

/// <summary>The newcomers' track, which counts stars to the end of its last day.</summary>
public sealed class Tov_Event_NewbieMissionPopup : EventTrackPopup
{
    public const string TemplateName = "Evt_NewUser_Popup";

    protected override string Template => TemplateName;

    protected override List<Tov_EventMission> Steps => Player.newbieMission.eventMissions;

    protected override int CurCount => Player.newbieMission.curCount;

    protected override DateTime EndTime => Player.newbieMission.endTime.Date.AddDays(1);

    public override void OnGetReward(int level) => Claim(level, new Tov_NetNewbieMissionGetReward { data = new() { idx = level } });
}
