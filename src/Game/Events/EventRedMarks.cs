using static Hollin.TovRPG.Tov_GamEventPage;

namespace Hollin.TovRPG;

/// <summary>Which events have something to give.</summary>
public static class EventRedMarks
{
    /// <summary>The first page of the calendar with a gift, or -1.</summary>
    public static int FirstWaitingPage => Array.FindIndex([PageType.MonthAttendent, PageType.WeekAttendent, PageType.CookieEvent], Waits);

    /// <summary>Whether the attendance pass has a gift.</summary>
    public static bool PassWaits => Tov_GameEventManager.Instance.EventShop.attendPassData is { } pass && pass.now_attend_step < pass.today_cnt;

    /// <summary>Whether the level pass has a gift. In spite of its name, <c>next_step</c> is the number of steps that the player's level has reached.</summary>
    public static bool LevelPassWaits => Tov_GameEventManager.Instance.EventShop.levelPassData is { } pass && pass.now_reward_step < pass.next_step;

    public static bool AnyPassWaits => PassWaits || LevelPassWaits;

    /// <summary>Whether the tour's encore can be claimed.</summary>
    public static bool EncoreWaits => Tov_GameEventManager.Instance.EventShop.continueBonusData is { is_bonus: 1 };

    /// <summary>Whether a page of the calendar has a gift.</summary>
    public static bool Waits(PageType page) => Tov_GameEventManager.Instance.EventData(page) switch
    {
        Tov_GameEventManager.EventMissionData festival => EventTables.FestivalSteps.Exists(festival.CanClaim),
        { } card => card.count < card.todayCount,
        null => false,
    };
}
