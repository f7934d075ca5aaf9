namespace Hollin.TovRPG;

/// <summary>Upgrades of the arena's formation. The drills of the four elements have three rows: attack, health, defence.</summary>
public sealed class PvpUpData : StaticTable<PvpUpData.Param>
{
    public sealed class Param
    {
        /// <summary>Which of the upgrade's values the row holds, from 0.</summary>
        public int index;

        /// <summary>The upgrade, from 1.</summary>
        public int id;

        [TextKey]
        public string name = "";

        [TextKey]
        public string explain = "";

        /// <summary>What the upgrade does at each level, from level 0 on: a count or a part.</summary>
        public float[] value = [];

        /// <summary>Fame that each level costs; the first entry is level 0, which costs nothing.</summary>
        public int[] point = [];

        /// <summary>Gems for putting the upgrade back to level 0.</summary>
        public int reset;

        public int maxlevel;
    }
}

/// <summary>Tiers of the limit battle (sheet 0), to which no screen leads, and of the arena (sheet 1).</summary>
public sealed class PvpTierInfo : StaticTable<PvpTierInfo.Param>
{
    public sealed class Param
    {
        /// <summary>The tier, counted from 1, which is the lowest.</summary>
        public int id;

        /// <summary>The number that players read, which is 1 for the best tier.</summary>
        public int gate;

        [TextKey]
        public string name = "";

        /// <summary>Whoever falls below this score goes down a tier.</summary>
        public int downPoint;

        /// <summary>Whoever reaches this score goes up a tier. In the best tier it is 0 and means nothing.</summary>
        public int upPoint;

        /// <summary>The gems for a player who ends a season in this tier. The other rewards are in <see cref="TierReward"/>.</summary>
        public int seasonGems;

        /// <summary>The levels of the twelve upgrades that opponents have whose best tier so far is this one. The limit battle has no upgrades.</summary>
        public int[] upgrades = [];
    }
}

/// <summary>
/// What a search for an opponent costs in the limit battle (sheet 0) and the arena (sheet 1), and how much score the fight is about. The row's position
/// is the number of earlier searches of the day that were paid.
/// </summary>
public sealed class PvpInfoData : StaticTable<PvpInfoData.Param>
{
    public sealed class Param
    {
        /// <summary>The number of earlier searches, like the row's position.</summary>
        public int count;

        /// <summary>
        /// The gems that a screen shows as the reward for reaching a tier. Nobody gets them. Only in this column the row's position is the tier, from 0.
        /// </summary>
        public int gateReward;

        /// <summary>Nothing reads it.</summary>
        public int season;

        /// <summary>The price of a search in gold.</summary>
        public int search;

        /// <summary>Score that a victory over an equal brings. Over a stronger player it brings more.</summary>
        public int winPoint;

        /// <summary>Score that a defeat by an equal costs. By a weaker player it costs more.</summary>
        public int losePoint;

        /// <summary>The price in gems of a fight without a ticket.</summary>
        public int gem;
    }
}
