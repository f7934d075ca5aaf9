using System.Globalization;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// The account: the logins that lead to it, signing out, and deleting it.
public sealed partial class Tov_SetupUI
{
    private const string LinkedColour = "#ECFF00";
    private const string UnlinkedColour = "#FFFFFF";

    /// <summary>Whether the account is linked to the provider.</summary>
    public Text loginSnsGoogle, loginSnsFB;

    /// <summary>Of each provider one button shows.</summary>
    public Node googleLink, fbLink, googleLogout, fbLogout;

    /// <summary>Nobody signs in that way any more.</summary>
    public Node appleLogin;

    /// <summary>Tells guests why to link their account.</summary>
    public Node guestLogin;

    /// <summary>The provider that is being linked.</summary>
    [State]
    public Tov_SNS moveSns;

    /// <summary>Raised by a sign-in on whatever thread, and taken back here.</summary>
    internal volatile bool loginchange, loginended;

    private Tov_Popup_Warning? accountWarningPopup;
    private Tov_Popup_Unsubscribe? unsubscribePopup;
    private Tov_NetAccountConnection? netAccountConnection;

    // Linking

    /// <param name="sns">Number of the provider.</param>
    public void OnAcountMove(int sns)
    {
        moveSns = (Tov_SNS)sns;
        if (Player.snsType != Tov_SNS.GUEST)
        {
            if (Player.snsType != moveSns)
            {
                AccountMove();
            }
        }
        else if (Messages.SetPopup(Tov_PopupType.Popup_Warning, null) is Tov_Popup_Warning warning)
        {
            accountWarningPopup = warning;
            warning.actionOk = OkAccountMove;
            warning.actionCancel = CloseWarning;
            warning.SetPopup();
        }
    }

    public void OkAccountMove()
    {
        CloseWarning();
        AccountMove();
    }

    public void CloseWarning() => Messages.ClosePopup(accountWarningPopup);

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

    public void GoogleLoginSuccess() => loginchange = true;

    public void GoogleLoginFailed() => loginended = true;

    public void GoogleLoginCancel() => loginended = true;

    public void FBLoginSuccess() => LoginByProvider("FB");

    public void ZPGoogleLogin() => LoginByProvider("GOOGLE");

    public void ZPLoginSuccess(string msg)
    {
        if (!Wire.TryRead(msg, out Tov_SceneTitle.ZPResponse? answer) || answer.value?.member is not { } member)
        {
            ZPLoginFailed(msg);
            return;
        }

        AccountConnection(member.member_id.ToString(CultureInfo.InvariantCulture));
    }

    /// <param name="msg">Not for the log: it may hold a key to the player's account.</param>
    public void ZPLoginFailed(string msg)
    {
        Log.Warn($"The publisher refuses the login at {moveSns}.");
        Tov_MainUI.Instance.HideIndicator();
    }

    /// <param name="zpKey">The publisher's number of the member who signed in.</param>
    public void AccountConnection(string zpKey)
    {
        netAccountConnection = new Tov_NetAccountConnection
        {
            data = new Tov_NetAccountConnection.userData { sns_type = (int)moveSns, sns_key = Manager.loginUserId, zp_key = zpKey },
        };
        netAccountConnection.ResultEvent(ResultAccountConnection);
        netAccountConnection.Request(Player.userKey);
    }

    public void ResultAccountConnection(bool success)
    {
        Tov_MainUI.Instance.HideIndicator();
        if (success)
        {
            messagePopup = Messages.SetMessagePopup(Tov_Language.STR("SystemMessage_5"), SignInAgain);
        }
        else
        {
            bool isTaken = netAccountConnection!.ResultCode == Tov_NetErrorCode.ALREADY_DELEGATE;
            messagePopup = Messages.SetMessagePopup(Tov_Language.STR(isTaken ? "SystemMessage_17" : "SystemMessage_18"));
        }
    }

    // Signing out

    public void OnGoogleLogout() => messagePopup = Messages.SetMessagePopup(Tov_Language.STR("SystemMessage_4"), LogoutGoogle, null);

    public void OnFBLogout() => messagePopup = Messages.SetMessagePopup(Tov_Language.STR("SystemMessage_4"), LogoutFB, null);

    public void LogoutGoogle() => Logout(Tov_SNS.GOOGLE);

    public void LogoutFB() => Logout(Tov_SNS.FACEBOOK);

    public void CloseMessagePopup() => Messages.ClosePopup(messagePopup);

    // Deleting

    public void OnUnsubscribe()
    {
        if (Messages.SetPopup(Tov_PopupType.Popup_Unsubscribe, null) is Tov_Popup_Unsubscribe popup)
        {
            unsubscribePopup = popup;
            popup.actionOk = Unsubscribe;
            popup.actionCancel = CloseUnSubscribe;
            popup.SetPopup();
        }
    }

    public void Unsubscribe()
    {
        Tov_MainUI.Instance.ShowIndicator();
        RequestUnsubscribe();
        CloseUnSubscribe();
    }

    public void CloseUnSubscribe() => Messages.ClosePopup(unsubscribePopup);

    public void RequestUnsubscribe()
    {
        var request = new Tov_NetUserUnscribe { data = new Tov_NetUserUnscribe.userData { zp_key = Player.zpKey, nickname = Player.nickName } };
        request.ResultEvent(ResultUnsubscribe);
        request.Request(Player.userKey);
    }

    public void ResultUnsubscribe(bool success)
    {
        Tov_MainUI.Instance.HideIndicator();
        if (success)
        {
            // It keeps touches off until the program ends.
            Messages.SetMessagePopupNoBtn(Tov_Language.STR("MessageBox_23"));
            Logout(Player.snsType);
        }
        else
        {
            Messages.ShowToast("Net Unsubscribe Error ", 0);
        }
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
        ShowLink(loginSnsGoogle, googleLink, googleLogout, Player.snsType == Tov_SNS.GOOGLE);
        ShowLink(loginSnsFB, fbLink, fbLogout, Player.snsType == Tov_SNS.FACEBOOK);
    }

    private static void ShowLink(Text state, Node link, Node logout, bool isLinked)
    {
        state.Value = isLinked
            ? Tov_Language.STR_C("value_menu_setup_connect", LinkedColour)
            : Tov_Language.STR_C("value_menu_setup_notconnect", UnlinkedColour);
        link.SetActive(!isLinked);
        logout.SetActive(isLinked);
    }

    private void LoginByProvider(string word) => Manager.ZPSDK.loginByProviderSNS(
        word,
        Manager.loginUserId,
        new ZPEventHandler { Success = ZPLoginSuccess, Fail = ZPLoginFailed });

    private void SignInAgain()
    {
        Stage.Preferences.Set(PreferenceKey.Provider, (int)moveSns);
        Manager.SetTitleScene();
    }

    private void Logout(Tov_SNS provider)
    {
        Manager.ZPSDK.logoutByProviderSNS();
        if (provider == Tov_SNS.GOOGLE)
        {
            Manager.GoogleLogout();
        }
        else if (provider == Tov_SNS.FACEBOOK)
        {
            Manager.FacebookLogout();
        }

        Stage.Preferences.Delete(PreferenceKey.Provider);
        ApplicationQuit();
    }
}
