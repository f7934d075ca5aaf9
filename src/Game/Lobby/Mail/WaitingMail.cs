using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// What waits in the mailbox: the red mark on its button tells of letters with a reward, and a player without tickets hears of those in the mail.
/// </summary>
public static class WaitingMail
{
    /// <summary>
    /// Asks the server for the letters whose reward hasn't been taken, and gives their number to <paramref name="show"/>. It also notes whether tickets are in
    /// them. If the request fails, nothing happens.
    /// </summary>
    public static void Ask(Component screen, Action<int> show) => screen.Ask(
        new Tov_NetMailboxList(),
        busy: false,
        quiet: true,
        apply: static answer => Tov_UserInfo.Instance.hasTicketsInMail = Waiting(answer).Any(HasTickets),
        show: answer => show(Waiting(answer).Count()));

    /// <summary>Adds to a message about missing tickets that some wait in the mailbox, if there are any.</summary>
    public static string TellTickets(string shortage) =>
        Tov_UserInfo.Instance.hasTicketsInMail ? $"{shortage}\n{Tov_Language.STR("value_mail_tickets")}" : shortage;

    /// <summary>The letters whose reward hasn't been taken. The server marks the others with a 1.</summary>
    private static IEnumerable<Tov_NetMailboxList.UserMailBoxData> Waiting(Tov_NetMailboxList.ResultInfo answer) =>
        answer.UserMailBox.Where(static letter => letter.mail_reward < 1);

    private static bool HasTickets(Tov_NetMailboxList.UserMailBoxData letter) => letter.item_key_01 == (int)Tov_Property.Ticket;
}
