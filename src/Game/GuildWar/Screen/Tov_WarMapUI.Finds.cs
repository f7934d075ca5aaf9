using Stagecraft;

namespace Hollin.TovRPG;

// What a move of the player's ship finds.
public sealed partial class Tov_WarMapUI
{
    /// <summary>The lowest number that stands for an item. The numbers below it mean that the move has found nothing.</summary>
    private const int FirstItem = 2;

    /// <summary>Shows what the move has found: a card, an item or nothing.</summary>
    public void MyShipMoveEnd()
    {
        // The popup comes up by itself, so no press counts for a moment.
        Stage.Input.TakeBySurprise();
        if (War.warCardEventId > 0 && War.GetEventData(War.warCardEventId) is { } card)
        {
            ShowCard(card);
        }
        else if (War.fieldEventId >= FirstItem)
        {
            Popups.Open<Tov_Popup_GuildWarGetFieldEvent>(popup =>
            {
                popup.eventId = War.fieldEventId;
                popup.closed = CloseFieldEventPopup;
            });
        }
        else
        {
            Popups.Open<Tov_Popup_GuildWarMoveEnd>();
        }
    }

    private void ShowCard(Tov_GuildWarEvent card) => Popups.Open<Tov_Popup_GuildWarCardGet>(popup =>
    {
        popup.guildWarEvent = card;
        popup.closed = CloseEventCardPopup;
    });

    /// <summary>Forgets the card that was found, and tells the server that the player has seen it.</summary>
    public void CloseEventCardPopup()
    {
        War.warCardEventId = 0;
        WarRequests.Confirm(WarNotice.Card);
    }

    /// <summary>Forgets the item that was found, and tells the server that the player has seen it.</summary>
    public void CloseFieldEventPopup()
    {
        War.fieldEventId = 0;
        WarRequests.Confirm(WarNotice.Find);
    }

    // The rest is reserved: no screen calls it.

    /// <summary>The seconds before a floating card is shown.</summary>
    private const float CardDelay = 0.6f;

    /// <summary>Shows one of the floating cards after a moment.</summary>
    public void CardGetPopup(int eventIndex) => After(CardDelay, () => ShowCard(War.eventList[eventIndex]));
}
