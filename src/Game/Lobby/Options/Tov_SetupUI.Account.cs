using System.Globalization;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// The account: linking it to a provider (Google or Facebook), signing out, and deleting it.
public sealed partial class Tov_SetupUI
{
    private const string InUseColour = Ink.Gain;
    private const string UnusedColour = "#705744";

    /// <summary>The texts that say whether the player is signed in with each provider.</summary>
    public Text loginSnsGoogle, loginSnsFB;

    /// <summary>The buttons of each provider, of which one shows: it signs the player in and links the account if need be, or signs the player out.</summary>
    public Node googleLink, fbLink, googleLogout, fbLogout;

    /// <summary>The button of a provider that is no longer offered. It is always hidden.</summary>
    public Node appleLogin;

    /// <summary>The two labels of the button that deletes the account. Guests see the first, in spite of its name, and all others the second.</summary>
    public Node guestLogin, deleteLabel;

    /// <summary>The provider that is being linked.</summary>
    [State]
    public Tov_SNS moveSns;

    /// <summary>The question whether to play on with another account. No screen asks it at present.</summary>
    [State]
    public Tov_Popup_AccountMove? accountMovePopup;

    /// <summary>The request that has found that other account.</summary>
    [State]
    public Tov_NetUserCheck? netUserCheck;

    /// <summary>
    /// Whether the player has signed in at Google, and whether a sign-in at either provider has ended without success. Google's answer may come on a worker
    /// thread, so it only sets one of these, and the next update goes on from there.
    /// </summary>
    internal volatile bool loginchange, loginended;

    private Tov_Popup_Warning? accountWarningPopup;
    private Tov_Popup_Unsubscribe? unsubscribePopup;

    // Linking goes through five steps. A guest is warned first (OnAcountMove). The player signs in at the provider (AccountMove), and with that login at the
    // publisher (LoginByProvider). The publisher answers with the number of its member (ZPLoginSuccess), to whom the server links the account (AccountConnection).

    /// <summary>Links the account to a provider, unless it is linked to that one already. A guest is warned first.</summary>
    /// <param name="sns">The provider, a <see cref="Tov_SNS"/>.</param>
    public void OnAcountMove(int sns)
    {
        moveSns = (Tov_SNS)sns;
        if (Player.snsType == Tov_SNS.GUEST)
        {
            accountWarningPopup = Popups.Open<Tov_Popup_Warning>(warning =>
                (warning.isLinked, warning.actionOk) = (IsLinked(moveSns), OkAccountMove));
        }
        else if (Player.snsType != moveSns)
        {
            AccountMove();
        }
    }

    /// <summary>Runs when a guest has read the warning and agrees.</summary>
    public void OkAccountMove()
    {
        CloseWarning();
        AccountMove();
    }

    public void CloseWarning() => accountWarningPopup?.Close();

    /// <summary>Lets the player sign in at the provider.</summary>
    public void AccountMove()
    {
        Tov_MainUI.Instance.ShowIndicator();
        if (moveSns == Tov_SNS.GOOGLE)
        {
            Manager.GoogleLogin(GoogleLoginSuccess, GoogleLoginFailed, GoogleLoginCancel);
        }
        else
        {
            Manager.FBLogin(FBLoginSuccess, GoogleLoginFailed, GoogleLoginCancel);
        }
    }

    /// <summary>Lets the next update call <see cref="ZPGoogleLogin"/>, since Google answers on a worker thread.</summary>
    public void GoogleLoginSuccess() => loginchange = true;

    /// <summary>Runs when the player couldn't sign in. In spite of the name, it serves both providers.</summary>
    public void GoogleLoginFailed() => loginended = true;

    /// <summary>Runs when the player has given up signing in. It serves both providers too.</summary>
    public void GoogleLoginCancel() => loginended = true;

    /// <summary>Goes on after the sign-in at Google.</summary>
    public void ZPGoogleLogin() => LoginByProvider("GOOGLE");

    /// <summary>Goes on after the sign-in at Facebook, which answers on the game's own thread.</summary>
    public void FBLoginSuccess() => LoginByProvider("FB");

    /// <summary>Goes on when the publisher knows the player.</summary>
    /// <param name="msg">The publisher's answer, as JSON.</param>
    public void ZPLoginSuccess(string msg)
    {
        if (!Wire.TryRead(msg, out Tov_SceneTitle.ZPResponse? answer) || answer.value?.member is not { } member)
        {
            ZPLoginFailed(msg);
            return;
        }

        AccountConnection(member.member_id.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Ends the wait when the publisher has refused the login.</summary>
    /// <param name="msg">The publisher's answer. It may hold a key to the player's account, so it must not be logged.</param>
    public void ZPLoginFailed(string msg)
    {
        Log.Warn($"The publisher refuses the login at {moveSns}.");
        Tov_MainUI.InstanceOrNone?.HideIndicator();
    }

    /// <summary>Asks the server to link the account.</summary>
    /// <param name="zpKey">The publisher's number of the member who has signed in.</param>
    public void AccountConnection(string zpKey)
    {
        // A login that belongs to another player is no error for the log, so it counts as known. TellWhyUnlinked tells the player.
        this.Ask(
            new Tov_NetAccountConnection { data = new() { sns_type = (int)moveSns, sns_key = Manager.loginUserId, zp_key = zpKey } },
            show: _ => ResultAccountConnection(),
            known: new() { [Tov_NetErrorCode.ALREADY_DELEGATE] = static () => { } },
            failed: TellWhyUnlinked,
            quiet: true);

        // The wait for the sign-in is over.
        Tov_MainUI.InstanceOrNone?.HideIndicator();
    }

    /// <summary>Tells that the account has been linked. The message leads to the title, however it is closed.</summary>
    public void ResultAccountConnection()
    {
        messagePopup = Popups.Message(Tov_Language.STR(MessageKey.AccountLinked));
        messagePopup?.closed = SignInAgain;
    }

    /// <summary>Keeps the guest's account for a player who doesn't want to go on with the other one. Nothing calls it at present.</summary>
    public void AccountCancel()
    {
        accountMovePopup?.Close();
        SignOut(netUserCheck?.resultInfo.sns_type == (int)Tov_SNS.GOOGLE ? Tov_SNS.GOOGLE : Tov_SNS.FACEBOOK);
        Stage.Preferences.Set(PreferenceKey.Provider, (int)Tov_SNS.GUEST);
    }

    // Signing out

    public void OnGoogleLogout() => messagePopup = Popups.ConfirmEnd(Tov_Language.STR(MessageKey.SignOut), "Text_option_sign_out", LogoutGoogle);

    public void OnFBLogout() => messagePopup = Popups.ConfirmEnd(Tov_Language.STR(MessageKey.SignOut), "Text_option_sign_out", LogoutFB);

    public void LogoutGoogle() => Logout(Tov_SNS.GOOGLE);

    public void LogoutFB() => Logout(Tov_SNS.FACEBOOK);

    /// <summary>Closes the question whether to sign out. Nothing calls it at present.</summary>
    public void CloseMessagePopup() => messagePopup?.Close();

    // Deleting

    public void OnUnsubscribe() => unsubscribePopup = Popups.Open<Tov_Popup_Unsubscribe>(popup => popup.actionOk = Unsubscribe);

    public void Unsubscribe()
    {
        CloseUnSubscribe();
        RequestUnsubscribe();
    }

    public void CloseUnSubscribe() => unsubscribePopup?.Close();

    public void RequestUnsubscribe() => this.Ask(
        new Tov_NetUserUnscribe { data = new() { zp_key = Player.zpKey, nickname = Player.nickName } },
        show: _ => ResultUnsubscribe(),
        failed: static _ => Popups.Toast(Tov_Language.STR("Text_withdraw_failed")),
        quiet: true);

    /// <summary>Ends the program after the account has been deleted.</summary>
    public void ResultUnsubscribe()
    {
        // The server would refuse whatever is still asked for this account.
        Tov_Network.Instance.DropWaiting();

        KnownLogins.Forget(Stage.Preferences, Player.userKey);

        // Without a key, signing out also forgets the provider.
        Player.userKey = 0;

        // The box keeps touches off until the program ends. If the back key closes it before, the busy sign does so.
        messagePopup = Popups.Notice(Tov_Language.STR(MessageKey.AccountDeleted));
        messagePopup?.closed = static () => Tov_MainUI.InstanceOrNone?.ShowIndicator();
        Logout(Player.snsType);
    }

    protected override void OnUpdate()
    {
        if (loginchange)
        {
            loginchange = false;
            ZPGoogleLogin();
        }
        else if (loginended)
        {
            loginended = false;
            Tov_MainUI.Instance.HideIndicator();
        }
    }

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

    private void TellWhyUnlinked(int code)
    {
        bool isTaken = code == Tov_NetErrorCode.ALREADY_DELEGATE;
        messagePopup = Popups.Message(Tov_Language.STR(isTaken ? MessageKey.AccountBelongsToAnother : MessageKey.LinkingFailed));
    }

    /// <summary>Signs in at the publisher, after the player has signed in at a provider.</summary>
    /// <param name="word">The publisher's name of the provider.</param>
    private void LoginByProvider(string word) => Manager.ZPSDK.loginByProviderSNS(
        word,
        Manager.loginUserId,
        new ZPEventHandler { Success = ZPLoginSuccess, Fail = ZPLoginFailed });

    private void SignInAgain()
    {
        Stage.Preferences.Set(PreferenceKey.Provider, (int)moveSns);
        Manager.SetTitleScene();
    }

    /// <summary>Signs out everywhere and ends the program. The title remembers the provider, unless the account is gone.</summary>
    private void Logout(Tov_SNS provider)
    {
        Manager.ZPSDK.logoutByProviderSNS();
        SignOut(provider);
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
}
