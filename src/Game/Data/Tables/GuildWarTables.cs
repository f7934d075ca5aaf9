namespace Hollin.TovRPG;

/// <summary>Cards found on the war map.</summary>
public sealed class GuildWarEventData : StaticTable<GuildWarEventData.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";

        /// <summary>0: for the whole guild, else only for the ship that finds it.</summary>
        public int target;

        [RowOf<GuildWarEventEffect>]
        public int effect;

        /// <summary>
        /// How much the card does. What the number means depends on the effect: a part, a count or hours. Nothing reads that of the glue pot, which always
        /// halves the time of a repair.
        /// </summary>
        public float value;

        [TextKey]
        public string explain = "";
    }
}

/// <summary>What cards of the war do. In this table and the next ones some whole numbers are stored as floats.</summary>
public sealed class GuildWarEventEffect : StaticTable<GuildWarEventEffect.Param>
{
    public sealed class Param
    {
        public float id;

        [TextKey]
        public string name = "";
    }
}

/// <summary>What a ship finds on its way.</summary>
public sealed class GuildWarMoveEventData : StaticTable<GuildWarMoveEventData.Param>
{
    public sealed class Param
    {
        public float id;

        /// <summary>Nothing reads it.</summary>
        public string name = "";

        /// <summary>The item that is found, or 0 for nothing. Its number names the picture.</summary>
        [RowOf<ItemData>]
        public float type;

        public float count;

        [TextKey]
        public string explain = "";
    }
}

/// <summary>Prices for ending a move at once (sheet 0), ending a repair (1) and refuelling (2).</summary>
public sealed class WarReduceItemData : StaticTable<WarReduceItemData.Param>
{
    public sealed class Param
    {
        /// <summary>How often the player has bought it before in this war.</summary>
        public int count;

        /// <summary>Nothing reads it: the price is always in gems.</summary>
        public int type;

        /// <summary>The price in gems.</summary>
        public int value;
    }
}

/// <summary>How much stronger the heroes of a resident's ship get with each of its defeats.</summary>
public sealed class GuildWarEnemyBuffData : StaticTable<GuildWarEnemyBuffData.Param>
{
    public sealed class Param
    {
        /// <summary>The number of defeats.</summary>
        public float level;

        /// <summary>Nothing reads it.</summary>
        public string name = "";

        // Factors: 1 changes nothing.
        public float attack;
        public float health;
    }
}
