namespace Hollin.TovRPG;

/// <summary>The message after a purchase.</summary>
public static class Receipts
{
    /// <param name="byMail">Whether the goods have come by letter. Then the message says so, and the mailbox gets its red mark.</param>
    public static void Show(bool byMail)
    {
        string thanks = Tov_Language.STR(MessageKey.Bought);
        Popups.Message(byMail ? $"{thanks}\n{Tov_Language.STR(MessageKey.GoodsComeByMail)}" : thanks);
        if (byMail)
        {
            Tov_MainUI.InstanceOrNone?.CheckNewMaile();
        }
    }
}
