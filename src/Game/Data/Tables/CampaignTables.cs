namespace Hollin.TovRPG;

/// <summary>Stages of the campaign: a sheet for each chapter, eight rows in each.</summary>
public sealed class ScenarioData : StaticTable<ScenarioData.Param>
{
    public sealed class Param
    {
        /// <summary>Its number in the whole campaign, from 1.</summary>
        public int stage;

        [TextKey]
        public string name = "";

        /// <summary>The power of the squads for which the stage is made.</summary>
        public int power;

        /// <summary>The tickets that each start costs.</summary>
        public int ticket;

        /// <summary>The gold that a victory brings. It also brings <see cref="uexp"/>, <see cref="hexp"/>, <see cref="gp"/> and <see cref="elixir"/>.</summary>
        public int gold;

        /// <summary>Experience of the player.</summary>
        public int uexp;

        /// <summary>Experience of each hero who fought.</summary>
        public int hexp;

        /// <summary>Guild coins.</summary>
        public int gp;

        /// <summary>Nothing reads it.</summary>
        public int attribute;

        public int elixir;

        /// <summary>The hero whose face the map shows; 0 for none.</summary>
        [RowOf<CharacterData>]
        public int Boss;
    }
}

/// <summary>What falls in battle: sheets 0 to 3 for the things with the ids 101 to 104, which can be broken, and the last one for beaten heroes.</summary>
public sealed class DropItem : StaticTable<DropItem.Param>
{
    /// <summary>Stands for the last sheet, that of beaten heroes, in a look-up.</summary>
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
        /// <summary>The level, counted from 1 as players see it. Nothing reads it, since the row's position tells the same.</summary>
        public int level;

        /// <summary>The experience that leads from this level to the next one.</summary>
        public int exp;

        /// <summary>All experience from the first level to the end of this one.</summary>
        public double totalexp;

        /// <summary>The number of tickets up to which they come back by themselves.</summary>
        public int maxticket;

        /// <summary>What the player gets for reaching the level.</summary>
        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
    }
}

/// <summary>Dungeons of the week. Lists have an entry for each difficulty. Nothing reads the columns that end in <c>_text</c>.</summary>
public sealed class WeekDungeonInfo : StaticTable<WeekDungeonInfo.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The element of the boss, counted from 1.</summary>
        public int nation;
        public string name_text = "";

        /// <summary>Nothing reads it.</summary>
        [TextKey]
        public string name = "";

        /// <summary>Nothing reads it.</summary>
        [TextKey]
        public string infoTitle = "";

        public string info_text = "";

        /// <summary>What is to be done there.</summary>
        [TextKey]
        public string info = "";

        public string heroName_text = "";

        /// <summary>The boss's name.</summary>
        [TextKey]
        public string heroName = "";

        [RowOf<CharacterData>]
        public int heroId;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];

        /// <summary>The levels of the bosses, counted from 1.</summary>
        public int[] bossLevel = [];

        /// <summary>For each difficulty, the power of the squads for which it is made.</summary>
        public int[] power = [];

        /// <summary>Nothing reads it.</summary>
        public int regist;

        /// <summary>Says what the boss resists.</summary>
        [TextKey]
        public string registname = "";
    }
}

/// <summary>Which dungeons are open on each day of the week.</summary>
public sealed class WeekDungeonData : StaticTable<WeekDungeonData.Param>
{
    public sealed class Param
    {
        /// <summary>1 is Monday.</summary>
        public int day;

        /// <summary>The dungeon on each panel of the menu; 0 hides the panel.</summary>
        [RowOf<WeekDungeonInfo>]
        public int[] dungeonId = [];

        /// <summary>Nothing reads it: the difficulty decides how many tickets a victory takes.</summary>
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
        /// <summary>The chapter, counted from 1.</summary>
        public int chapter;

        /// <summary>Which of the chapter's expeditions it is, from 1.</summary>
        public int type;

        /// <summary>Tickets that a start costs.</summary>
        public int ticket;

        /// <summary>The minutes that each leg of the way takes.</summary>
        public int[] time = [];

        /// <summary>Minutes of all legs together.</summary>
        public int totalTime;

        /// <summary>What the heroes who go must be; 0 for no condition.</summary>
        [RowOf<ExploreConditionData>]
        public int[] condition = [];

        [RowOf<ItemData>]
        public int[] reward = [];

        /// <summary>How many there are of each reward.</summary>
        public int[] rewardCount = [];
    }
}

/// <summary>Conditions for the heroes of an expedition, such as "women only". <see cref="ExpeditionRules"/> decides what each id asks for.</summary>
public sealed class ExploreConditionData : StaticTable<ExploreConditionData.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";
    }
}
