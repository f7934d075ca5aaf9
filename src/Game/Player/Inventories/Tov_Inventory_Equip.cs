using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Somebody's equipment.</summary>
public sealed class Tov_Inventory_Equip() : Tov_Inventory<Tov_InvenEquipData>(Tov_InvenType.Inven_Treasure)
{
    /// <summary>Adds a piece with what the tables know of it.</summary>
    public void SetItem(Tov_InvenEquipData entry)
    {
        if (!entry.SetData())
        {
            Log.Error($"Equipment {entry.equipId} stands in no table");
        }

        AddItem(entry, countup: false);
    }

    /// <summary>All pieces in the order of most lists: first those that are worn, then the others, and the best first among both.</summary>
    public Tov_InvenEquipData[] BestFirst() => GetItemsSort(InventoryOrder.ByUse, ascend: true);

    /// <summary>All pieces by their rarity, the lowest first. Players know it as the rank.</summary>
    public Tov_InvenEquipData[] LowestRankFirst() => GetItemsSort(InventoryOrder.ByGrade, ascend: false);

    /// <param name="type">One of the <see cref="InventoryOrder"/>s.</param>
    /// <param name="ascend">In spite of its name, true gives the highest entry first, and false the lowest.</param>
    public Tov_InvenEquipData[] GetItemsSort(int type, bool ascend)
    {
        if (type <= InventoryOrder.AsTheyCame)
        {
            return GetItems();
        }

        // The grade of a piece is its rarity, so these two orders are the same. By use, the pieces sort themselves: see Tov_InvenEquipData.CompareTo.
        bool isByGrade = type is InventoryOrder.ByGrade or InventoryOrder.ByRarity;
        IEnumerable<Tov_InvenEquipData> sorted = isByGrade ? items.Values.OrderBy(static piece => piece.grade) : items.Values.Order();
        return ascend ? [.. sorted.Reverse()] : [.. sorted];
    }
}
