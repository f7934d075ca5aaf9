namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The options, and the popups that they open.</summary>
internal sealed class OptionsPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("options") { Open = OpenWithLoginAndUpdate },
        new GamePage("options-two-logins") { Open = OpenWithTwoLogins },
        new GamePage("options-guest") { Steps = "tap options" },
        new GamePage("options-web") { Steps = "tap options", Open = OpenForum },
        new GamePage("popup-Warning") { Open = static () => Popups.Open<Tov_Popup_Warning>() },
        new GamePage("popup-AccountMove") { Open = AskAboutAccount },
        new GamePage("popup-EnterCoupon") { Open = static () => Popups.Open<Tov_Popup_EnterCoupon>() },
        new GamePage("popup-Unsubscribe") { Open = static () => Popups.Open<Tov_Popup_Unsubscribe>() },
        new GamePage("popup-DataRecovery") { Open = static () => Popups.Open<Tov_Popup_DataRecovery>() },
        new GamePage("popup-GuideBook") { Open = static () => Popups.Open<Tov_Popup_GuideBook>() },
        new GamePage("popup-GuideBook-hero") { Open = static () => Tov_MainUI.Instance.OnGuideBook(GuideID.Elemnet) },
    ];

    private static void OpenForum()
    {
        Tov_GameManager.Instance.cafeURL = "https://forum.tov.example/";
        ((Tov_SetupUI)Tov_MainUI.Instance.setup!).OnCafeView();
    }

    private static void AskAboutAccount() =>
        Popups.Open<Tov_Popup_AccountMove>(static popup => (popup.level, popup.userName) = (27, "Sorrel"));

    /// <summary>Opens the options of a player who has linked two providers. One is in use, and the other can be.</summary>
    private static void OpenWithTwoLogins()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.snsType = Tov_SNS.FACEBOOK;
        KnownLogins.Remember(Tov_MainUI.Instance.Stage.Preferences, player.userKey, Tov_SNS.GOOGLE);
        Tov_MainUI.Instance.OnBtnSetup();
    }

    /// <summary>Opens the options as a player sees them who has logged in with a provider, while a newer game can be had.</summary>
    private static void OpenWithLoginAndUpdate()
    {
        const int NewerVersion = 1203;
        Tov_UserInfo.Instance.snsType = Tov_SNS.GOOGLE;
        Tov_GameManager.Instance.serverVersionCode = NewerVersion;
        Tov_MainUI.Instance.OnBtnSetup();
    }
}
