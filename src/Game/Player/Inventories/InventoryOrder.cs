namespace Hollin.TovRPG;

/// <summary>
/// The orders in which <c>GetItemsSort</c> gives the entries of an inventory. The sorted ones begin with the lowest, or with <c>ascend</c> with the
/// highest.
/// </summary>
public static class InventoryOrder
{
    public const int AsTheyCame = 0;

    /// <summary>The lowest grade comes first.</summary>
    public const int ByGrade = 1;

    /// <summary>The lowest rarity comes first. That of equipment is its grade.</summary>
    public const int ByRarity = 2;

    /// <summary>What nobody uses comes first, and the weakest first among it. Turned round, it is the order of most lists.</summary>
    public const int ByUse = 3;
}
