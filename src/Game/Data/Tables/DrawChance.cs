namespace Hollin.TovRPG;

/// <summary>The outcomes of the draws, one sheet for each kind. The server draws by them and the shop shows them.</summary>
public sealed class DrawChance : StaticTable<DrawChance.Param>
{
    public const int Heroes = 0, Equipment = 1, Letters = 2;

    public sealed class Param
    {
        /// <summary>The item that a letter holds. Only the sheet of letters has it.</summary>
        [RowOf<ItemData>]
        public int itemId;

        /// <summary>The rarity of the hero or the piece, counted from 0.</summary>
        public int worth;
        public int count;
        public float chance;

        /// <summary>The chance in every fifth draw of eleven at once.</summary>
        public float doubled;
    }
}
