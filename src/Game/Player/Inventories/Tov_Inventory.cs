using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The kinds of inventory. There is none for materials: they are items.</summary>
public enum Tov_InvenType
{
    Inven_Hero = 0,
    Inven_Item = 1,

    /// <summary>The equipment.</summary>
    Inven_Treasure = 2,
    Inven_Material = 3,
}

/// <summary>What somebody owns of one kind, by the server's keys and in the order in which it came.</summary>
[Record]
public abstract class Tov_Inventory<TEntry>(Tov_InvenType type)
    where TEntry : Tov_InvenData, new()
{
    /// <summary>Reserved: nothing reads it.</summary>
    public readonly Tov_InvenType type = type;

    public readonly OrderedDictionary<int, TEntry> items = [];

    /// <summary>The number of entries that there is room for. Draws and purchases keep to it, but the inventory itself takes more.</summary>
    public int MaxCount { get; set; } = 50;

    public int Count => items.Count;

    /// <summary>Adds an entry. If its key is taken, the old entry stays.</summary>
    /// <param name="countup">Whether an old entry that stays adds the new one's count to its own. The game never asks for that.</param>
    public void AddItem(TEntry entry, bool countup)
    {
        if (!items.TryAdd(entry.invenKey, entry) && countup)
        {
            items[entry.invenKey].count += entry.count;
        }
    }

    public void SetItemCount(int key, int count) => Entry(key).count = count;

    public void RemoveItem(int key) => items.Remove(key);

    public void Clear() => items.Clear();

    /// <summary>The entry with a key, or null if there is none. Squads use keys below 1 for empty places.</summary>
    public virtual TEntry? GetItem(int key) => key > 0 ? items.GetValueOrDefault(key) : null;

    public TEntry[] GetItems() => [.. items.Values];

    /// <summary>The entry with a key. If there is none yet, one with count 0 is added.</summary>
    protected TEntry Entry(int key)
    {
        if (!items.TryGetValue(key, out TEntry? entry))
        {
            entry = new TEntry { invenKey = key };
            items.Add(key, entry);
        }

        return entry;
    }

    /// <summary>Reserved: nothing in the game calls it.</summary>
    public void AddItemCount(int key, int count) => Entry(key).count += count;
}
