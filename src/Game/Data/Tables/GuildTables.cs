namespace Hollin.TovRPG;

/// <summary>The guild shop: items (sheet 0) and buffs (sheet 1). The members' shop, which no screen opens, sells the same items for gold or gems.</summary>
public sealed class GuildShopData : StaticTable<GuildShopData.Param>
{
    public sealed class Param
    {
        /// <summary>The place in the shop, from 1.</summary>
        public int index;

        /// <summary>The item that is sold. For a buff it is a number from 0 on, which names the picture.</summary>
        public int itemtype;

        [TextKey]
        public string name = "";

        /// <summary>The level that the guild needs.</summary>
        public int level;

        [TextKey]
        public string explain = "";

        /// <summary>The number of items in one purchase, or the hours for which a buff lasts. Tickets are filled up, whatever it says.</summary>
        public int value;

        /// <summary>How often a player may buy an item before it is renewed. For a buff it is 0 and means nothing.</summary>
        public int limit;

        /// <summary>The price in the members' shop: gold or, if that is 0, gems.</summary>
        public int gold;
        public int gem;

        /// <summary>The price in the guild shop, and what a purchase in the members' shop brings the guild.</summary>
        public int guildCoin;

        /// <summary>Whether the goods come by letter. That is so for everything that the player has to open.</summary>
        public bool byMail;
    }
}

/// <summary>Levels of a guild, which rises by the points that its members earn.</summary>
public sealed class GuildLevel : StaticTable<GuildLevel.Param>
{
    public sealed class Param
    {
        /// <summary>The level, counted from 1.</summary>
        public int level;

        /// <summary>Points that lead from this level to the next one.</summary>
        public int nextExp;

        /// <summary>The points from level 1 to the end of this level.</summary>
        public int totalExp;
    }
}

/// <summary>Houses of guild members; the row's position is the level, counted from 0. Nobody can build one.</summary>
public sealed class GuildHouseData : StaticTable<GuildHouseData.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";

        /// <summary>Level that the player needs.</summary>
        public int ulevel;

        /// <summary>What building it costs.</summary>
        public int gold;

        /// <summary>Minutes that building it takes.</summary>
        public int buildtime;

        /// <summary>The minutes between two gifts of the house. They make whole hours, since the player reads only those.</summary>
        public int itemtime;
    }
}

/// <summary>Missions of a guild, which no screen offers. Lists hold the daily and the weekly form.</summary>
public sealed class GuildMissionData : StaticTable<GuildMissionData.Param>
{
    public sealed class Param
    {
        [TextKey]
        public string name = "";

        [TextKey]
        public string explain = "";

        /// <summary>How often it must be done.</summary>
        public int[] count = [];

        /// <summary>The number that the popup shows as the reward. Nobody gets it.</summary>
        public int[] rewardcount = [];
    }
}
