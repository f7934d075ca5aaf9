using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The title's screen. It leads through version check, download and login, and has no text or button of its own that needs downloaded content.</summary>
public sealed partial class Tov_TitleUI : Component
{
    public Tov_PatchGameUI patchGameUI;

    public Node Indicator;
    public Tov_Title_NoticePopup noticePopup;
    public Tov_Popup_DownLoad downloadPopup;

    /// <summary>The page for a new player's name. It stays hidden here, since the opening shows its own.</summary>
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

    protected override void OnStarted()
    {
        btnAppleLogin.SetActive(false);
        loginButton.SetActive(false);
        sceneTitle = kSceneManager.Instance.CurrentScene as Tov_SceneTitle;
        noticePopup.ClosePopup();
        patchGameUI.Node.SetActive(false);
        msg.Node.SetActive(false);
        buildNumber.Value = Manager.debugBuildNumber;

        // This asks the player to agree to the publisher's terms, if that hasn't happened yet.
        Manager.ZPSDK.CheckPublisherPolicy();
        Tov_SoundManager.Instance.InitBeforeDownload();
        PlayMusic();

        // Nothing opens this page here. Whoever does finds it ready.
        nickNamePopup.actionLogin = ShowIndicator;
        nickNamePopup.Node.SetActive(false);
        RequestVersion();
        Manager.EndLoadingUI();
    }

    private void PlayMusic()
    {
        Tov_SoundManager sound = Tov_SoundManager.Instance;
        sound.musicVolume = Stage.Preferences.GetFloat(PreferenceKey.MusicVolume, 1);
        sound.SetMusicVolume();
        if (sound.musicVolume > 0)
        {
            // Three strokes sound before the curtain rises.
            sound.PlayAfter((int)SoundId.Strokes, titleAudio);
        }
    }

    protected override void OnUpdate()
    {
        // A sign-in that ends on another thread only leaves one of these two marks.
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

    /// <summary>Closes the small game, or asks whether to quit. A message that waits for an answer goes on waiting.</summary>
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

    /// <summary>Whether a touch at this point reaches no widget, apart from the title's line of text and its curtain.</summary>
    public bool IsFree(Vector2 point) =>
        Stage.Input.WidgetAt(point) is not { } touched || touched == msg || touched.Node.GetAbove<Curtain>() != null;

    private void Say(string key)
    {
        msg.Value = Tov_Language.STR(key);
        msg.Node.SetActive(true);
    }

    public void ShowIndicator()
    {
        endIndicator = true;
        StartRoutine(IndicatorAnim());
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

    /// <summary>Hides the busy sign. What follows after a login is up to the caller.</summary>
    public void EndLogIn() => endIndicator = false;

    /// <summary>Opens the game's page in the store.</summary>
    public void MoveMarket() => Stage.Device.OpenAddress(Manager.MarketURL);

    /// <summary>Opens the players' forum. The title offers that only if the game has the address of one.</summary>
    public void SendCafe() => Stage.Device.OpenAddress(Manager.cafeURL);
}
