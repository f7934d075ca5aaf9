namespace Hollin.TovRPG;

/// <summary>
/// What comes out when five heroes or pieces of one rarity are combined. The server goes by these chances, and screens show them. Once a rarity's gauge is
/// full, the better one is sure.
/// </summary>
public sealed class CombineChance : StaticTable<CombineChance.Param>
{
    /// <summary>The sheets, which say what is combined.</summary>
    public const int Heroes = 0, Equipment = 1;

    public sealed class Param
    {
        /// <summary>The rarity of the five, from 0.</summary>
        public int worth;

        /// <summary>The better rarity that may come out instead. For heroes of rank S there is none, and it is the same.</summary>
        public int better;

        /// <summary>The chance of that, from 0 to 1.</summary>
        public float chance;
    }
}
