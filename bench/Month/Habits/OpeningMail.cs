using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Takes every gift and opens every box for which there is room. Hearts stay in their letters while the player has as many as fit, and boxes while an
/// inventory is nearly full. A letter with tickets fills them up, so it waits until less than half of them are left.
/// </summary>
internal sealed class OpeningMail(Visit visit) : Habit(visit)
{
    /// <summary>
    /// The number of places for equipment that stay free when the player has opened a box. They are kept for what the player makes in the workshop.
    /// </summary>
    private const int PlacesToKeep = 11;

    public override void Follow()
    {
        Tov_MailBoxUI mailbox = Ways.FromLobby<Tov_MailBoxUI>("mailbox");
        foreach (Tov_MailBoxUI.MailBox tab in mailbox.mailBoxs.Where(static tab => tab.type != Tov_MainBoxType.Notice && tab.Waiting.Any(CanTake)))
        {
            Ways.Select(mailbox.tabs, (int)tab.type);
            if (tab.Waiting.Any(static letter => CanTake(letter) && !Boxes.IsBox(letter.FirstGift)))
            {
                Hands.Tap("takeAll");
                Hands.Settle();
            }

            // Each letter is judged when its turn comes, since the one before it may have filled the room.
            foreach (Tov_PostMail letter in tab.Waiting.ToArray().Where(CanTake))
            {
                Hands.TapCell<Tov_PostPanelItem>(mailbox.postItemObjects, row => row.Mail == letter, "take");
                Hands.Settle();
            }
        }
    }

    private static bool CanTake(Tov_PostMail letter) => letter.FirstGift switch
    {
        Tov_Property.Ticket => Player.ticket * 2 < Player.maxTicket,
        Tov_Property.Heart => Player.heart < Player.friendManager.maxGetHeart,
        var gift when Boxes.IsBox(gift) => HasRoomFor(gift),
        _ => true,
    };

    /// <summary>Whether there is room for the heroes in a box, and for a piece of equipment in any case. One place for a hero stays free.</summary>
    private static bool HasRoomFor(Tov_Property box)
    {
        int heroes = Boxes.ContentOf(box) is { kind: BoxContent.Kind.Hero } content ? content.count : 0;
        return Player.heroInven.Count + heroes < Player.heroInven.MaxCount
            && Player.equipInven.Count + 1 + PlacesToKeep <= Player.equipInven.MaxCount;
    }
}
