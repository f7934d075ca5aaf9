using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the mailbox.</summary>
public static class MailRedMarks
{
    /// <summary>Asks the server how many letters hold a reward that hasn't been taken. If that fails, <paramref name="show"/> doesn't run.</summary>
    public static void AskUnclaimed(Component screen, Action<int> show) =>
        screen.Ask(new Tov_NetMailboxList(), busy: false, quiet: true, show: answer => show(answer.UserMailBox.Count(static mail => mail.mail_reward < 1)));
}
