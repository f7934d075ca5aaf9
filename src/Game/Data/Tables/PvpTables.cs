namespace Hollin.TovRPG;

/// <summary>Upgrades of the arena's formation. Those of the four elements have three rows: attack, health, defence.</summary>
public sealed class PvpUpData : StaticTable<PvpUpData.Param>
{
    public sealed class Param
    {
        /// <summary>Which of the upgrade's values the row holds.</summary>
        public int index;
        public int id;

        [TextKey]
        public string name = "";

        [TextKey]
        public string explain = "";

        public float[] value = [];

        /// <summary>Price of the level after each level.</summary>
        public int[] point = [];

        /// <summary>Gems.</summary>
        public int reset;
        public int maxlevel;
    }
}

/// <summary>Tiers of the limit battle (sheet 0) and the arena (sheet 1).</summary>
public sealed class PvpTierInfo : StaticTable<PvpTierInfo.Param>
{
    public sealed class Param
    {
        public int id;
        public int gate;

        [TextKey]
        public string name = "";

        /// <summary>Scores below and above which the tier is left.</summary>
        public int downPoint;
        public int upPoint;

        /// <summary>For a season that ends in this tier. <see cref="TierReward"/> has what comes with them.</summary>
        public int seasonGems;

        /// <summary>Levels of the twelve upgrades with which the others of this tier fight. The limit battle has none.</summary>
        public int[] upgrades = [];
    }
}

/// <summary>Prices of the limit battle (sheet 0) and the arena (sheet 1); the row's position is the number of earlier searches.</summary>
public sealed class PvpInfoData : StaticTable<PvpInfoData.Param>
{
    public sealed class Param
    {
        public int count;
        public int gateReward;
        public int season;

        /// <summary>Gold for another opponent.</summary>
        public int search;
        public int winPoint;
        public int losePoint;

        /// <summary>Gems for a fight without a ticket.</summary>
        public int gem;
    }
}

/// <summary>Floors of the five towers.</summary>
public sealed class TopInfo : StaticTable<TopInfo.Param>
{
    public sealed class Param
    {
        public int floor;

        /// <summary>Gems for a fight when the day's plays are used up.</summary>
        public int gem;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardcount = [];

        [RowOf<ItemData>]
        public int bonus;

        public int bonuscount;

        /// <summary>Heroes of the floor; their grade and level count from 1.</summary>
        [RowOf<CharacterData>]
        public int[] enemy = [];

        public int[] Overpower = [];
        public int[] Grade = [];
        public int[] level = [];
        public float[] cooltime = [];
    }
}

/// <summary>Items of the tower's own shop.</summary>
public sealed class TopItemData : StaticTable<TopItemData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>Number of the icon.</summary>
        public int code;
        public int level;
    }
}

public sealed class TopShopData : StaticTable<TopShopData.Param>
{
    public sealed class Param
    {
        /// <summary>Id of <see cref="TopItemData"/>.</summary>
        [RowOf<TopItemData>]
        public int itemtype;
    }
}
