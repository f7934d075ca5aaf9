namespace Hollin.TovRPG;

/// <summary>Stages of the campaign: a sheet for each chapter, eight rows in each.</summary>
public sealed class ScenarioData : StaticTable<ScenarioData.Param>
{
    public sealed class Param
    {
        public int stage;

        [TextKey]
        public string name = "";

        /// <summary>Tickets that a start costs.</summary>
        public int ticket;

        /// <summary>What a victory brings: gold, experience of the player and of each hero, guild coins, elixir.</summary>
        public int gold;
        public int uexp;
        public int hexp;
        public int gp;
        public int attribute;
        public int elixir;

        /// <summary>Whose face the map shows; 0 for nobody's.</summary>
        [RowOf<CharacterData>]
        public int Boss;
    }
}

/// <summary>What falls in battle: sheets 0 to 3 for breakables 101 to 104, the last one for beaten heroes.</summary>
public sealed class DropItem : StaticTable<DropItem.Param>
{
    /// <summary>Asks for the last sheet.</summary>
    public const int LastSheet = 1000;

    public sealed class Param
    {
        /// <summary>From 1.</summary>
        public int chapter;

        /// <summary>Weights, in the order of the drops that the breakable or the battle lists.</summary>
        public float[] chance = [];
    }
}

/// <summary>Levels of the player; the row's position is the level, counted from 0.</summary>
public sealed class UserLevelData : StaticTable<UserLevelData.Param>
{
    public sealed class Param
    {
        public int level;
        public int exp;

        /// <summary>All experience at the end of the level.</summary>
        public double totalexp;
        public int maxticket;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
    }
}

/// <summary>Dungeons of the week. Lists go by difficulty.</summary>
public sealed class WeekDungeonInfo : StaticTable<WeekDungeonInfo.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>Element of the boss, from 1.</summary>
        public int nation;
        public string name_text = "";

        [TextKey]
        public string name = "";

        [TextKey]
        public string infoTitle = "";

        public string info_text = "";

        [TextKey]
        public string info = "";

        public string heroName_text = "";

        [TextKey]
        public string heroName = "";

        [RowOf<CharacterData>]
        public int heroId;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
        public int[] bossLevel = [];
        public int regist;

        [TextKey]
        public string registname = "";
    }
}

/// <summary>Which dungeons are open on a day of the week, from 1.</summary>
public sealed class WeekDungeonData : StaticTable<WeekDungeonData.Param>
{
    public sealed class Param
    {
        public int day;

        /// <summary>One for each panel; 0 hides it.</summary>
        [RowOf<WeekDungeonInfo>]
        public int[] dungeonId = [];

        public int ticket;

        /// <summary>Item and count of the day's extra reward, by difficulty.</summary>
        [RowOf<ItemData>]
        public int[] bonus = [];

        public int[] bonusCount = [];
    }
}

/// <summary>Expeditions, in the order of chapters; within a chapter in the order of their types.</summary>
public sealed class ExploreData : StaticTable<ExploreData.Param>
{
    public sealed class Param
    {
        public int chapter;
        public int type;
        public int ticket;

        /// <summary>Minutes of each leg.</summary>
        public int[] time = [];
        public int totalTime;

        /// <summary>Ids of <see cref="ExploreConditionData"/>, 0 for none.</summary>
        [RowOf<ExploreConditionData>]
        public int[] condition = [];

        [RowOf<ItemData>]
        public int[] reward = [];
    }
}

public sealed class ExploreConditionData : StaticTable<ExploreConditionData.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";
    }
}
