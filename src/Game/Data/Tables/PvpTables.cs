namespace Hollin.TovRPG;

/// <summary>Upgrades of the arena's formation. Those of the four elements have three rows: attack, health, defence.</summary>
public sealed class PvpUpData : StaticTable<PvpUpData.Param>
{
    public sealed class Param
    {
        /// <summary>The place of the row's value among those of the upgrade.</summary>
        public int index;
        public int id;

        [TextKey]
        public string name = "";

        [TextKey]
        public string explain = "";

        public float[] value = [];

        /// <summary>The price in fame of each level, by the level.</summary>
        public int[] point = [];

        /// <summary>The price of a reset in gems.</summary>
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

        /// <summary>
        /// A player whose score is below this falls to the next lower tier. One of <c>upPoint</c> or more rises to the next higher one.
        /// </summary>
        public int downPoint;
        public int upPoint;

        /// <summary>The gems for a player who ends a season in this tier. The other rewards are in <see cref="TierReward"/>.</summary>
        public int seasonGems;

        /// <summary>The levels of the twelve upgrades that opponents of this tier have. The limit battle has no upgrades.</summary>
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

        /// <summary>The price of a search in gold.</summary>
        public int search;
        public int winPoint;
        public int losePoint;

        /// <summary>The price in gems of a fight without a ticket.</summary>
        public int gem;
    }
}

/// <summary>Floors of the five towers.</summary>
public sealed class TopInfo : StaticTable<TopInfo.Param>
{
    public sealed class Param
    {
        public int floor;

        /// <summary>The price in gems of a fight after the day's free ones.</summary>
        public int gem;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardcount = [];

        [RowOf<ItemData>]
        public int bonus;

        public int bonuscount;

        /// <summary>The heroes of the floor. The next lists tell more of each; grades and levels count from 1.</summary>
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

        /// <summary>The number of the icon.</summary>
        public int code;
        public int level;
    }
}

public sealed class TopShopData : StaticTable<TopShopData.Param>
{
    public sealed class Param
    {
        [RowOf<TopItemData>]
        public int itemtype;
    }
}
