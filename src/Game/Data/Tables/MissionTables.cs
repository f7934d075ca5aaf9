namespace Hollin.TovRPG;

/// <summary>
/// Missions: sheets for daily, weekly, continuing and guide missions. A continuing one has a row for each level. Nothing reads the columns that end in
/// <c>_text</c>.
/// </summary>
public sealed class MissionData : StaticTable<MissionData.Param>
{
    public sealed class Param
    {
        /// <summary>The mission's number, which counts from 1 in each sheet. All levels of a continuing mission share it.</summary>
        public int id;

        /// <summary>The mission's level, counted from 0. Only continuing missions have more than one.</summary>
        public int level;

        public string name_text = "";

        /// <summary>The mission's short name. No screen shows it, and all rows have the same text here as in <see cref="explain"/>.</summary>
        [TextKey]
        public string name = "";

        public string explain_text = "";

        /// <summary>The sentence that tells players what to do.</summary>
        [TextKey]
        public string explain = "";

        /// <summary>The number that completes the mission: of deeds, of stages or of a level. Levels count from 1, as the player sees them.</summary>
        public int count;

        /// <summary>The item of the reward.</summary>
        [RowOf<ItemData>]
        public int type;

        public int rewardCount;

        /// <summary>Where the Go button of a guide mission leads.</summary>
        public GuidePlace place;

        public GuideGoal goal;

        /// <summary>What the mission counts. A guide mission counts only when its goal is <see cref="GuideGoal.Count"/>.</summary>
        public MissionEvent counted;
    }
}

/// <summary>Where a guide mission can be done.</summary>
public enum GuidePlace
{
    None,
    Campaign,
    Draws,
    ItemShop,
    Heroes,
    Equipment,
    Airship,
    Exploration,
    WeekDungeon,
    Arena,
    Tower,
}

/// <summary>What completes a guide mission. It may have been done before the mission came up.</summary>
public enum GuideGoal
{
    /// <summary>
    /// Something must be done often enough. What was done before the mission came up counts too, but each deed counts for one mission only.
    /// </summary>
    Count,
    StagesWon,
    HeroLevel,
    AirshipLevel,
}

/// <summary>Steps of the newcomers' star event.</summary>
public sealed class NewbieMissionData : StaticTable<NewbieMissionData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The stars at which the step begins.</summary>
        public int start;

        /// <summary>The stars at which it is done, including those of the steps before.</summary>
        public int count;

        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;
    }
}

/// <summary>Game events, in package "event".</summary>
public sealed class GameEventInfo : StaticTable<GameEventInfo.Param>
{
    public sealed class Param
    {
        /// <summary>
        /// The event's number, which no other row has: one of <see cref="Tov_GameEventManager.EventType"/>. After the calendar and the notice of an update
        /// come the events that sell something.
        /// </summary>
        public int type;

        /// <summary>
        /// The event's name. Of the calendar and the notice it is also the key of a preference, which has the day on which the player wanted to see no more of
        /// them. Offers have keys of their own.
        /// </summary>
        public string name = "";

        /// <summary>The template of the event's popup.</summary>
        public string templateName = "";

        /// <summary>Anything but 0 lets the event open by itself in the lobby.</summary>
        public int active;

        /// <summary>Events that open by themselves do so in this order.</summary>
        public int order;

        /// <summary>The event's row among the event shops. Only events that sell something need it.</summary>
        [RowOf<EventShopData>]
        public int shopid;
    }
}

/// <summary>
/// Steps of the lantern festival, which collects lanterns, in package "event". The festival's missions have steps with the same counts, but they count
/// cleared stages and bring gems.
/// </summary>
public sealed class EventMissionData : StaticTable<EventMissionData.Param>
{
    public sealed class Param
    {
        /// <summary>The step, from 1.</summary>
        public int level;

        /// <summary>How many lanterns it asks for.</summary>
        public int count;

        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;
    }
}

/// <summary>Rewards for each visit, on the card of the month (sheet 0) and that of the week (sheet 1), in package "event".</summary>
public sealed class AttendanceData : StaticTable<AttendanceData.Param>
{
    /// <summary>The sheets.</summary>
    public const int Month = 0, Week = 1;

    public sealed class Param
    {
        /// <summary>The place on the card, from 1.</summary>
        public int day;

        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;
    }
}

/// <summary>Rewards of the attendance pass (sheet 0, a step for each day) and the level pass (sheet 1, a step for some levels), in package "event".</summary>
public sealed class PassReward : StaticTable<PassReward.Param>
{
    /// <summary>The sheets.</summary>
    public const int Attendance = 0, Level = 1;

    public sealed class Param
    {
        /// <summary>The day or the level, from 1.</summary>
        public int step;

        /// <summary>What everybody gets.</summary>
        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;

        /// <summary>What those who have bought the pass get besides.</summary>
        [RowOf<ItemData>]
        public int premium;

        public int premiumCount;
    }
}
