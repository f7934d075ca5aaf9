using Stagecraft;
using FestivalStep = Hollin.TovRPG.EventMissionData.Param;
using PageType = Hollin.TovRPG.Tov_GamEventPage.PageType;

namespace Hollin.TovRPG;

/// <summary>
/// The lobby's events: attendance, the lantern festival and the event shop. Each visit of the lobby loads first how far the player is in them
/// (<see cref="LoadGameEvent"/>) and then the event shop, which tells its end (<see cref="EndLoadEventShop"/>). After the first load the popups of the day open,
/// one after the other (<see cref="CheckOpenEvent"/>). A popup that the player opens meanwhile waits for the end of the load.
/// </summary>
public sealed partial class Tov_GameEventManager : kISingleton<Tov_GameEventManager>
{
    /// <summary>The lobby's events, by their numbers in the table. Those from <see cref="Event_Shop_Popup_0"/> on are offers.</summary>
    public enum EventType
    {
        Game_Event = 0,
        Notice_Update = 1,
        Event_Shop = 2,
        Event_Shop_Popup_0 = 3,
        Event_Shop_Popup_1 = 4,
        Event_Shop_Popup_2 = 5,
    }

    [State]
    public Dictionary<EventType, Tov_GameEventInfo> gameEventList = [];

    /// <summary>The text of the popup about an update.</summary>
    [State]
    public string updateNotice = "";

    /// <summary>Whether the events' table has been read.</summary>
    [State]
    public bool isLoadData;

    /// <summary>Whether the popups of the day have had their turn, or are having it. They begin once the event shop is loaded, hence the name.</summary>
    [State]
    public bool isLoadShopData;

    public Tov_EventShopManager EventShop { get; private set; } = new();

    /// <summary>Forgets the events and their shop, which happens when a new copy of the player begins.</summary>
    public void Init()
    {
        gameEventList = [];
        EventShop = new Tov_EventShopManager();
        isLoadData = false;
        isLoadShopData = false;
        loadedOn = default;
        isLoading = false;
    }

    /// <summary>The counters of a page of the calendar, or null before they have been loaded.</summary>
    public GameEventData? EventData(PageType page) =>
        gameEventList.GetValueOrDefault(EventType.Game_Event)?.eventDatas.ElementAtOrDefault((int)page);

    /// <summary>Whether the event to which a row of the event shops leads is over. Of the calendar's events only the festival ends.</summary>
    /// <param name="row">A row without goods, which leads to a page of the calendar.</param>
    public bool HasEnded(EventShopData.Param row) => EventData((PageType)row.page) is EventMissionData { IsOver: true };

    /// <summary>Counts lanterns that the player has won for the festival.</summary>
    public void MissionCount(int count)
    {
        if (EventData(PageType.CookieEvent) is { } festival)
        {
            festival.count += count;
        }
    }

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    /// <summary>One event of the lobby.</summary>
    public sealed class Tov_GameEventInfo
    {
        /// <summary>The event's row of the table.</summary>
        public GameEventInfo.Param eventInfoData;

        /// <summary>
        /// The day of the month on which the player wanted to see no more of the event; 0 for none. Since the month isn't remembered, the event also stays
        /// away on the same day of later months.
        /// </summary>
        public int showDay;

        /// <summary>Whether the player has closed the event's popup in this run, so that it doesn't open by itself again.</summary>
        public bool checkOnceDay;

        /// <summary>Whether the event's popup can be opened. Reserved: nothing forbids it, and nothing reads this.</summary>
        public bool enable = true;

        /// <summary>The counters of the month's attendance, the week's attendance and the lantern festival. Only the calendar has any.</summary>
        public List<GameEventData> eventDatas = [];

        public bool IsOffer => eventInfoData.type >= (int)EventType.Event_Shop_Popup_0;
    }

    /// <summary>How far the player is in one event.</summary>
    public class GameEventData
    {
        /// <summary>The number by which the server knows the event.</summary>
        public int idx;

        /// <summary>The number of days that can be claimed by today.</summary>
        public int todayCount;

        /// <summary>The number of days that were claimed, or of lanterns that were won.</summary>
        public int count;

        /// <summary>The time at which the event begins, as the server writes it. Reserved: nothing reads it.</summary>
        public string startDate = "";

        /// <summary>The time at which the event ends, as the server writes it.</summary>
        public string endData = "";
    }

    /// <summary>How far the player is in the lantern festival. Its steps stand in the table of the same name.</summary>
    public sealed class EventMissionData : GameEventData
    {
        /// <summary>For each of the twenty steps 0 until its reward is claimed, and then 1 or more.</summary>
        public int[] reward = new int[20];

        public bool IsOver => Wire.ReadTime(endData) <= Stage.Current.Clock.Now;

        public bool IsClaimed(FestivalStep step) => reward.ElementAtOrDefault(step.level - 1) > 0;

        /// <summary>Whether the player has reached a step and not collected its reward, which comes by letter after the festival.</summary>
        public bool IsWaiting(FestivalStep step) => !IsClaimed(step) && count >= step.count;

        public bool CanClaim(FestivalStep step) => IsWaiting(step) && !IsOver;
    }
}
