namespace Hollin.TovRPG;

/// <summary>The message after a purchase.</summary>
public static class Receipts
{
    /// <param name="byMail">
    /// Whether the goods have come by letter. Then the message says so, and the mailbox gets its red mark. From a menu with no window over
    /// it, the message also leads to the mailbox.
    /// </param>
    public static void Show(bool byMail)
    {
        string thanks = Tov_Language.STR(MessageKey.Bought);
        if (!byMail)
        {
            Popups.Message(thanks);
            return;
        }

        string news = $"{thanks}\n{Tov_Language.STR(MessageKey.GoodsComeByMail)}";
        Tov_MainUI? menus = Tov_MainUI.InstanceOrNone;
        if (menus != null && !Tov_MessageManager.Instance.IsPopupOpen)
        {
            Popups.Message(news, "Text_menu_mailbox", () => menus.OpenSentGifts());
        }
        else
        {
            Popups.Message(news);
        }

        menus?.CheckNewMaile();
    }
}
