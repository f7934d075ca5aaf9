namespace Hollin.TovRPG.Server;

/// <summary>Room for heroes and equipment, which gems enlarge step by step.</summary>
internal static class InventoryCapacity
{
    /// <summary>Takes the price of the next step, and returns the new room.</summary>
    /// <param name="kind"><see cref="InventoryExpansion.Heroes"/> or <see cref="InventoryExpansion.Equipment"/>.</param>
    /// <param name="room">The room that the player has now.</param>
    /// <param name="known">The room that the client knows. If it asks for the same step twice, the player pays only once.</param>
    public static int BuyMore(int kind, int room, int known, Call call)
    {
        if (known != room || call.Data.GetNextUpData(kind, room) is not { } next || next.count <= room)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, $"{known} can't be enlarged, there is room for {room}");
        }

        call.Get<Bag>().Take(Tov_Property.Gem, next.cost);
        return next.count;
    }

    /// <summary>The room after all the steps that can follow the present one.</summary>
    public static int Largest(int kind, int room, Call call)
    {
        while (call.Data.GetNextUpData(kind, room) is { } next && next.count > room)
        {
            room = next.count;
        }

        return room;
    }
}
