using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The town and what lies over it. All pages but "lobby-grown" show sample data, without a server.</summary>
internal sealed class LobbyPages : PageFamily
{
    /// <summary>The seconds until the airship has landed in the town.</summary>
    private const float Landed = 8.2f;

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("lobby-grown") { Days = 30 },
        new SamplePage("lobby-day", Lobby(ShowTown)) { Seconds = Landed },
        new SamplePage("lobby-night", Lobby(ShowTownAtNight, hour: 22, guideMission: 13)) { Seconds = Landed, Languages = ["en"] },
        Corner("lobby-left", Tov_LobbyGround.MostPlace),
        Corner("lobby-right", Tov_LobbyGround.LeastPlace),
        new SamplePage("lobby-busy", Lobby(static main => main.ShowIndicator())),

        // The picture shows the curtain that closes between two menus.
        new SamplePage("lobby-curtain", Lobby(static main => main.ChangeMenu(Tov_MenuType.World))) { Seconds = 0.45f },
    ];

    /// <summary>Shows the main scene to a player who has come some way.</summary>
    /// <param name="open">Goes on from the lobby.</param>
    /// <param name="hour">The hour of the day, which decides about the town's light.</param>
    /// <param name="guideMission">The number of the present guide mission.</param>
    public static Action<Stage> Lobby(Action<Tov_MainUI> open, int hour = 11, int guideMission = 3) => stage =>
    {
        stage.Clock.Calendar = () => new DateTime(2026, 5, 4, hour, 20, 0);
        SetPlayer();
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        Tov_MainUI main = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        main.startType = Tov_MenuType.Lobby;

        // By the next frame all objects of the scene have started.
        main.After(0, () =>
        {
            main.SetUserInfo();
            main.Init();
            Tov_UserInfo.Instance.missionManager.SetGuideMission(guideMission);
            ((Tov_LobbyUI)main.curMenu!).guideMissionPanel.SetMissionInfo();
            open(main);
        });
    };

    /// <summary>Fills the player's state with a squad of five heroes, and with some money and tickets.</summary>
    private static void SetPlayer()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.Init();
        player.InitSquads();
        player.nickName = Tov_Language.STR_Data("hero_2017");
        (player.level, player.exp) = (16, 4300);
        (player.gold, player.cash) = (15584, 945);
        (player.ticket, player.maxTicket) = (31, 47);
        int[] squad = [2017, 1001, 3001, 2005, 4002];
        for (int slot = 0; slot < squad.Length; slot++)
        {
            int key = slot + 1;
            player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = key, heroId = squad[slot], isNew = slot == 2 }, countup: false);
            player.SetScenarioHero(group: 0, slot, key);
        }
    }

    private static void ShowTown(Tov_MainUI main)
    {
        var lobby = (Tov_LobbyUI)main.curMenu!;
        main.redMark_maile.SetActive(true);
        Tov_UserInfo.Instance.eventMission.eventEnable = true;
        Tov_UserInfo.Instance.newbieMission.SetNewbieMissionManager(count: 0, end: Wire.WriteTime(Stage.Current.Clock.Now));
        lobby.ShowEventButtons();
        HeroGreeting greeting = main.Stage.Find<HeroGreeting>()!;

        const float BeforePicture = 1;
        string line = Tov_Language.STR_Data("line_proud_lobby_1");
        main.After(Landed - BeforePicture, () => greeting.line.Say(greeting.town.soldierList[0], line));
        lobby.ReciveChatMessage("달래꽃", $"{Tov_Language.STR("chat_town_20")} {Tov_Language.STR("chat_town_21")}");
    }

    private static void ShowTownAtNight(Tov_MainUI main)
    {
        ShowTown(main);
        var lobby = (Tov_LobbyUI)main.curMenu!;
        lobby.ReciveNoticeMessage(Tov_Language.STR(MessageKey.SeasonIsBeingSetUp));

        // The banner that advertises the attendance pass.
        lobby.PassBanner();
    }

    /// <summary>The town as it looks when the player has dragged it as far as it goes.</summary>
    /// <param name="name">File name of its pictures.</param>
    /// <param name="place">One of the ends of the town's way.</param>
    private static SamplePage Corner(string name, Vector2 place) =>
        new(name, Lobby(_ => Stage.Current.Find<Tov_LobbyGround>()!.Node.Position = place)) { Seconds = 3, Languages = ["en"] };
}
