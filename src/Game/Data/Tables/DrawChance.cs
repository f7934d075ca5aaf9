namespace Hollin.TovRPG;

/// <summary>The outcomes of the draws, one sheet for each kind. The server draws by them and the shop shows them.</summary>
public sealed class DrawChance : StaticTable<DrawChance.Param>
{
    /// <summary>The sheets. A lucky letter is a draw that costs hearts and holds an item.</summary>
    public const int Heroes = 0, Equipment = 1, Letters = 2;

    public sealed class Param
    {
        /// <summary>What a letter holds. Heroes and equipment have a rarity instead.</summary>
        [RowOf<ItemData>]
        public int itemId;

        /// <summary>The rarity of the hero or the piece, counted from 0.</summary>
        public int worth;

        /// <summary>How many of the item the letter holds.</summary>
        public int count;

        /// <summary>The chance, from 0 to 1. Those of a sheet add up to 1.</summary>
        public float chance;

        /// <summary>
        /// The chance that holds instead when a player draws eleven at once for the fifth time, the tenth time and so on. The three best ranks are then
        /// twice as likely, hence the name.
        /// </summary>
        public float doubled;
    }
}
