/*
 * Lists pages that open the lobby's announcements directly, without playing up to the event that
 * would bring them. Popups that need content get it from a callback passed to Popups.Open, which
 * sets fields on the popup. LongLetter and Gift build the sample letter for the notice.
 */
namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>What the lobby announces: news, a letter, a new level, a new mode.</summary>
internal sealed class NoticePages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("popup-OpenContents") { Open = AnnounceDungeon },
        new GamePage("popup-UserLevelUp") { Open = static () => Popups.Open<Tov_Popup_UserLevelup>() },
        new GamePage("popup-UserLevelUpReward") { Open = static () => Popups.Open<Tov_Popup_UserLevelUpReward>() },
        new GamePage("popup-UpdateNews") { Open = static () => Popups.Open<Tov_Popup_UpdateNews>() },
        new GamePage("popup-Notice") { Open = static () => Popups.Open<Tov_Popup_Notice>(static popup => popup.postMail = LongLetter()) },
    ];

    private static void AnnounceDungeon() => Popups.Open<Tov_Popup_OpenContents>(static popup =>
    {
        popup.contentsType = UnlockStage.WeekDungeon;

        // A way to the feature gives the popup its second button.
        popup.look = static () => { };
    });

    /// <summary>
    /// The date is fixed, so the letter does not change with the day on which the pictures are
    /// taken. Five gifts fill its item row.
    /// </summary>
    private static Tov_PostMail LongLetter() => new()
    {
        mailTitle = Tov_Language.STR("letter_welcome"),
        message = Tov_Language.STR("letter_welcome_text"),
        sendTime = new DateTime(2026, 5, 3),
        itemData =
        [
            Gift(Tov_Property.GoldCoin, 12000), Gift(Tov_Property.Gem, 45), Gift(Tov_Property.Upgrade_1, 120), Gift(Tov_Property.RandomUpgrade, 1),
            Gift(Tov_Property.Promotion_5, 3),
        ],
    };

    /// <summary>
    /// An item's key is the number of its Tov_Property, hence the cast.
    /// </summary>
    private static Tov_InvenItemData Gift(Tov_Property item, int count) => new() { invenKey = (int)item, count = count };
}
