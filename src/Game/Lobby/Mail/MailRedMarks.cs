using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the mailbox.</summary>
public static class MailRedMarks
{
    /// <summary>
    /// Asks the server how many letters hold a reward that hasn't been taken. If that fails, <paramref name="show"/> doesn't run. The answer also tells
    /// how many tickets wait there, which is kept for <see cref="TellTickets"/>.
    /// </summary>
    public static void AskUnclaimed(Component screen, Action<int> show) => screen.Ask(
        new Tov_NetMailboxList(),
        busy: false,
        quiet: true,
        apply: static answer => Tov_UserInfo.Instance.ticketsInMail = answer.UserMailBox
            .Where(static mail => IsUnclaimed(mail) && mail.item_key_01 == (int)Tov_Property.Ticket)
            .Sum(static mail => mail.item_count_01),
        show: answer => show(answer.UserMailBox.Count(IsUnclaimed)));

    /// <summary>Completes the message for a player who has too few tickets: it also says how many wait in the mailbox, if there are any.</summary>
    public static string TellTickets(string shortage) => Tov_UserInfo.Instance.ticketsInMail is > 0 and var waiting
        ? $"{shortage}\n{Tov_Language.STR("value_mail_tickets", Format.Number(waiting))}"
        : shortage;

    private static bool IsUnclaimed(Tov_NetMailboxList.UserMailBoxData mail) => mail.mail_reward < 1;
}
