namespace Hollin.TovRPG.Server;

/// <summary>What the player's heroes and equipment have in common: keys, limited room, and entries in a collection.</summary>
internal abstract class InventoryBook<T>(int firstRoom)
{
    public int lastKey;

    public int room = firstRoom;

    public List<T> list = [];

    /// <summary>The table's ids of all that the player has ever had.</summary>
    public List<int> met = [];

    /// <summary>The table's ids of those whose entry in the collection was paid.</summary>
    public List<int> paid = [];

    /// <summary>Refuses the request if there are too many entries. Rewards that need room call it after they have added to the list.</summary>
    public void RequireRoom()
    {
        if (list.Count > room)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, $"there is room for only {room}");
        }
    }

    /// <summary>
    /// Adds everything that the player has now to the collection. An account that is older than the collection gets its entries in this way.
    /// </summary>
    public void AddToCollection() => met.AddRange(list.Select(TableId).Distinct().Except(met).ToArray());

    protected abstract int TableId(T entry);
}
