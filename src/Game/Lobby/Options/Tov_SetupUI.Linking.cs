using System.Globalization;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// Links the account to a provider (Google or Facebook), in five steps. A guest is warned first (OnAcountMove). The player signs in at the provider
// (AccountMove), and with that login at the publisher (LoginByProvider). The publisher answers with the number of its member (ZPLoginSuccess), to whom the
// server links the account (AccountConnection).
public sealed partial class Tov_SetupUI
{
    /// <summary>The provider that is being linked.</summary>
    [State]
    public Tov_SNS moveSns;

    /// <summary>
    /// Whether the player has signed in at Google, and whether a sign-in at either provider has ended without success. Google's answer may come on a worker
    /// thread, so it only sets one of these, and the next update goes on from there.
    /// </summary>
    internal volatile bool loginchange, loginended;

    private Tov_Popup_Warning? accountWarningPopup;

    /// <summary>
    /// Links the account to a provider, unless the player is signed in there. A guest is warned first. If the account was linked to the provider before, the
    /// same steps just sign the player in.
    /// </summary>
    /// <param name="sns">The provider, a <see cref="Tov_SNS"/>.</param>
    public void OnAcountMove(int sns)
    {
        moveSns = (Tov_SNS)sns;
        if (Player.snsType == Tov_SNS.GUEST)
        {
            accountWarningPopup = Popups.Open<Tov_Popup_Warning>(warning =>
            {
                warning.isLinked = IsLinked(moveSns);
                warning.actionOk = OkAccountMove;
            });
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

    /// <summary>Goes on after the sign-in at Facebook, which answers on the game's own thread.</summary>
    public void FBLoginSuccess() => LoginByProvider("FB");

    /// <summary>Runs when the player couldn't sign in, at Google or at Facebook.</summary>
    public void GoogleLoginFailed() => loginended = true;

    /// <summary>Runs when the player has given up signing in, at Google or at Facebook.</summary>
    public void GoogleLoginCancel() => loginended = true;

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

    /// <summary>Goes on after the sign-in at Google.</summary>
    public void ZPGoogleLogin() => LoginByProvider("GOOGLE");

    /// <summary>Signs in at the publisher, after the player has signed in at a provider.</summary>
    /// <param name="word">The publisher's name of the provider.</param>
    private void LoginByProvider(string word) => Manager.ZPSDK.loginByProviderSNS(
        word,
        Manager.loginUserId,
        new ZPEventHandler { Success = ZPLoginSuccess, Fail = ZPLoginFailed });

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

    /// <summary>Ends the wait when the publisher has refused the login. By the rules of the game the player isn't told.</summary>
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
        // A login that belongs to another player is no error, and known codes stay out of the log. TellWhyUnlinked runs after every failure, so nothing else
        // is to be done for this one.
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

    private void SignInAgain()
    {
        Stage.Preferences.Set(PreferenceKey.Provider, (int)moveSns);
        Manager.SetTitleScene();
    }

    /// <summary>Tells why the account couldn't be linked. If the game can't save, the player has read that already.</summary>
    private void TellWhyUnlinked(int code)
    {
        if (code == Tov_NetErrorCode.NOT_STORED)
        {
            return;
        }

        bool isTaken = code == Tov_NetErrorCode.ALREADY_DELEGATE;
        messagePopup = Popups.Message(Tov_Language.STR(isTaken ? MessageKey.AccountBelongsToAnother : MessageKey.LinkingFailed));
    }

    // The rest is reserved: nothing uses it. It belongs to a question whether to play on with another account.

    /// <summary>The question whether to play on with another account.</summary>
    [State]
    public Tov_Popup_AccountMove? accountMovePopup;

    /// <summary>The request that has found that other account.</summary>
    [State]
    public Tov_NetUserCheck? netUserCheck;

    /// <summary>Keeps the guest's account for a player who doesn't want to go on with the other one.</summary>
    public void AccountCancel()
    {
        accountMovePopup?.Close();
        SignOut(netUserCheck?.resultInfo.sns_type == (int)Tov_SNS.GOOGLE ? Tov_SNS.GOOGLE : Tov_SNS.FACEBOOK);
        Stage.Preferences.Set(PreferenceKey.Provider, (int)Tov_SNS.GUEST);
    }
}
