using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>
/// The root manager: it starts the game and makes every change of scene. Each change shows the loading screen, and the new scene hides it when it is ready.
/// The other parts of the class do what any scene may need, such as a message that the session has ended.
/// </summary>
public sealed partial class Tov_GameManager : kISingleton<Tov_GameManager>
{
    public enum Scene
    {
        Intro = 1,
        Title = 2,
        Main = 3,
        Stage = 4,
        Pvp = 5,
        Week = 6,
        Raid = 7,
        Tower = 8,
        GuildWarMap = 9,
        WarBattle = 10,
    }

    /// <summary>Whether the game begins with the title and goes on from scene to scene. A developer scene stands alone.</summary>
    public bool scenManager;

    public Tov_LoadingUI? loadingUI;

    /// <summary>Whether the lobby has shown a notice that the server sends as a single line. It takes only one of them in a run, for each account.</summary>
    [State]
    public bool noticeView;

    /// <summary>Whether the next visit to the title signs in as a guest without asking.</summary>
    [State]
    public bool signsInAsGuest;

    /// <summary>Whether the first visit of the lobby opens the day's popups.</summary>
    [State]
    public bool showsDayPopups;

    private Tov_ZPSDK? zpsdk;

    public Tov_ZPSDK ZPSDK => zpsdk ??= new Tov_ZPSDK();

    public Tov_UserInfo User => Tov_UserInfo.Instance;

    public Tov_PatchManager PatchManager => Stage.Service<Tov_PatchManager>();

    public Scene CurScene() => (Scene)kSceneManager.Instance.CurrentSceneId;

    public void SetIntroScene()
    {
        Tov_SoundManager.Instance.PlayMusic(null);
        Change(Scene.Intro);
    }

    /// <summary>
    /// Forgets the version of the content, and goes to the title. <see cref="SetToTitle"/> alone would be enough, since the title asks for the version at every
    /// visit.
    /// </summary>
    public void SetTitleScene()
    {
        PatchManager.Reset();
        SetToTitle();
    }

    /// <summary>
    /// Goes to the title, in the language that was chosen last. The choice has changed no text until now, so that two languages never mix on a screen.
    /// </summary>
    public void SetToTitle()
    {
        if (Tov_Language.Instance is { } texts && texts.languageName != User.LanguageName)
        {
            texts.ChangeLanguage(User.LanguageName);

            // The chat's server sends its latest lines again, in the new language.
            Tov_ChatSystem.InstanceOrNone?.messagesList.Clear();
        }

        Change(Scene.Title);
    }

    /// <param name="deep">The menu to open; 0 is the lobby.</param>
    public void SetMainScene(int deep) => Change(Scene.Main, deep);

    /// <param name="deep">The menu to open from the world menu.</param>
    public void SetWorldScene(int deep) => Change(Scene.Main, (int)Tov_MenuType.World, deep);

    /// <summary>Enters the lobby after a login and loads the player's data anew.</summary>
    public void SetMainSceneInit()
    {
        // A new player had not yet answered the terms when the game started, so the answer is taken over here.
        TakeConsent();
        DataInit();
        Change(Scene.Main);
    }

    /// <summary>
    /// Empties what the last player left behind, and the list of heroes, before the player's data is loaded. The load only adds heroes, and would leave some that
    /// the server has since removed.
    /// </summary>
    public void DataInit()
    {
        User.heroInven.Clear();
        User.Init();
        if (AccountPreferences.TurnTo(Stage.Preferences, User.userKey))
        {
            // What comes once in a run comes for each player.
            noticeView = false;
            Tov_GameEventManager.Instance.Init();
        }
    }

    public void SetGameScene() => Change(Scene.Stage);

    /// <param name="matchUser">The search that has found the opponent.</param>
    public void SetPvpScene(Tov_NetPvpMatchUser matchUser)
    {
        Change(Scene.Pvp);

        // The scene is the current one already, but reads this only when it has loaded.
        if (kSceneManager.Instance.CurrentScene is Tov_ScenePvp scene)
        {
            scene.matchUser = matchUser;
        }
    }

    public void SetWeekScene() => Change(Scene.Week);

    public void SetRaidScene() => Change(Scene.Raid);

    public void SetTowerScene() => Change(Scene.Tower);

    public void SetGuildWarMapScene() => Change(Scene.GuildWarMap);

    public void SetGuildWarBattleScene() => Change(Scene.WarBattle);

    public void SetLoadingUI()
    {
        loadingUI?.Node.SetActive(true);
        loadingUI?.SetTip();
    }

    /// <summary>Takes back an <see cref="EndLoadingUI"/> that has just run, since there is something else to wait for.</summary>
    public void KeepLoadingUI() => loadingUI?.Stay();

    /// <param name="progress">From 0 to 1.</param>
    public void LoadingProgress(float progress)
    {
        loadingUI?.gauge.Fill = progress;
    }

    public void EndLoadingUI()
    {
        loadingUI?.Leave();
        RepeatSessionEnd();
    }

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        ZPSDK.Init(OnInitComplete, OnGameShown);
        TakeConsent();
        RegisterScenes();

        // Damage may be found on any thread, but "Instance" works only on that of the stage. So both are looked up here.
        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        kSceneManager scenes = kSceneManager.Instance;
        Stage.Packages.Damaged += () => TellDamage(loader, scenes);
        if (scenManager)
        {
            // The title opens as soon as the other services have started, which they do in this frame.
            After(0, static () => kSceneManager.Instance.LoadScene((int)Scene.Title));
        }

        ChooseLanguage();
    }

    /// <param name="scene">The scene to open.</param>
    /// <param name="deep">The menu to open, if it is the main scene; 0 is the lobby.</param>
    /// <param name="deep2">The menu to open within that one.</param>
    private void Change(Scene scene, int deep = 0, int deep2 = 0)
    {
        ForgetReadSessionEnd();
        SetLoadingUI();
        (kSceneManager.Instance.CurrentScene as Tov_SceneMain)?.Leave();
        kSceneManager.Instance.ChangeScene((int)scene, deep, deep2);
    }

    /// <summary>
    /// The number of the device's language for the settings. It also tells the server and the web pages where the player is at home, so languages that
    /// the game doesn't speak have numbers too. Most of these are made of the two letters of the language's code.
    /// </summary>
    /// <param name="code">The language's code, such as "ko".</param>
    private static int LanguageNumber(string code) => code switch
    {
        "ko" => Tov_UserInfo.Korean,
        "ja" => Tov_UserInfo.Japanese,
        not "en" and [char first, char second] => (first << 8) | second,
        _ => Tov_UserInfo.English,
    };

    /// <summary>Sets the options' switches for notifications to what the player has told the publisher.</summary>
    private void TakeConsent()
    {
        Stage.Preferences.Set(PreferenceKey.Push, ZPPlugController.Instance.IsAdvertiseTerm() ? 1 : 0);
        Stage.Preferences.Set(PreferenceKey.NightPush, ZPPlugController.Instance.IsAdvertiseNightTerm() ? 1 : 0);
    }

    private void ChooseLanguage()
    {
        if (!Stage.Preferences.Has(PreferenceKey.Language))
        {
            Stage.Preferences.Set(PreferenceKey.Language, LanguageNumber(Stage.Device.Language));
        }

        User.language = Stage.Preferences.GetInt(PreferenceKey.Language);
        if (Tov_Language.Instance == null)
        {
            // A new Tov_Language becomes the instance by itself.
            new Tov_Language().SetLanguage(User.LanguageName);
        }
    }
}
