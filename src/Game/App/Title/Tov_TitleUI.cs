using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The title's screen. It leads through version check, download and login, and has no text or button of its own that needs downloaded content.</summary>
public sealed partial class Tov_TitleUI : Component
{
    /// <summary>Set by a sign-in that has ended, which may happen on any thread. The next frame acts on them and clears them.</summary>
    internal volatile bool loginok, logincancel;

    public Tov_PatchGameUI patchGameUI;

    /// <summary>Holds the buttons of all login providers.</summary>
    public Node loginButton;

    public Button[] providers = [];

    /// <summary>The provider of each of those buttons, as a number of <see cref="Tov_SNS"/>.</summary>
    public int[] providerTypes = [];

    /// <summary>The sign above the provider with which the player signed in last.</summary>
    public Node lastTime;

    /// <summary>
    /// The button of a provider that nobody can choose any more, so it always stays hidden. Players who signed in there before still do so by a touch.
    /// </summary>
    public Node btnAppleLogin;

    public Node Indicator;
    public Tov_Title_NoticePopup noticePopup;
    public Tov_Popup_DownLoad downloadPopup;
    public Tov_NicknameInputUI nickNamePopup;
    public SoundClip titleAudio;

    /// <summary>The line that says what is going on.</summary>
    public Text msg;

    public Text buildNumber;

    /// <summary>Two toys for somebody who waits: a small game, and boxes that a touch breaks.</summary>
    public Tov_TitleMiniGame game;

    public Tov_Title_ItemManager boxes;

    [State]
    public Tov_SceneTitle? sceneTitle;

    /// <summary>True while the busy sign turns, despite the name.</summary>
    [State]
    public bool endIndicator;

    private static Tov_GameManager Manager => Tov_GameManager.Instance;

    /// <summary>
    /// Whether the player wants to enter the game: a touch does it, unless it was meant for a toy on the title or for a message. A key does the same as
    /// a touch in the middle of the screen.
    /// </summary>
    private bool WantsIn => Stage.Input.WentDown
        ? IsFree(Stage.Input.Pointer) && !boxes.IsUnderPointer
        : Stage.Input.GoOn && IsFree(Stage.Screen.Size / 2);

    // The login

    /// <summary>Lets the player sign in. Somebody who has signed in on this device before only touches the screen; others choose a provider.</summary>
    public void Login()
    {
        Tov_Language.Instance?.ChangeLanguage(Manager.User.LanguageName);
        Tov_SoundManager.Instance.Init();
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

    /// <summary>Shows the providers. The one with which the player signed in last has the green button, which Enter and Space press too.</summary>
    private void OfferProviders()
    {
        loginButton.SetActive(true);

        // Signing out leaves only the second of these preferences.
        int known = Stage.Preferences.GetInt(PreferenceKey.Provider, Stage.Preferences.GetInt(PreferenceKey.LastProvider));
        int last = Array.IndexOf(providerTypes, known);
        lastTime.SetActive(last >= 0);
        if (last < 0)
        {
            return;
        }

        lastTime.LocalPosition = lastTime.LocalPosition with { X = providers[last].Node.LocalPosition.X };
        foreach ((int i, Button button) in providers.Index())
        {
            // The buttons of a notice have the same two looks: the green one, and a plain one.
            bool leadsBack = i == last;
            Sprite[] look = leadsBack ? noticePopup.aloneLook : noticePopup.besideLook;
            button.ChangeLook(rest: look[0], pressed: look[1]);
            button.Keys = leadsBack ? ButtonKeys.EnterOrSpace : ButtonKeys.None;
            button.Node.GetBelow<Text>()!.Style = leadsBack ? "button" : "button-plain";
        }
    }

    /// <param name="type">The provider, a <see cref="Tov_SNS"/>.</param>
    public void OnClickLogIn(int type)
    {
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

    /// <summary>Signs in as a guest and shows the opening.</summary>
    public void OnClickIntro()
    {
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

    public void ShowIndicator()
    {
        endIndicator = true;
        StartRoutine(IndicatorAnim());
    }

    /// <summary>Hides the busy sign. What follows after a login is up to the caller.</summary>
    public void EndLogIn() => endIndicator = false;

    // Notices

    /// <summary>Shows a notice with one button.</summary>
    public void Tell(string key, Action? closed = null)
    {
        noticePopup.actionOk = closed;
        noticePopup.actionClose = null;
        noticePopup.SetNotice(Tov_Language.STR(key), btnCount: 1);
    }

    /// <summary>Shows a notice that comes back after each press of its button, because the player can do nothing else here.</summary>
    public void TellAgain(string key, Action closed) => Tell(key, () =>
    {
        closed();
        TellAgain(key, closed);
    });

    /// <summary>Asks a question that comes back until the player presses its second button, which leads on.</summary>
    /// <param name="key">The key of the question.</param>
    /// <param name="verb">The key of the label that says what the first button does.</param>
    /// <param name="ok">Runs at each press of the first button.</param>
    /// <param name="close">Runs when the player presses the second button.</param>
    public void AskAgain(string key, string verb, Action ok, Action close)
    {
        noticePopup.actionOk = () =>
        {
            ok();
            AskAgain(key, verb, ok, close);
        };
        noticePopup.actionClose = close;
        noticePopup.SetNotice(Tov_Language.STR(key), btnCount: 2);
        noticePopup.okText.Value = Tov_Language.STR_UI(verb);
    }

    /// <summary>Asks whether to begin a new game, since the player has another one with the provider that was signed out last.</summary>
    public void AskForNewGame(Action begin, Action back)
    {
        noticePopup.actionOk = begin;
        noticePopup.actionClose = back;
        noticePopup.AskBefore(Tov_Language.STR("title_new_game"), "Text_title_new_game");
    }

    /// <summary>Opens the game's page in the store.</summary>
    public void MoveMarket() => Stage.Device.OpenAddress(Manager.MarketURL);

    /// <summary>Opens the players' forum.</summary>
    public void SendCafe() => Stage.Device.OpenAddress(Manager.cafeURL);

    /// <summary>Whether a touch at this point reaches no widget, apart from the title's line of text and its curtain.</summary>
    public bool IsFree(Vector2 point) =>
        Stage.Input.WidgetAt(point) is not { } touched || touched == msg || touched.Node.GetAbove<Curtain>() != null;

    protected override void OnStarted()
    {
        btnAppleLogin.SetActive(false);
        loginButton.SetActive(false);
        sceneTitle = kSceneManager.Instance.CurrentScene as Tov_SceneTitle;
        noticePopup.ClosePopup();
        patchGameUI.Node.SetActive(false);
        msg.Node.SetActive(false);
        buildNumber.Value = Manager.debugBuildNumber;
        Manager.ZPSDK.CheckPublisherPolicy();
        Tov_SoundManager.Instance.InitBeforeDownload();
        PlayMusic();
        nickNamePopup.actionLogin = ShowIndicator;
        nickNamePopup.Node.SetActive(false);
        RequestVersion();
        Manager.EndLoadingUI();
    }

    protected override void OnUpdate()
    {
        if (loginok)
        {
            loginok = false;
            sceneTitle?.LoginGoogle();
        }
        else if (logincancel)
        {
            logincancel = false;
            CancelSNS();
        }

        if (Stage.Input.Back)
        {
            GoBack();
        }
    }

    /// <summary>Closes the game, or asks whether to quit. A message that waits for an answer goes on waiting.</summary>
    private void GoBack()
    {
        // Other windows, such as the publisher's terms, have a root of their own and lie over the middle of the screen.
        bool isCovered = Stage.Input.WidgetAt(Stage.Screen.Size / 2) is { } top && top.Node.Root != Node.Root;
        if (game.Node.IsActive)
        {
            game.Close();
        }
        else if (!isCovered && !noticePopup.Node.IsActive)
        {
            noticePopup.actionOk = Stage.Device.Quit;
            noticePopup.actionClose = null;
            noticePopup.AskBefore(Tov_Language.STR(MessageKey.QuitGame), "Text_title_quit");
        }
    }

    private IEnumerator<Wait> StartAutoLogin()
    {
        while (!WantsIn)
        {
            yield return Wait.Frame;
        }

        OnClickLogIn(KnownProvider());
    }

    /// <summary>
    /// The provider with which this device signed in last, or 0. When the settings are lost, the publisher still knows it; if the player had to
    /// choose again, another provider would lead to a new game.
    /// </summary>
    private int KnownProvider()
    {
        Tov_SNS atPublisher = Stage.Preferences.IsNew ? Stage.Service<DesktopPublisher>().LastSignIn : Tov_SNS.None;
        return Stage.Preferences.GetInt(PreferenceKey.Provider, (int)atPublisher);
    }

    private IEnumerator<Wait> IndicatorAnim()
    {
        Indicator.SetActive(true);
        while (endIndicator)
        {
            yield return Wait.Frame;
        }

        Indicator.SetActive(false);
    }

    private void PlayMusic()
    {
        Tov_SoundManager sound = Tov_SoundManager.Instance;
        sound.musicVolume = Stage.Preferences.GetFloat(PreferenceKey.MusicVolume, 1);
        sound.SetMusicVolume();
        if (sound.musicVolume > 0)
        {
            // Three strokes sound before the curtain rises, which leaves time to make the tune.
            sound.PlayAfter((int)SoundId.Strokes, titleAudio);
        }
    }

    private void Say(string key)
    {
        msg.Value = Tov_Language.STR(key);
        msg.Node.SetActive(true);
    }
}
