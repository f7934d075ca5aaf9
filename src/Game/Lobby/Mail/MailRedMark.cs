using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The mailbox's red mark counts the letters whose reward hasn't been taken. Only the server knows them.</summary>
public static class MailRedMark
{
    /// <summary>Asks the server. If that fails, the mark stays as it is.</summary>
    public static void Refresh(Component screen, Node mark) => screen.Ask(
        new Tov_NetMailboxList(),
        show: answer => RedMark.Show(mark, answer.UserMailBox.Count(static mail => mail.mail_reward < 1)),
        busy: false,
        quiet: true);
}
