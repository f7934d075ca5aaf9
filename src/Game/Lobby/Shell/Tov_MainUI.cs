using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The root of the main scene's screens, made anew with every visit: it owns the menus and the way back through them, the top bar, the side panels
/// and the busy indicator, and starts battles.
/// </summary>
public sealed partial class Tov_MainUI : Tov_UI<Tov_MainUI>
{
    /// <summary>The menu that opens first, and the one inside it. The scene change names them.</summary>
    [State]
    public Tov_MenuType startType, startDeep;

    /// <summary>Whether the main scene calls <see cref="Init"/>, as it always does in the game. Without a scene, the UI does so itself when it starts.</summary>
    public bool sceneManager = true;

    [State]
    public Tov_SceneMain? sceneMain;

    // The names of the tunes for the lobby by day and by night, for the guild and for the shop.
    public string lobbyBgm = "bg02";
    public string nightBgm = "bg02-night";
    public string guildBgm = "bg11";
    public string shopBgm = "bg26";

    /// <summary>The cover that keeps touches off until the lobby's events are known.</summary>
    public Node block;

    /// <summary>Keeps the busy sign up between ShowIndicator and HideIndicator.</summary>
    private IDisposable? indicatorHold;

    public bool indicatorShow => BusySign.IsShown;

    /// <summary>Opens the first menu. It runs once in each visit of the main scene, after the player's state has been loaded or couldn't be.</summary>
    public void Init()
    {
        if (startDeep != Tov_MenuType.None)
        {
            // The first menu asks the server before it opens the one inside it.
            ShowStartLoading();
        }

        PrepareMenus();
        HideIndicator();
        chat.Open();
        gameStart = false;
        if (Tov_LobbyMainSystem.IsNight(Stage.Clock.Now))
        {
            // The town, too, keeps the time of day at which the visit began.
            lobbyBgm = nightBgm;
        }

        SetMenu(startType, (int)startDeep);
        if (startType == Tov_MenuType.Hero)
        {
            // Only a lost battle of the campaign leads to the heroes at once. The way back then goes to the campaign's map.
            errand = new Errand(Tov_MenuType.World, (int)Tov_MenuType.ScenarioMap, Outer: null);
        }

        if (Tov_TutorialManager.Instance is { IsLeading: true } tutorial)
        {
            tutorial.StartTutorialGuide(TutorialType.Guide_1, restart: true);
        }
    }

    /// <summary>Holds the busy sign for a wait that is no request, such as a sign-in. Requests hold it by themselves.</summary>
    public void ShowIndicator() => indicatorHold ??= BusySign.Hold();

    /// <summary>Ends the wait of <see cref="ShowIndicator"/>. The sign stays while a request still holds it.</summary>
    public void HideIndicator()
    {
        indicatorHold?.Dispose();
        indicatorHold = null;
    }

    protected override void OnStarted()
    {
        HideRedMarks();

        // The player may have left a battle that was saving power.
        Stage.Device.FrameRate = Tov_BlackScreen.UsualFrameRate;
        Stage.Preferences.Set(PreferenceKey.PowerSaver, 0);

        // The next start signs in at the same provider.
        Stage.Preferences.Set(PreferenceKey.Provider, (int)Tov_UserInfo.Instance.snsType);
        KnownLogins.Remember(Stage.Preferences, Tov_UserInfo.Instance.userKey, Tov_UserInfo.Instance.snsType);
        Stage.Preferences.Save();
        sceneMain = kSceneManager.InstanceOrNone?.CurrentScene as Tov_SceneMain;
        if (!sceneManager)
        {
            Init();
        }
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.Back)
        {
            PressBack();
        }

        MarkExpeditions();
    }

    /// <summary>Plays the tune of a menu. Most menus share the lobby's. The campaign's map plays the tunes of its lands itself.</summary>
    private void PlayMusic(Tov_MenuType menu)
    {
        switch (menu)
        {
            case Tov_MenuType.ScenarioMap:
                break;
            case Tov_MenuType.Shop:
                Tov_SoundManager.Instance.PlayTune(shopBgm);
                break;
            case Tov_MenuType.Guild or Tov_MenuType.GuildShop or Tov_MenuType.GuildWar:
                Tov_SoundManager.Instance.PlayTune(guildBgm);
                break;
            default:
                Tov_SoundManager.Instance.PlayTune(lobbyBgm, rests: true);
                break;
        }
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The picture of the busy sign.</summary>
    public Node? indicator => BusySign.InstanceOrNone?.Cover;

    /// <summary>The sign of a wait for the server.</summary>
    public Node serverloading;

    /// <summary>Units of the screen in a centimetre, at the 96 dots per inch that desktops assume.</summary>
    private const float DotsPerCentimetre = 96 / 2.54f;

    /// <summary>The centimetres by which the pointer moves before a press becomes a drag.</summary>
    public float dragThresholdCM = 0.5f;

    /// <summary>Applies <see cref="dragThresholdCM"/>.</summary>
    public void SetDragThreshold() => Stage.Input.DragThreshold = (int)(dragThresholdCM * DotsPerCentimetre);
}
