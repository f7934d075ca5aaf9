using Stagecraft;
using static Hollin.TovRPG.Tov_GamEventPage;

namespace Hollin.TovRPG;

/// <summary>The calendar: the month's card, the week's card and the lantern festival, each on a page.</summary>
public sealed class Tov_Event_GameEvent : Tov_Event_Popup
{
    /// <summary>The pages in the order of <see cref="PageType"/>.</summary>
    public Tov_GamEventPage[] eventPages = [];

    public TabGroup tabs;
    public RubberStamp stamp;

    /// <summary>The text that tells how long the festival still runs.</summary>
    public Text eventRemainTime;

    /// <summary>The page before, which nothing reads, and the open one.</summary>
    [State]
    public PageType prePageType = PageType.None, curPageType = PageType.None;

    public Tov_GamEventPage? curPage => eventPages.ElementAtOrDefault((int)curPageType);

    public override void SetPopup()
    {
        foreach ((int i, Tov_GamEventPage page) in eventPages.Index())
        {
            page.eventUI = this;

            // A page without a record gets an empty one. The festival's page needs a record of this class, and the other pages take any.
            page.eventData = Tov_GameEventManager.Instance.EventData((PageType)i) ?? new Tov_GameEventManager.EventMissionData();
            page.InitPanel();
            page.Close();
        }

        tabs.Changed = ChangePage;
        ShowMarks();

        // At midnight the popup is filled anew, and then it stays where it is.
        bool hasJustOpened = curPageType == PageType.None;
        ChangePage(hasJustOpened && deep == 0 ? tabs.OnlyMarked ?? 0 : deep);
        base.SetPopup();
    }

    public void ChangePage(int page)
    {
        curPage?.Close();
        stamp.Node.SetActive(false);
        prePageType = curPageType;
        curPageType = (PageType)page;
        deep = page;

        // This only shows the tab as chosen, and doesn't call this method again.
        tabs.Select(page);
        curPage?.Open();
    }

    public void SetStamp(Node pos) => stamp.Press(pos);

    public void ShowMarks()
    {
        for (int page = 0; page < eventPages.Length; page++)
        {
            tabs.SetMark(page, EventRedMarks.Waits((PageType)page));
        }
    }

    /// <summary>Keeps the festival's time going, as the countdown on the same page does.</summary>
    protected override void OnUpdate()
    {
        if (curPageType == PageType.CookieEvent)
        {
            DateTime end = Wire.ReadTime(curPage!.eventData.endData);
            eventRemainTime.Value = FestivalTime(end - Stage.Clock.Now);
        }
    }

    /// <summary>Writes the time that is left, in whole days if it is at least one.</summary>
    private static string FestivalTime(TimeSpan left)
    {
        if (left <= TimeSpan.Zero)
        {
            return Tov_Language.STR("value_event_end");
        }

        string time = left.Days > 0 ? Tov_Language.STR("value_Day", Format.Number(left.Days)) : Format.TimeLeft(left);
        return Tov_Language.STR("value_Guild_war_remainTime", time);
    }
}

/// <summary>A page of the calendar.</summary>
public abstract class Tov_GamEventPage : Tov_PageUI
{
    public enum PageType
    {
        None = -1,
        MonthAttendent = 0,
        WeekAttendent = 1,

        /// <summary>The lantern festival.</summary>
        CookieEvent = 2,
    }

    /// <summary>The event manager's record itself and no copy, so that a claim counts after the popup has closed.</summary>
    [State]
    public Tov_GameEventManager.GameEventData eventData;

    [State]
    public Tov_Event_GameEvent eventUI;
}
