using Stagecraft;

namespace Hollin.TovRPG;

// Loading what the server knows of the events: the counters, then the event shop's goods and passes.
public sealed partial class Tov_GameEventManager
{
    /// <summary>The day to which all that was loaded belongs, and the day on which the last load began. It may end after midnight.</summary>
    private DateTime loadedOn, askedOn;

    /// <summary>Runs when the load has ended, and opens the popup that waits for that.</summary>
    private Action? afterLoad;

    /// <summary>The busy sign, which shows while a popup waits.</summary>
    private IDisposable? waiting;

    private bool isLoading;

    private static Tov_LobbyUI? Lobby => Tov_LobbyUI.InstanceOrNone;

    /// <summary>Loads how far the player is in each event. Each visit of the lobby does so.</summary>
    public void LoadGameEvent()
    {
        if (!isLoadData)
        {
            gameEventList = EventTables.LobbyEvents.ToDictionary(
                static row => (EventType)row.type,
                row => new Tov_GameEventInfo { eventInfoData = row, showDay = Stage.Preferences.GetInt(row.name) });
            isLoadData = true;
            beganInTutorial = Tov_TutorialManager.Instance.IsLeading;
        }

        // A popup that still waits was asked for on a screen that is gone.
        StopWaiting();
        isLoading = true;
        StartRoutine(LoadBehindMenu());
    }

    /// <summary>Asks at once in the lobby. After a battle the menu to which it leads goes first, and whatever the player asks for there.</summary>
    private IEnumerator<Wait> LoadBehindMenu()
    {
        if (Tov_MainUI.InstanceOrNone is { IsLoading: true } main)
        {
            yield return Wait.Until(() => !main.Exists() || (!main.IsLoading && Tov_Network.Instance.IsIdle));
        }

        RequestEventList();
    }

    public void RequestEventList()
    {
        isLoading = true;
        askedOn = Stage.Clock.Now.Date;
        this.Ask(new Tov_NetGameEventList(), show: ResultEventList, failed: _ => ResultEventList(answer: null), busy: false, quiet: true);
    }

    /// <summary>Takes over the counters, and then loads what the player has bought and the event shop. Without an answer the old counters stay.</summary>
    private void ResultEventList(Tov_NetGameEventList.ResultInfo? answer)
    {
        if (answer == null)
        {
            // The day doesn't count as loaded, so the next popup that the player opens asks for the counters again.
            askedOn = default;
        }
        else if (gameEventList.TryGetValue(EventType.Game_Event, out Tov_GameEventInfo? info))
        {
            // In the order of the calendar's pages.
            info.eventDatas = [Attendance(answer.month), Attendance(answer.week), Festival(answer.collect)];
            Lobby?.ShowEventMarks();
        }

        // Nothing puts this cover over the lobby. If a template does, it ends here.
        Tov_MainUI.InstanceOrNone?.block.SetActive(false);
        Lobby?.CheckEventPurchase();
        EventShop.actionEndLoadData = EndLoadEventShop;
        EventShop.LoadShopData();
    }

    /// <summary>Runs when everything has been loaded. It opens the popup that waits for that and, after the first load, the popups of the day.</summary>
    public void EndLoadEventShop()
    {
        loadedOn = askedOn;
        isLoading = false;
        StopWaiting()?.Invoke();
        if (!isLoadShopData)
        {
            isLoadShopData = true;
            StartRoutine(CheckOpenEvent());
        }
    }

    /// <summary>Ends a load that has failed. If a popup has waited for it, that doesn't open, and the player is told why.</summary>
    internal void FailLoad(int code)
    {
        isLoading = false;
        if (StopWaiting() != null)
        {
            Tov_GameManager.Instance.NetErrorMessage(code);
        }
    }

    /// <summary>
    /// Opens a popup, but not before a load that is under way has ended. After midnight it first loads everything anew, since there are new stamps
    /// and goods.
    /// </summary>
    private void WhenLoaded(Action open)
    {
        if (!isLoading && loadedOn != Stage.Clock.Now.Date)
        {
            RequestEventList();
        }

        // The load may have begun just above.
        if (isLoading)
        {
            afterLoad = open;
            waiting ??= BusySign.Hold();
        }
        else
        {
            open();
        }
    }

    /// <returns>The action that was to follow the load.</returns>
    private Action? StopWaiting()
    {
        Action? open = afterLoad;
        waiting?.Dispose();
        afterLoad = null;
        waiting = null;
        return open;
    }

    private static GameEventData Attendance(Tov_NetGameEventList.AttendanceData? row) =>
        new() { idx = row?.event_idx ?? 0, todayCount = row?.today_cnt ?? 0, count = row?.count ?? 0 };

    private static EventMissionData Festival(Tov_NetGameEventList.EventMissionData? row) => row == null ? new() : new()
    {
        idx = row.event_idx,
        count = row.collect_cnt,
        startDate = row.start_dt,
        endData = row.end_dt,
        reward =
        [
            row.reward_1, row.reward_2, row.reward_3, row.reward_4, row.reward_5,
            row.reward_6, row.reward_7, row.reward_8, row.reward_9, row.reward_10,
            row.reward_11, row.reward_12, row.reward_13, row.reward_14, row.reward_15,
            row.reward_16, row.reward_17, row.reward_18, row.reward_19, row.reward_20,
        ],
    };
}
