/*
 * Keeps the player's progress in the events, lights the lobby's marks from it and opens popups by
 * the name of their template. LoadGameEvent builds gameEventList once and then asks the server.
 * The answer is stored in the entry for Game_Event, from which LightMarks works out the marks.
 * Whether the request succeeds or fails, it ends in Unblock.
 */
using Stagecraft;

namespace Hollin.TovRPG;

// What the lobby learns of its events, and their popups.
public sealed partial class Tov_GameEventManager
{
    private const string EventPackage = "event";

    /// <summary>Each visit of the lobby asks anew how far the player is.</summary>
    public void LoadGameEvent()
    {
        if (!isLoadData)
        {
            // Each row needs a type of its own, since ToDictionary throws on a duplicate key.
            // Without the table the list is empty, and OpenEventPopup then reports events as not
            // open.
            gameEventList = (Tov_AssetLoader.Instance.GetScriptableFromFile<GameEventInfo>(EventPackage, nameof(GameEventInfo))?.Rows(0) ?? [])
                .ToDictionary(static row => (EventType)row.type, row => new Tov_GameEventInfo { eventInfoData = row, showDay = Stage.Preferences.GetInt(row.name) });
            isLoadData = true;
        }

        RequestEventList();
    }

    public void RequestEventList() => this.Ask(new Tov_NetGameEventList(), show: ResultEventList, failed: static _ => Unblock(), busy: false, quiet: true);

    /// <summary>
    /// Null if the event isn't in the list or the index lies outside its data.
    /// </summary>
    public GameEventData? EventData(EventType type, int index) => gameEventList.GetValueOrDefault(type)?.eventDatas.ElementAtOrDefault(index);

    /// <param name="eventType">Which event.</param>
    /// <param name="deep">Its page.</param>
    public void OpenEventPopup(EventType eventType, int deep)
    {
        if (gameEventList.GetValueOrDefault(eventType) is { enable: true } info)
        {
            OpenTemplate(info.eventInfoData.templateName);
        }
        else
        {
            Tov_MainUI.ShowNotOpen();
        }
    }

    public void OpenEventShopPopup(string popupName, int shopId, EventType eventType) => OpenTemplate(popupName);

    /// <summary>Opens the popup of an event, or tells the player that the event is not open when the content has no such popup.</summary>
    /// <param name="template">Its name in package "event".</param>
    /// <param name="closed">Runs when the popup has been closed.</param>
    public static void OpenTemplate(string template, Action? closed = null)
    {
        // Looks for the template first, so that missing content leads to a message. The closed
        // action doesn't run in that case.
        if (Tov_AssetLoader.Instance.Find<Node>(EventPackage, template) == null)
        {
            Tov_MainUI.ShowNotOpen();
        }
        else
        {
            Popups.OpenEvent<Tov_Popup>(template, popup => popup.closed = closed);
        }
    }

    /// <summary>
    /// A missing row becomes zeros, and as 0 &lt; 0 is false, its mark stays dark.
    /// </summary>
    private static GameEventData Attendance(Tov_NetGameEventList.AttendanceData? row) =>
        new() { idx = row?.event_idx ?? 0, todayCount = row?.today_cnt ?? 0, count = row?.count ?? 0 };

    /// <summary>
    /// Puts the numbered fields into an array in which index i belongs to step i of the table.
    /// LightMarks relies on that.
    /// </summary>
    private static EventMissionData Collection(Tov_NetGameEventList.EventMissionData? row) => row == null ? new() : new()
    {
        idx = row.event_idx,
        count = row.collect_cnt,
        startDate = row.start_dt,
        endData = row.end_dt,
        reward =
        [
            row.reward_1, row.reward_2, row.reward_3, row.reward_4, row.reward_5, row.reward_6, row.reward_7, row.reward_8, row.reward_9, row.reward_10,
            row.reward_11, row.reward_12, row.reward_13, row.reward_14, row.reward_15, row.reward_16, row.reward_17, row.reward_18, row.reward_19, row.reward_20,
        ],
    };

    /// <summary>Screens rely on the order: the month, the week, the collection.</summary>
    private void ResultEventList(Tov_NetGameEventList.ResultInfo answer)
    {
        if (gameEventList.TryGetValue(EventType.Game_Event, out Tov_GameEventInfo? info))
        {
            // LightMarks also reads these by index and casts the third, so another order would
            // light wrong marks or throw.
            info.eventDatas = [Attendance(answer.month), Attendance(answer.week), Collection(answer.collect)];
            LightMarks(info.eventDatas);
        }

        Unblock();
    }

    private static void Unblock() => Tov_MainUI.InstanceOrNone?.block.SetActive(false);

    private static void LightMarks(List<GameEventData> datas)
    {
        // The answer can come when there is no lobby to mark. The counters are stored by then.
        if (Tov_MainUI.InstanceOrNone?.menus.GetValueOrDefault(Tov_MenuType.Lobby) is not Tov_LobbyUI lobby)
        {
            return;
        }

        // Lit while fewer stamps are taken than are due: 4 of 5 lights it, 5 of 5 doesn't.
        lobby.redMark_attend.SetActive(datas[0].count < datas[0].todayCount);
        lobby.redMark_weekAttend.SetActive(datas[1].count < datas[1].todayCount);
        int[] taken = ((EventMissionData)datas[2]).reward;
        List<Hollin.TovRPG.EventMissionData.Param> steps =
            Tov_AssetLoader.Instance.GetScriptableFromFile<Hollin.TovRPG.EventMissionData>(EventPackage, nameof(EventMissionData))?.Rows(0) ?? [];
        // Lit if a step is reached but not taken. With steps at 10, 20 and 30, a count of 20 and
        // taken 1, 0, 0, the second step lights it; with 1, 1, 0 nothing does. The filter by index
        // has to come first, while i is still the step's place in the table. A step beyond the end
        // of the array counts as not taken.
        lobby.redMark_cookie.SetActive(steps.Where((step, i) => taken.ElementAtOrDefault(i) < 1).Any(step => step.count <= datas[2].count));
    }
}
