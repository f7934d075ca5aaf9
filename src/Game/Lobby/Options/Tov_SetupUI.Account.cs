using Stagecraft;

namespace Hollin.TovRPG;

// The account: which provider (Google or Facebook) the player is signed in with, signing out, and deleting it.
public sealed partial class Tov_SetupUI
{
    private const string InUseColour = Ink.Gain;
    private const string UnusedColour = "#705744";

    /// <summary>The texts that say whether the player is signed in with each provider.</summary>
    public Text loginSnsGoogle, loginSnsFB;

    /// <summary>
    /// Two buttons for each provider, of which one shows. The first pair signs the player in, after linking the account if need be. The second signs out.
    /// </summary>
    public Node googleLink, fbLink, googleLogout, fbLogout;

    /// <summary>The button of a provider that the game doesn't offer. It is always hidden.</summary>
    public Node appleLogin;

    /// <summary>The two labels of the button that deletes the account: the first one for guests, and the second one for everybody else.</summary>
    public Node guestLogin, deleteLabel;

    /// <summary>Shows with which provider the player is signed in.</summary>
    private void ShowAccount()
    {
        appleLogin.SetActive(false);
        guestLogin.SetActive(Player.snsType is not (Tov_SNS.GOOGLE or Tov_SNS.FACEBOOK));
        deleteLabel.SetActive(!guestLogin.ActiveSelf);
        ShowLogin(Tov_SNS.GOOGLE, loginSnsGoogle, googleLink, googleLogout);
        ShowLogin(Tov_SNS.FACEBOOK, loginSnsFB, fbLink, fbLogout);
    }

    /// <summary>Shows whether the player is signed in with a provider, and otherwise whether that one has to be linked first.</summary>
    private void ShowLogin(Tov_SNS provider, Text state, Node link, Node logout)
    {
        bool isInUse = Player.snsType == provider;
        state.Value = isInUse
            ? Tov_Language.STR_C("value_menu_setup_connect", InUseColour)
            : Tov_Language.STR_C("value_menu_setup_notconnect", UnusedColour);
        link.GetBelow<Text>(inactiveToo: true)?.Value = Tov_Language.STR_UI(IsLinked(provider) ? "Text_option_sign_in" : "Text_option_link");
        link.SetActive(!isInUse);
        logout.SetActive(isInUse);
    }

    private bool IsLinked(Tov_SNS provider) => KnownLogins.Has(Stage.Preferences, Player.userKey, provider);

    public void OnGoogleLogout() => messagePopup = Popups.ConfirmEnd(Tov_Language.STR(MessageKey.SignOut), "Text_option_sign_out", LogoutGoogle);

    public void OnFBLogout() => messagePopup = Popups.ConfirmEnd(Tov_Language.STR(MessageKey.SignOut), "Text_option_sign_out", LogoutFB);

    public void LogoutGoogle() => Logout(Tov_SNS.GOOGLE);

    public void LogoutFB() => Logout(Tov_SNS.FACEBOOK);

    /// <summary>Signs out everywhere and ends the program. The title remembers the provider, unless the account is gone.</summary>
    private void Logout(Tov_SNS provider)
    {
        Manager.ZPSDK.logoutByProviderSNS();
        SignOut(provider);

        // The next start doesn't sign in by itself any more.
        Stage.Preferences.Delete(PreferenceKey.Provider);
        bool hasAccount = Player.userKey > 0;
        if (hasAccount)
        {
            Stage.Preferences.Set(PreferenceKey.LastProvider, (int)provider);
        }
        else
        {
            Stage.Preferences.Delete(PreferenceKey.LastProvider);
        }

        ApplicationQuit();
    }

    /// <summary>Signs out at a provider. A guest is signed in with none.</summary>
    private static void SignOut(Tov_SNS provider)
    {
        if (provider == Tov_SNS.GOOGLE)
        {
            Manager.GoogleLogout();
        }
        else if (provider == Tov_SNS.FACEBOOK)
        {
            Manager.FacebookLogout();
        }
    }

    private Tov_Popup_Unsubscribe? unsubscribePopup;

    public void OnUnsubscribe() => unsubscribePopup = Popups.Open<Tov_Popup_Unsubscribe>(popup => popup.actionOk = Unsubscribe);

    public void Unsubscribe()
    {
        CloseUnSubscribe();
        RequestUnsubscribe();
    }

    public void CloseUnSubscribe() => unsubscribePopup?.Close();

    public void RequestUnsubscribe()
    {
        Dictionary<int, Action> known = new(Tov_GameManager.TellsNotStored) { [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer };
        this.Ask(
            new Tov_NetUserUnscribe { data = new() { zp_key = Player.zpKey, nickname = Player.nickName } },
            show: _ => ResultUnsubscribe(),
            known: known,
            failed: known.IfNotListed(static () => Popups.Toast(Tov_Language.STR("Text_withdraw_failed"))),
            quiet: true);
    }

    /// <summary>Ends the program after the account has been deleted.</summary>
    public void ResultUnsubscribe()
    {
        // The server would refuse whatever is still asked for this account.
        Tov_Network.Instance.DropWaiting();

        KnownLogins.Forget(Stage.Preferences, Player.userKey);
        AccountPreferences.Forget(Stage.Preferences, hasOthers: true);

        // Otherwise the next player would hear of heroes and tickets that are gone.
        Stage.Device.Alarms.CancelAll();

        // Without a key, signing out also forgets the provider.
        Player.userKey = 0;

        // The box keeps touches off until the program ends. If the back key closes it before, the busy sign takes over.
        messagePopup = Popups.Notice(Tov_Language.STR(MessageKey.AccountDeleted));
        messagePopup?.closed = static () => Tov_MainUI.InstanceOrNone?.ShowIndicator();
        Logout(Player.snsType);
    }

    /// <summary>Closes the question whether to sign out. Reserved: nothing calls it.</summary>
    public void CloseMessagePopup() => messagePopup?.Close();
}
