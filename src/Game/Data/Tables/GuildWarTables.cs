namespace Hollin.TovRPG;

/// <summary>Cards found on the war map.</summary>
public sealed class GuildWarEventData : StaticTable<GuildWarEventData.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";

        /// <summary>0 if the card works for the whole guild.</summary>
        public int target;

        /// <summary>What the card does.</summary>
        [RowOf<GuildWarEventEffect>]
        public int effect;

        public float value;

        [TextKey]
        public string explain = "";
    }
}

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
        public string name = "";

        /// <summary>The item that is found. Its picture is named after the item's number.</summary>
        [RowOf<ItemData>]
        public float type;

        public float count;

        [TextKey]
        public string explain = "";
    }
}

/// <summary>Prices of haste: moving (sheet 0), repairing (1), fuel (2).</summary>
public sealed class WarReduceItemData : StaticTable<WarReduceItemData.Param>
{
    public sealed class Param
    {
        /// <summary>The number of earlier purchases.</summary>
        public int count;
        public int type;

        /// <summary>The price in gems.</summary>
        public int value;
    }
}

/// <summary>How much stronger a player gets with each defeat.</summary>
public sealed class GuildWarEnemyBuffData : StaticTable<GuildWarEnemyBuffData.Param>
{
    public sealed class Param
    {
        public float level;
        public string name = "";
        public float attack;
        public float health;
    }
}
