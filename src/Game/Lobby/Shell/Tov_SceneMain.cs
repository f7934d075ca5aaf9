using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The scene between battles. Every entry fetches the whole player from the server before the main UI opens.</summary>
public sealed partial class Tov_SceneMain : kScene
{
    /// <summary>The seconds after the opening of the first menu until the server is asked for what the lobby's red marks still need.</summary>
    private const float RedMarksDelay = 1.5f;

    /// <summary>The main UI of this visit.</summary>
    public Tov_MainUI? UI;

    /// <summary>Whether the scene is open or about to open. The routines of a visit look at this after each wait, and end once the player has left.</summary>
    public bool bSceneActive;

    private static Tov_GameManager Manager => Tov_GameManager.Instance;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void Init(int id)
    {
        base.Init(id);
        sceneName = "MenuScene";
    }

    public override IEnumerator<Wait> LoadScene()
    {
        // The loading screen shows before the work begins.
        yield return Wait.Frame;
        SceneLoad load = Stage.Current.Scenes.Load(sceneId);

        // The scene opens only when the loading screen has shown that it is there.
        load.MayOpen = false;
        while (load.Progress < SceneLoad.Loaded)
        {
            yield return Wait.Frame;
            Manager.LoadingProgress(load.Progress);
        }

        load.MayOpen = true;
        bSceneActive = true;
        yield return Wait.For(load);
        SetScene();
    }

    /// <summary>Ends the visit, when the player goes on to another scene.</summary>
    public void Leave()
    {
        bSceneActive = false;
        ticketClock?.Stop();
    }

    /// <summary>Goes on when the scene has opened.</summary>
    private void SetScene()
    {
        // Both lists begin as the tables have them. What the player has bought and collected is asked for later.
        Player.eventShop.SetShopInfo();
        Player.SetCollectionData();
        Manager.StartRoutine(LoadMainMenu());

        // The games service keeps the achievements. Its sign-in is offered once on each device.
        Manager.ZPSDK.GooglePlayLogin();
    }

    /// <summary>Makes the main UI, and asks for the player's state.</summary>
    private IEnumerator<Wait> LoadMainMenu()
    {
        // To open the scene was enough work for this frame.
        yield return Wait.Frame;

        // A scene may bring the main UI along, but the game's own doesn't.
        Node? menu = Stage.Current.FindNode("MenuUI");
        if (menu == null)
        {
            Tov_AssetLoader loader = Tov_AssetLoader.Instance;
            yield return Wait.For(loader.StartRoutine(Prepare<MissionData>("data", [nameof(MissionData)])));
            yield return Wait.For(loader.StartRoutine(Prepare<Node>("lobby", [Tov_LobbyMainSystem.LandOf(Stage.Current.Clock.Now)])));
            yield return Wait.For(loader.StartRoutine(Prepare<Node>("menuui", ["MenuUI"])));
            if (!bSceneActive)
            {
                yield break;
            }

            menu = loader.InstantiateFromFile("menuui", "MenuUI");
        }

        UI = menu?.Get<Tov_MainUI>();
        if (UI == null)
        {
            Log.Error("menuui/MenuUI has no main UI");
            yield break;
        }

        // The scene change has named the first menu and the one inside it. Without a first menu it is the lobby.
        deep = deep == 0 ? (int)Tov_MenuType.Lobby : deep;
        UI.startType = (Tov_MenuType)deep;
        UI.startDeep = (Tov_MenuType)deep2;
        GetGameInfo();
    }

    /// <summary>Loads the whole player from the server.</summary>
    private void GetGameInfo() => UI!.Ask(
        new Tov_UserGame { data = new() { nickname = Player.nickName } },
        show: _ => EndGameInfo(success: true),
        failed: _ => EndGameInfo(success: false),
        busy: false);

    /// <summary>Goes on to the first menu, whether or not the player's state could be loaded.</summary>
    private void EndGameInfo(bool success)
    {
        if (!bSceneActive)
        {
            return;
        }

        if (success)
        {
            UI!.SetUserInfo();
            UI.SetInventory();
            StartTicketClock();
        }
        else if (Player.heroInven.Count == 0)
        {
            // Nothing has been loaded since the program started. The screens still need squads, if only empty ones.
            Player.InitSquads();
        }

        Manager.StartRoutine(OpenMainUI());
    }

    /// <summary>Reads the figures of the first squad, which strolls through the town, and then opens the first menu.</summary>
    private IEnumerator<Wait> OpenMainUI()
    {
        Tov_HeroSlotInfo[] squad = Player.scenarioHeroSlot.slotGroup.FirstOrDefault() ?? [];
        IEnumerable<string> heroes = squad.Where(static slot => slot.heroId > 0).Select(static slot => $"{slot.heroId}");
        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        yield return Wait.For(loader.StartRoutine(Prepare<Node>("hero", heroes)));
        if (!bSceneActive || !UI.Exists())
        {
            yield break;
        }

        Manager.EndLoadingUI();
        UI.Init();
        yield return Wait.Until(() => !UI.Exists() || !UI.IsLoading);
        if (!bSceneActive || !UI.Exists())
        {
            yield break;
        }

        Player.missionManager.RequestMissionList();

        // Whatever the player asks for at once goes first.
        yield return Wait.Seconds(RedMarksDelay);
        yield return Wait.Until(static () => Tov_Network.Instance.IsIdle);
        if (bSceneActive && UI.Exists())
        {
            UI.CheckWaiting();
        }
    }

    /// <summary>Reads what will be wanted at once, one thing a frame, so that the loading screen keeps moving.</summary>
    private static IEnumerator<Wait> Prepare<T>(string bundle, IEnumerable<string> assets)
        where T : class
    {
        foreach (string asset in assets)
        {
            Tov_AssetLoader loader = Tov_AssetLoader.Instance;
            yield return Wait.For(loader.StartRoutine(loader.GetAssetFromFileAsync<T>(bundle, asset)));
            yield return Wait.Frame;
        }
    }
}
