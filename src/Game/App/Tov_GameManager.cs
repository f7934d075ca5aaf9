using System.Globalization;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>The root manager: it starts the game, makes every change of scene, and keeps what all scenes need.</summary>
public sealed partial class Tov_GameManager : kISingleton<Tov_GameManager>
{
    /// <summary>Values of <see cref="versionStatus"/>: there is a newer client, and only a newer client lets the player in.</summary>
    internal const int UpdateOffered = 1, UpdateNeeded = 2;

    /// <summary>The seconds from the start of the program until the title opens.</summary>
    private const float TitleDelay = 2;

    /// <summary>The per cent that an achievement has when it is complete.</summary>
    private const float Complete = 100;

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

    /// <summary>A label of the build, for the title.</summary>
    public string debugBuildNumber = "";

    /// <summary>The game's page in the store. Code reads it as <see cref="MarketURL"/>.</summary>
    public string margetURL = "https://store.tov.example/";

    /// <summary>The players' forum. While it is empty, the options don't offer it.</summary>
    public string cafeURL = "";

    /// <summary>A web page that lists the chances of the draws. While it is empty, the game shows its own table.</summary>
    public string chanceURL = "";

    /// <summary>A web page with the terms of purchase; the code of the player's country is added at the end. While it is empty, the game shows its own.</summary>
    public string termsURL = "";

    /// <summary>The names of the two achievements at the games service.</summary>
    public string firstAchievement = "achievement_1";

    public string secondAchievement = "achievement_2";

    /// <summary>
    /// The number and the name of this client. The options work out a newer client's name from its number, and 1001 is "1.0.01". So the next number has to
    /// be at least that: 101 would be "0.1.01".
    /// </summary>
    public int versionCode = 100;
    public string strVersion = "1.0.0";

    /// <summary>What the server has said: the version of the newest client, and the version of the content.</summary>
    [State]
    public int serverVersionCode, cdnVersion;

    /// <summary>0 when this client is new enough, else <see cref="UpdateOffered"/> or <see cref="UpdateNeeded"/>.</summary>
    [State]
    public int versionStatus;

    /// <summary>The client's copy of the server's clock.</summary>
    [State]
    public DateTime serverTime;

    /// <summary>The server's time when the battle in progress began; its end report sends it back.</summary>
    [State]
    public int startGameTime;

    /// <summary>Whether the line notice has been shown in this run. It shows only once.</summary>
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

    public string MarketURL => margetURL;

    /// <summary>The window's width divided by its height, rounded down. Nothing reads it at present.</summary>
    public float aspect => MathF.Floor(Stage.Screen.Aspect);

    /// <param name="time">Whole seconds, as some answers write them.</param>
    public void SetStartTime(string time) => startGameTime = int.TryParse(time, CultureInfo.InvariantCulture, out int seconds) ? seconds : 0;

    /// <summary>Tells the games service that one of the two achievements is complete.</summary>
    /// <param name="clear">1 for the first one, anything else for the second.</param>
    public void GoogleAcivement(int clear) => ZPSDK.GoogleGetAchievement(clear == 1 ? firstAchievement : secondAchievement, Complete);

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        ZPSDK.Init(OnInitComplete, OnGameShown);
        TakeConsent();
        RegisterScenes();

        // The event may come on any thread, but "Instance" works on the stage's thread only.
        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        kSceneManager scenes = kSceneManager.Instance;
        Stage.Packages.Damaged += () => TellDamage(loader, scenes);
        if (scenManager)
        {
            After(TitleDelay, static () => kSceneManager.Instance.LoadScene((int)Scene.Title));
        }

        ChooseLanguage();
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
