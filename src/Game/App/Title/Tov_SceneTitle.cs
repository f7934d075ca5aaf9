using System.Globalization;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>The title. From here a player gets in: sign-in at a provider, login at the publisher, the game server's account.</summary>
public sealed partial class Tov_SceneTitle : kScene
{
    public Tov_TitleUI? UI;

    /// <summary>Whether a login is under way. Until it ends, no other one can begin.</summary>
    public bool bLoginIn;

    /// <summary>Whether the login leads to the opening, also for a player who has seen it.</summary>
    public bool bIntroLogin;

    private static Tov_GameManager Manager => Tov_GameManager.Instance;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void Init(int id)
    {
        base.Init(id);
        sceneName = "TitleScene";
    }

    public override IEnumerator<Wait> LoadScene()
    {
        // The overlay outlives scenes, and a log-out may come in the middle of a guide.
        Tov_TutorialManager.InstanceOrNone?.Dismiss();
        SceneLoad load = Stage.Current.Scenes.Load(sceneId);
        yield return Wait.For(load);
        UI = Stage.Current.FindTag("UI")?.Get<Tov_TitleUI>();
        bLoginIn = bIntroLogin = false;
    }

    // The player's choice

    /// <param name="snsState">The provider, a <see cref="Tov_SNS"/>. Guests sign in through <see cref="LoginGuest"/>.</param>
    public void LoginBySns(int snsState)
    {
        if (!Begin((Tov_SNS)snsState))
        {
            return;
        }

        switch ((Tov_SNS)snsState)
        {
            case Tov_SNS.APPLE:
                AppleLogin();
                break;
            case Tov_SNS.FACEBOOK:
                FacebookLogin();
                break;
            case Tov_SNS.GOOGLE:
                GoogleLogin();
                break;
            default:
                RejectClose();
                break;
        }
    }

    public void LoginGuest()
    {
        if (Begin(Tov_SNS.GUEST))
        {
            Manager.ZPSDK.loginByGuest(LoginHandler());
        }
    }

    /// <summary>Signs in as a guest and shows the opening, also to a player who has seen it.</summary>
    public void LoginGuestIntro()
    {
        if (Begin(Tov_SNS.GUEST))
        {
            bIntroLogin = true;
            Manager.ZPSDK.loginByGuest(LoginHandler());
        }
    }

    public void AppleLogin() => Manager.AppleLogin(AppleLoginSuccess, AppleLoginFailed, AppleLoginCancel);

    public void FacebookLogin() => Manager.FBLogin(FBLoginSuccess, FBLoginFailed, FBLoginCancel);

    public void GoogleLogin() => Manager.GoogleLogin(GoogleLoginSuccess, GoogleLoginFailed, GoogleLoginCancel);

    // Answers of the providers. Google's come on a worker thread, so they may only set flags, which the title's screen reads in its next frame.

    public void AppleLoginSuccess() => LoginByProvider("APPLE");

    public void FBLoginSuccess() => LoginByProvider("FB");

    public void GoogleLoginSuccess() => UI!.loginok = true;

    /// <summary>Goes on after <see cref="GoogleLoginSuccess"/>. The screen calls it on the main thread when it sees the flag.</summary>
    public void LoginGoogle() => LoginByProvider("GOOGLE");

    public void AppleLoginFailed() => SignInEnded();

    public void AppleLoginCancel() => SignInEnded();

    public void FBLoginFailed() => SignInEnded();

    public void FBLoginCancel() => SignInEnded();

    public void GoogleLoginFailed() => SignInEnded();

    public void GoogleLoginCancel() => SignInEnded();

    /// <summary>Ends the login without success and offers the providers again.</summary>
    public void RejectClose()
    {
        bLoginIn = bIntroLogin = false;
        UI!.CancelSNS();
    }

    // Answers of the publisher

    public void ZPLoginSuccess(string msg)
    {
        if (!Wire.TryRead(msg, out ZPResponse? answer) || answer.value?.member is not { } member)
        {
            ZPLoginFailed(msg);
            return;
        }

        Player.zpKey = member.member_id.ToString(CultureInfo.InvariantCulture);
        CheckSeverUser(Player.zpKey, (int)Player.snsType);
        Manager.ZPSDK.SDKActivate();
    }

    public void ZPLoginFailed(string msg)
    {
        UI!.EndLogIn();
        UI.Tell(MessageKey.ServerOutOfReach, RejectClose);
    }

    /// <summary>Begins a login, and returns false if another one is under way.</summary>
    private bool Begin(Tov_SNS provider)
    {
        if (bLoginIn)
        {
            return false;
        }

        Player.snsType = provider;
        bLoginIn = true;
        return true;
    }

    /// <summary>Ends a sign-in without success. It also runs on Google's worker thread, so the screen brings the providers back.</summary>
    private void SignInEnded()
    {
        bLoginIn = false;
        UI!.logincancel = true;
    }

    /// <summary>Signs in at the publisher, after the player has signed in at a provider.</summary>
    /// <param name="word">The publisher's name of the provider.</param>
    private void LoginByProvider(string word) => Manager.ZPSDK.loginByProviderSNS(word, Manager.loginUserId, LoginHandler());

    private ZPEventHandler LoginHandler() => new() { Success = ZPLoginSuccess, Fail = ZPLoginFailed };

    /// <summary>What the publisher says about a login. The game needs only the member's id.</summary>
    public sealed class ZPResponse
    {
        public int response_code;
        public ZPLoginInfoData? value;
    }

    public sealed class ZPLoginInfoData
    {
        public string access_token;
        public MemberInfo? member;
    }

    public sealed class MemberInfo
    {
        public int member_id;
        public string nickname;
    }
}
