using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The root of the main scene's screens, made anew with every visit: it owns the menus and the way back through them, the top bar, the side panels
/// and the busy indicator, and starts battles.
/// </summary>
public sealed partial class Tov_MainUI : Tov_UI<Tov_MainUI>
{
    /// <summary>Units of the screen in a centimetre, at the 96 dots per inch that desktops assume.</summary>
    private const float DotsPerCentimetre = 96 / 2.54f;

    /// <summary>The menu to open first, and the one inside it; the scene change names them.</summary>
    [State]
    public Tov_MenuType startType, startDeep;

    /// <summary>Waits for the main scene to call <see cref="Init"/>; alone, the UI opens by itself.</summary>
    public bool sceneManager = true;

    [State]
    public Tov_SceneMain? sceneMain;

    // Music, by name.
    public string lobbyBgm = "bg02";
    public string nightBgm = "bg02-night";
    public string guildBgm = "bg11";
    public string shopBgm = "bg26";

    /// <summary>Screens that wait longer show it themselves.</summary>
    public Node serverloading;

    /// <summary>Keeps touches off until the lobby's events are known.</summary>
    public Node block;

    /// <summary>How far the pointer moves before a press becomes a drag, once <see cref="SetDragThreshold"/> was called.</summary>
    public float dragThresholdCM = 0.5f;

    private IDisposable? indicatorHold;

    public Node? indicator => BusySign.InstanceOrNone?.Cover;

    public bool indicatorShow => BusySign.IsShown;

    public void Init()
    {
        menuLoading = Stage.Find<Tov_MenuLoading>();
        PrepareMenus();
        HideIndicator();
        chat.Open();
        gameStart = false;
        if (Tov_LobbyMainSystem.IsNight(Stage.Clock.Now))
        {
            lobbyBgm = nightBgm;
        }

        if (startDeep != Tov_MenuType.None)
        {
            // The menu on the way there needs the server first.
            Tov_GameManager.Instance.SetLoadingUI();
            loadingShow = true;
        }

        SetMenu(startType, (int)startDeep);
        if (startType == Tov_MenuType.Hero)
        {
            // A lost stage leads here, and its map waits.
            errand = (Tov_MenuType.World, (int)Tov_MenuType.ScenarioMap);
        }

        redMark_shop.SetActive(ShopRedMarks.IsUnseenToday);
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

    public void SetDragThreshold() => Stage.Input.DragThreshold = (int)(dragThresholdCM * DotsPerCentimetre);

    protected override void OnStarted()
    {
        Stage.Device.FrameRate = 60;
        HideRedMarks();
        Stage.Preferences.Set(PreferenceKey.PowerSaver, 0);
        Stage.Preferences.Set(PreferenceKey.Provider, (int)Tov_UserInfo.Instance.snsType);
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
    }

    /// <summary>The campaign's map plays the tunes of its lands itself. All others share the town's, which goes on where it was.</summary>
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
}
