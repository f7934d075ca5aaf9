using Stagecraft;

namespace Hollin.TovRPG;

// Signing in. A player who has signed in on this device before touches the screen, and anybody else chooses a provider.
public sealed partial class Tov_TitleUI
{
    /// <summary>Set by a sign-in that has ended, which may happen on any thread. The next frame acts on them and clears them.</summary>
    internal volatile bool loginok, logincancel;

    /// <summary>Holds the buttons of all login providers.</summary>
    public Node loginButton;

    public Button[] providers = [];

    /// <summary>The provider of each of those buttons, as a number of <see cref="Tov_SNS"/>.</summary>
    public int[] providerTypes = [];

    /// <summary>The sign above the provider with which the player signed in last.</summary>
    public Node lastTime;

    /// <summary>The button for a guest who wants to see the opening again. New players see it in any case, so it doesn't show to them.</summary>
    public Node openingAgain;

    /// <summary>
    /// The button of a provider that nobody can choose any more, so it always stays hidden. Players who signed in there before still do so by a touch.
    /// </summary>
    public Node btnAppleLogin;

    /// <summary>
    /// Whether the player wants to enter the game: a touch does it, unless it was meant for a toy on the title or for a message. A key does the same as
    /// a touch in the middle of the screen.
    /// </summary>
    private bool WantsIn => Stage.Input.WentDown
        ? IsFree(Stage.Input.Pointer) && !boxes.IsUnderPointer
        : Stage.Input.GoOn && IsFree(Stage.Screen.Size / 2);

    /// <summary>Lets the player sign in. Somebody who has signed in on this device before only touches the screen; others choose a provider.</summary>
    public void Login()
    {
        // All content is there now, so its texts and sounds take the place of the program's own.
        Tov_Language.Instance?.ChangeLanguage(Manager.User.LanguageName);
        Tov_SoundManager.Instance.Init();
        TellOfMissingSave();
        if (Manager.signsInAsGuest)
        {
            Manager.signsInAsGuest = false;
            OnClickLogIn((int)Tov_SNS.GUEST);
        }
        else if (KnownProvider() > 0)
        {
            Say("value_title_touch");
            StartRoutine(StartAutoLogin());
        }
        else
        {
            OfferProviders();
        }
    }

    /// <summary>
    /// The provider with which the player signed in last, or 0 for somebody who has to choose. When the settings are lost, or know another provider than a
    /// save that was copied here, the publisher finds the one that leads to the account; any other would lead to a new game.
    /// </summary>
    private int KnownProvider()
    {
        Tov_SNS atPublisher = Stage.Preferences.IsNew ? Stage.Service<DesktopPublisher>().LastSignIn : Tov_SNS.None;
        int last = Stage.Preferences.GetInt(PreferenceKey.Provider, (int)atPublisher);
        return last > 0 ? WithAccount(last) : 0;
    }

    /// <summary>Tells a player who has signed in on this device, and hasn't deleted the account, that there is none any more.</summary>
    private void TellOfMissingSave()
    {
        bool hasPlayed = Stage.Preferences.GetInt(PreferenceKey.Provider, Stage.Preferences.GetInt(PreferenceKey.LastProvider)) > 0;
        if (hasPlayed && Stage.Service<DesktopPublisher>().HasNobody && !Mishap.IsKnown(Stage, "mishap_save_lost"))
        {
            new Mishap("mishap_save_gone", Stage.Setup.DataFolder ?? "").Tell(Stage);
        }
    }

    private int WithAccount(int provider) => (int)Stage.Service<DesktopPublisher>().ProviderWithAccount((Tov_SNS)provider);

    private IEnumerator<Wait> StartAutoLogin()
    {
        while (!WantsIn)
        {
            yield return Wait.Frame;
        }

        OnClickLogIn(KnownProvider());
    }

    /// <summary>Shows the providers. The one with which the player signed in last has the green button, which Enter and Space press too.</summary>
    private void OfferProviders()
    {
        loginButton.SetActive(true);

        // Somebody who has signed out has no provider any more, but the last one is still known.
        int signedOutFrom = Stage.Preferences.GetInt(PreferenceKey.LastProvider);
        int known = WithAccount(Stage.Preferences.GetInt(PreferenceKey.Provider, signedOutFrom));
        int last = Array.IndexOf(providerTypes, known);
        lastTime.SetActive(last >= 0);

        // That button signs in as a guest, which would begin a new game for somebody whose game belongs to another provider.
        openingAgain.SetActive(last >= 0 && WithAccount((int)Tov_SNS.GUEST) == (int)Tov_SNS.GUEST);
        if (last < 0)
        {
            return;
        }

        lastTime.LocalPosition = lastTime.LocalPosition with { X = providers[last].Node.LocalPosition.X };
        foreach ((int i, Button button) in providers.Index())
        {
            // The providers' buttons look like those of a notice.
            bool wasUsedLast = i == last;
            Sprite[] look = wasUsedLast ? noticePopup.invitingLook : noticePopup.plainLook;
            button.ChangeLook(rest: look[0], pressed: look[1]);
            button.Keys = wasUsedLast ? ButtonKeys.EnterOrSpace : ButtonKeys.None;
            button.Node.GetBelow<Text>()!.Style = wasUsedLast ? "button" : "button-plain";
        }
    }

    /// <param name="type">The provider, a <see cref="Tov_SNS"/>.</param>
    public void OnClickLogIn(int type)
    {
        // Whoever chooses a provider may also choose an account. A touch on the title goes on with the last one.
        Stage.Service<DesktopPublisher>().AskAccount = loginButton.IsActive ? AskForAccount : null;
        Say("value_title_login");
        loginButton.SetActive(false);
        ShowIndicator();
        if (type == (int)Tov_SNS.GUEST)
        {
            sceneTitle?.LoginGuest();
        }
        else
        {
            sceneTitle?.LoginBySns(type);
        }
    }

    /// <summary>Signs in as a guest and shows the opening. The buttons stay, but no other login begins meanwhile.</summary>
    public void OnClickIntro()
    {
        Stage.Service<DesktopPublisher>().AskAccount = AskForAccount;
        Say("value_title_login");
        ShowIndicator();
        sceneTitle?.LoginGuestIntro();
    }

    /// <summary>Ends the login and shows the providers again.</summary>
    public void CancelSNS()
    {
        EndLogIn();
        msg.Node.SetActive(false);
        OfferProviders();
    }
}
