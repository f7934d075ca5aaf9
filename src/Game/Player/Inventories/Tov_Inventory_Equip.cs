using Stagecraft;

namespace Hollin.TovRPG;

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

    /// <param name="type">0 as they came, 1 and 2 by grade, above that as lists show them.</param>
    /// <param name="ascend">Turns the order round.</param>
    public Tov_InvenEquipData[] GetItemsSort(int type, bool ascend)
    {
        if (type <= 0)
        {
            return GetItems();
        }

        IEnumerable<Tov_InvenEquipData> sorted = type < 3 ? items.Values.OrderBy(static piece => piece.grade) : items.Values.Order();
        return [.. ascend ? sorted.Reverse() : sorted];
    }
}
