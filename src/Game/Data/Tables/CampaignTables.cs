namespace Hollin.TovRPG;

/// <summary>Stages of the campaign: a sheet for each chapter, eight rows in each.</summary>
public sealed class ScenarioData : StaticTable<ScenarioData.Param>
{
    public sealed class Param
    {
        public int stage;

        [TextKey]
        public string name = "";

        /// <summary>The tickets that each start costs.</summary>
        public int ticket;

        /// <summary>
        /// What a victory brings: gold, experience of the player, experience of each hero, guild coins and elixir. Nothing reads <c>attribute</c>.
        /// </summary>
        public int gold;
        public int uexp;
        public int hexp;
        public int gp;
        public int attribute;
        public int elixir;

        /// <summary>The hero whose face marks the stage on the map; 0 for none.</summary>
        [RowOf<CharacterData>]
        public int Boss;
    }
}

/// <summary>What falls in battle: sheets 0 to 3 for breakables 101 to 104, the last one for beaten heroes.</summary>
public sealed class DropItem : StaticTable<DropItem.Param>
{
    /// <summary>Stands for the last sheet in a look-up.</summary>
    public const int LastSheet = 1000;

    public sealed class Param
    {
        /// <summary>The chapter, counted from 1.</summary>
        public int chapter;

        /// <summary>The weight of each drop, in the order in which the breakable or the battle lists them.</summary>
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

        /// <summary>The experience from level 0 to the end of this level.</summary>
        public double totalexp;
        public int maxticket;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
    }
}

/// <summary>The dungeons of the week. Each list has an entry for each difficulty.</summary>
public sealed class WeekDungeonInfo : StaticTable<WeekDungeonInfo.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The element of the boss, counted from 1.</summary>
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

        /// <summary>The dungeon on each panel of the menu; 0 hides the panel.</summary>
        [RowOf<WeekDungeonInfo>]
        public int[] dungeonId = [];

        public int ticket;

        /// <summary>The items of the day's extra reward and, in the next list, their counts, both by difficulty.</summary>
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

        /// <summary>The minutes that each leg of the way takes.</summary>
        public int[] time = [];
        public int totalTime;

        /// <summary>The conditions that the heroes must meet; 0 for none.</summary>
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
