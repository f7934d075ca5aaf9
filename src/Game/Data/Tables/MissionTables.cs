namespace Hollin.TovRPG;

/// <summary>Missions: sheets for daily, weekly, continuing and guide missions. A continuing one has a row for each level.</summary>
public sealed class MissionData : StaticTable<MissionData.Param>
{
    public sealed class Param
    {
        public int id;
        public int level;
        public string name_text = "";

        [TextKey]
        public string name = "";

        public string explain_text = "";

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

/// <summary>What completes a guide mission. All but <see cref="Count"/> may have been reached before the mission came up.</summary>
public enum GuideGoal
{
    /// <summary>
    /// Something must be done often enough. What was done before the mission came up counts once, for the first mission that asks for it.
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

        /// <summary>The number of stars at which the step begins. <c>count</c> is the one at which it ends.</summary>
        public int start;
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
        /// <summary>The event's number. Events 0 and 1 open the event popup, the others a shop.</summary>
        public int type;

        /// <summary>The event's name. Under it the device remembers the day on which the player wanted to see no more of the event.</summary>
        public string name = "";
        public string templateName = "";

        /// <summary>Anything but 0 lets the event open by itself in the lobby.</summary>
        public int active;
        public int order;

        [RowOf<EventShopData>]
        public int shopid;
    }
}

/// <summary>Steps of the collection event, in package "event".</summary>
public sealed class EventMissionData : StaticTable<EventMissionData.Param>
{
    public sealed class Param
    {
        public int level;
        public int count;

        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;
    }
}

/// <summary>Rewards of the month (sheet 0) and the week (sheet 1), in package "event".</summary>
public sealed class AttendanceData : StaticTable<AttendanceData.Param>
{
    public sealed class Param
    {
        public int day;

        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;
    }
}

/// <summary>The attendance pass (sheet 0, by day) and the level pass (1, by level): what is free, and what the pass adds.</summary>
public sealed class PassReward : StaticTable<PassReward.Param>
{
    public sealed class Param
    {
        public int step;

        [RowOf<ItemData>]
        public int reward;

        public int rewardCount;

        [RowOf<ItemData>]
        public int premium;

        public int premiumCount;
    }
}
