namespace Hollin.TovRPG;

/// <summary>
/// The orders in which <c>GetItemsSort</c> gives the entries of an inventory. They are described as they are with <c>ascend: false</c>, and
/// true turns them round.
/// </summary>
public static class InventoryOrder
{
    /// <summary>The only order that <c>ascend</c> doesn't turn round.</summary>
    public const int AsTheyCame = 0;

    /// <summary>The lowest grade comes first.</summary>
    public const int ByGrade = 1;

    /// <summary>The lowest rarity comes first. That of equipment is its grade.</summary>
    public const int ByRarity = 2;

    /// <summary>What nobody uses comes first, and the weakest first among it.</summary>
    public const int ByUse = 3;
}
