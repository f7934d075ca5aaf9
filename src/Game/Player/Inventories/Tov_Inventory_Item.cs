namespace Hollin.TovRPG;

/// <summary>Stacks of items; an item's id is its key.</summary>
public sealed class Tov_Inventory_Item() : Tov_Inventory<Tov_InvenItemData>(Tov_InvenType.Inven_Item)
{
    /// <summary>
    /// The stack of an item, which is added with count 0 if the player has none. Reserved: the game reads amounts with <see cref="Tov_UserInfo.Amount"/>,
    /// which adds nothing.
    /// </summary>
    public override Tov_InvenItemData? GetItem(int key) => key > 0 ? Entry(key) : null;

    /// <summary>Replaces all stacks with those that the server sends.</summary>
    public void SetItems(IEnumerable<UserItemData> rows)
    {
        Clear();
        foreach (UserItemData row in rows)
        {
            AddItem(new Tov_InvenItemData { invenKey = row.item_key, count = row.item_count }, countup: false);
        }
    }
}

/// <summary>A stack of items.</summary>
public sealed class Tov_InvenItemData : Tov_InvenData
{
    /// <summary>The key of the item's name. Reserved: only letters fill it, and nothing reads it.</summary>
    public string itemName = "";

    public Tov_Property itemId => (Tov_Property)invenKey;
}
