using Stagecraft;

namespace Hollin.TovRPG;

public enum Tov_InvenType
{
    Inven_Hero = 0,
    Inven_Item = 1,
    Inven_Treasure = 2,
    Inven_Material = 3,
}

/// <summary>What somebody owns of one kind, by the server's keys and in the order in which it came.</summary>
[Record]
public abstract class Tov_Inventory<TEntry>(Tov_InvenType type)
    where TEntry : Tov_InvenData, new()
{
    public readonly Tov_InvenType type = type;

    public readonly OrderedDictionary<int, TEntry> items = [];

    /// <summary>Room for so many, as the screens show it; nothing here holds to it.</summary>
    public int MaxCount { get; set; } = 50;

    public int Count => items.Count;

    /// <summary>A key that is taken keeps its entry, which counts up if asked to.</summary>
    public void AddItem(TEntry entry, bool countup)
    {
        if (!items.TryAdd(entry.invenKey, entry) && countup)
        {
            items[entry.invenKey].count += entry.count;
        }
    }

    public void SetItemCount(int key, int count) => Entry(key).count = count;

    public void AddItemCount(int key, int count) => Entry(key).count += count;

    public void RemoveItem(int key) => items.Remove(key);

    public void Clear() => items.Clear();

    public virtual TEntry? GetItem(int key) => key > 0 ? items.GetValueOrDefault(key) : null;

    public TEntry[] GetItems() => [.. items.Values];

    protected TEntry Entry(int key)
    {
        if (!items.TryGetValue(key, out TEntry? entry))
        {
            entry = new TEntry { invenKey = key };
            items.Add(key, entry);
        }

        return entry;
    }
}
