namespace Hollin.TovRPG;

/// <summary>Sells more slots for heroes or for equipment.</summary>
public static class InventoryExpansion
{
    /// <summary>The two inventories, as the table of their sizes numbers them.</summary>
    public const int Heroes = 0, Equipment = 1;

    /// <summary>Offers the next size, or says that there is none.</summary>
    /// <param name="type"><see cref="Heroes"/> or <see cref="Equipment"/>.</param>
    /// <param name="capacity">The present number of slots.</param>
    /// <param name="request">Asks the server, once the player has agreed and has the gems.</param>
    public static void Offer(int type, int capacity, Action request)
    {
        // For the last size, the table answers with the same size again.
        if (Tov_Data.Instance.GetNextUpData(type, capacity) is not { } next || next.count <= capacity)
        {
            Tov_SoundManager.Play(SoundId.Refuse);
            Popups.Message(Tov_Language.STR(MessageKey.InventoryIsLargest));
            return;
        }

        Popups.Open<Tov_Popup_InventoryUp>(Tov_PopupType.Popup_InventroyUp, popup =>
        {
            popup.type = type;
            popup.curCountNum = capacity;
            popup.invenUpData = next;
            popup.actionOk = request;
        });
    }

    /// <summary>Tells the player the new size.</summary>
    public static void Announce(int capacity)
    {
        Tov_SoundManager.Play(SoundId.Done);
        Popups.Message(Tov_Language.STR(MessageKey.InventoryExpanded, Format.Number(capacity)));
    }
}
