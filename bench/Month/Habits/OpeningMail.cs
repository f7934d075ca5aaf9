using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Takes every gift and opens every box for which there is room. Tickets and hearts stay in their letters while the player has as many as fit, and boxes
/// while an inventory is nearly full.
/// </summary>
internal sealed class OpeningMail(Visit visit) : Habit(visit)
{
    /// <summary>
    /// The number of free places for equipment that the player wants before it opens a box. A box needs only one of them. The others are kept for what
    /// the player makes in the workshop.
    /// </summary>
    private const int RoomForBox = 11;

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

            foreach (Tov_PostMail letter in tab.Waiting.ToArray().Where(CanTake))
            {
                Hands.TapCell<Tov_PostPanelItem>(mailbox.postItemObjects, row => row.Mail == letter, "take");
                Hands.Settle();
            }
        }
    }

    private static bool CanTake(Tov_PostMail letter) => letter.FirstGift switch
    {
        Tov_Property.Ticket => Player.ticket + letter.itemData[0].count <= Player.maxTicket,
        Tov_Property.Heart => Player.heart < Player.friendManager.maxGetHeart,
        var gift when Boxes.IsBox(gift) => Player.heroInven.Count + Boxes.HeroesIn(gift) < Player.heroInven.MaxCount
            && Player.equipInven.Count + RoomForBox < Player.equipInven.MaxCount,
        _ => true,
    };
}
