/*
 * Shows popups, the options and the profile over the lobby, with one class for each page.
 * NoticePage serves popups that are opened by type: it derives the page's name from the type,
 * opens the popup and passes Fill along, which subclasses override to set sample data. SetupPage
 * does the same service for the options, with a login and a version. The remaining pages derive
 * from LobbyPage and call the main scene or a message helper themselves. Several pages write to
 * shared singletons such as Tov_UserInfo.Instance and do not restore them.
 */
namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>A popup over the lobby.</summary>
internal abstract class NoticePage(Tov_PopupType type) : LobbyPage
{
    /// <summary>
    /// Cuts the prefix by its length, so Popup_GuideBook becomes "popup-GuideBook". The enum member
    /// must begin with "Popup_", and renaming it renames the page.
    /// </summary>
    public override string Name => "popup-" + type.ToString()["Popup_".Length..];

    protected override void Open(Tov_MainUI main) => Popups.Open<Tov_Popup>(type, Fill);

    /// <summary>
    /// Does nothing by default. An override that casts the popup must match the type given to the
    /// constructor, or the cast throws.
    /// </summary>
    protected virtual void Fill(Tov_Popup popup)
    {
    }
}

internal sealed class OpenContentsPage() : NoticePage(Tov_PopupType.Popup_OpenContents)
{
    protected override void Fill(Tov_Popup popup) => ((Tov_Popup_OpenContents)popup).contentsType = 15;
}

internal sealed class UserLevelUpPage() : NoticePage(Tov_PopupType.Popup_UserLevelUp);

internal sealed class LevelRewardsPage() : NoticePage(Tov_PopupType.Popup_UserLevelUpReward);

internal sealed class UpdateNewsPage() : NoticePage(Tov_PopupType.Popup_UpdateNews);

internal sealed class FamePage() : NoticePage(Tov_PopupType.Popup_FamePointInfo);

internal sealed class LetterPage() : NoticePage(Tov_PopupType.Popup_Notice)
{
    /// <summary>
    /// The message is four tips on separate lines, in the order 17, 16, 11, 12. Each pair in
    /// itemData is a key and a count, so (1, 12000) gives invenKey 1 and count 12000.
    /// </summary>
    protected override void Fill(Tov_Popup popup) => ((Tov_Popup_Notice)popup).postMail = new Tov_PostMail
    {
        mailTitle = Tov_Language.STR("letter_season"),
        message = string.Join("\n", new[] { 17, 16, 11, 12 }.Select(static tip => Tov_Language.STR_Data($"tip_{tip}"))),
        sendTime = new DateTime(2026, 5, 3),
        itemData = [.. new[] { (1, 12000), (2, 45), (101, 120), (16, 1), (110, 3) }.Select(static item => new Tov_InvenItemData { invenKey = item.Item1, count = item.Item2 })],
    };
}

internal sealed class ShortagePage : LobbyPage
{
    /// <summary>
    /// Written by hand, because no popup type is passed from which a name could be derived.
    /// </summary>
    public override string Name => "popup-Shortage";

    protected override void Open(Tov_MainUI main) => Popups.Shortage(Tov_Property.Gem);
}

internal sealed class WarningPage() : NoticePage(Tov_PopupType.Popup_Warning);

internal sealed class CouponPage() : NoticePage(Tov_PopupType.Popup_EnterCoupon);

internal sealed class UnsubscribePage() : NoticePage(Tov_PopupType.Popup_Unsubscribe);

internal sealed class DataRecoveryPage() : NoticePage(Tov_PopupType.Popup_DataRecovery);

internal sealed class GuideBookPage() : NoticePage(Tov_PopupType.Popup_GuideBook);

/// <summary>The second group of topics, with a longer page.</summary>
internal sealed class GuideBookHeroPage : LobbyPage
{
    /// <summary>
    /// Must differ from "popup-GuideBook", the name that GuideBookPage derives from its type.
    /// </summary>
    public override string Name => "popup-GuideBook-hero";

    protected override void Open(Tov_MainUI main) => main.OnGuideBook(GuideID.Elemnet);
}

/// <summary>A question, with a toast and a notice above it.</summary>
internal sealed class MessagesPage : LobbyPage
{
    public override string Name => "popup-Message";

    protected override void Open(Tov_MainUI main)
    {
        Tov_MessageManager messages = Tov_MessageManager.Instance;
        // The question is set first, then the notice and the toast that are to lie above it.
        messages.SetMessagePopup(Tov_Language.STR("SystemMessage_0"), null, null);
        messages.ShowLineNotice(Tov_Language.STR("ToastMessage_81"));
        messages.ShowToast(Tov_Language.STR("ToastMessage_39"), 0);
    }
}

/// <summary>One button, and a text of several lines.</summary>
internal sealed class MessagePage : LobbyPage
{
    public override string Name => "popup-Message-one";

    protected override void Open(Tov_MainUI main) => Tov_MessageManager.Instance.SetMessagePopup(Tov_Language.STR("SystemMessage_17"));
}

/// <summary>The options as somebody sees them who came by a certain login.</summary>
/// <param name="name">File name of its pictures.</param>
/// <param name="login">By which the player came.</param>
/// <param name="latest">The newest version of the game; above the running one, the update is offered.</param>
internal abstract class SetupPage(string name, Tov_SNS login, int latest) : LobbyPage
{
    public override string Name => name;

    protected override void Open(Tov_MainUI main)
    {
        // Login and version are set before the options open, so that the panel finds them when it
        // is built.
        Tov_UserInfo.Instance.snsType = login;
        Tov_GameManager.Instance.serverVersionCode = latest;
        main.OnBtnSetup();
    }
}

internal sealed class OptionsPage() : SetupPage("options", Tov_SNS.GOOGLE, 1203);

internal sealed class GuestOptionsPage() : SetupPage("options-guest", Tov_SNS.GUEST, 1000);

internal sealed class WebGalleryPage() : SetupPage("options-web", Tov_SNS.GUEST, 1000)
{
    protected override void Open(Tov_MainUI main)
    {
        // The base call opens the options, and only then can main.setup be relied on for the cast
        // below.
        base.Open(main);
        ((Tov_SetupUI)main.setup!).OnCafeView();
    }
}

internal sealed class ProfileGalleryPage : LobbyPage
{
    public override string Name => "profile";

    protected override void Open(Tov_MainUI main)
    {
        main.OnBtnProfile();
        // The cabinet's places are looked up a moment after the profile was opened, not in the
        // same call.
        main.After(0.1f, () =>
        {
            // Keeps only places whose own node is switched on. The loop needs at least five of
            // them, or the index runs out of range.
            Tov_UserTropyItem[] places = [.. main.profile!.Node.GetAllBelow<Tov_UserTropyItem>().Where(static place => place.Node.ActiveSelf)];
            for (int i = 0; i < 5; i++)
            {
                // The ranks run 1, 2, 3, 1, 2, so every rank from 1 to 3 appears.
                places[i].SetTrophy(new UserTrophyData { trophy_type = i, rank = (i % 3) + 1, reg_time = "2026-04-12" });
            }
        });
    }
}

internal sealed class PortraitsGalleryPage() : NoticePage(Tov_PopupType.Popup_ProfileSelect)
{
    protected override void Fill(Tov_Popup popup)
    {
        // Comes first, because the loop and the choice of a portrait below both read the
        // collections.
        Tov_UserInfo.Instance.heroCollection.SetCollection();
        foreach ((int i, Tov_BookInfo book) in Tov_UserInfo.Instance.heroCollection.collections.Index())
        {
            // Leaves every fifth book incomplete, from index 2 on: 2, 7, 12 and so forth. The
            // popup thus has both kinds to show.
            book.isComplete = i % 5 != 2;
        }

        // Index 4 is among the complete books, as 4 % 5 is not 2. A change to the pattern above
        // should keep it so, and the list needs at least five entries.
        Tov_UserInfo.Instance.profile = Tov_UserInfo.Instance.heroCollection.collections[4].bookId;
    }
}
