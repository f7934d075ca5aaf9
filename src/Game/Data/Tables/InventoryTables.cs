namespace Hollin.TovRPG;

/// <summary>Names of everything that can be owned, paid with or won. <see cref="Tov_Property"/> lists the ids.</summary>
public sealed class ItemData : StaticTable<ItemData.Param>
{
    /// <summary>The paper lantern, which the festival collects. It is the one item without a name in <see cref="Tov_Property"/>.</summary>
    public const int PaperLantern = 400;

    public sealed class Param
    {
        public int itemId;

        [TextKey]
        public string name = "";

        // Nothing reads these two.
        public int cost;
        public int value;
    }
}

/// <summary>Room for heroes (sheet 0) and equipment (sheet 1), step by step.</summary>
public sealed class InvenUpgradeInfoData : StaticTable<InvenUpgradeInfoData.Param>
{
    /// <summary>
    /// The room that a new account has. To sell more, the game looks for the row with the player's present room and offers the next one, so each sheet needs a
    /// row with this one.
    /// </summary>
    public const int FirstHeroRoom = 60, FirstEquipmentRoom = 100;

    public sealed class Param
    {
        /// <summary>Nothing reads it.</summary>
        public int id;

        /// <summary>The room after this step.</summary>
        public int count;

        /// <summary>The price in gems.</summary>
        public int cost;

        /// <summary>Nothing reads it: the price is always in gems.</summary>
        public int costtype;
    }
}
