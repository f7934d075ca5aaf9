using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The main scene, offline, with a player who has come some way.</summary>
internal abstract class LobbyPage : GalleryPage
{
    public sealed override void Show(Stage stage)
    {
        stage.Device.Network = static () => Reach.Local;
        stage.Clock.Calendar = () => new DateTime(2026, 5, 4, Hour, 20, 0);
        SetPlayer();
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        Tov_MainUI main = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        main.startType = Tov_MenuType.Lobby;
        main.After(0, () =>
        {
            main.SetUserInfo();
            main.Init();
            Tov_UserInfo.Instance.missionManager.SetGuideMission(Mission);
            ((Tov_LobbyUI)main.curMenu!).guideMissionPanel.SetMissionInfo();
            Open(main);
        });
    }

    protected virtual int Hour => 11;

    protected virtual int Mission => 3;

    protected abstract void Open(Tov_MainUI main);

    private static void SetPlayer()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.Init();
        Stage.Current.Preferences.Set(PreferenceKey.LevelGained, 0);
        player.InitSquads();
        player.nickName = Tov_Language.STR_Data("hero_2017");
        (player.level, player.exp, player.gold, player.cash, player.ticket, player.maxTicket) = (16, 4300, 15584, 945, 31, 47);
        int[] squad = [2017, 1001, 3001, 2005, 4002];
        for (int slot = 0; slot < squad.Length; slot++)
        {
            player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = slot + 1, heroId = squad[slot], isNew = slot == 2 }, countup: false);
            player.SetScenarioHero(0, slot, slot + 1);
        }
    }
}

internal class TownPage : LobbyPage
{
    public override string Name => "lobby-day";

    /// <summary>The airship comes in first.</summary>
    public override float Settles => 8.2f;

    protected override void Open(Tov_MainUI main)
    {
        main.redMark_maile.SetActive(true);
        Tov_UserInfo.Instance.eventMission.eventEnable = Tov_UserInfo.Instance.newbieMission.eventEnable = true;
        ((Tov_LobbyUI)main.curMenu!).ShowEventButtons();
        HeroGreeting greeting = main.Stage.Find<HeroGreeting>()!;
        main.After(7.2f, () => greeting.line.Say(greeting.town.soldierList[0], Tov_Language.STR_Data("line_proud_lobby_1")));
        ((Tov_LobbyUI)main.curMenu!).ReciveChatMessage("달래꽃", Tov_Language.STR("value_chat_get_hero", "달래꽃", Tov_Language.STR_Data("hero_1001")));
    }
}

internal sealed class TownAtNightPage : TownPage
{
    public override string Name => "lobby-night";

    public override string[] Languages => ["en"];

    protected override int Hour => 22;

    protected override int Mission => 13;

    protected override void Open(Tov_MainUI main)
    {
        base.Open(main);
        ((Tov_LobbyUI)main.curMenu!).ReciveNoticeMessage(Tov_Language.STR("ToastMessage_81"));
        ((Tov_LobbyUI)main.curMenu!).PassBanner();
    }
}

/// <summary>The whole width of the landscape, seen from one of its corners.</summary>
internal abstract class TownCornerPage(string name, float x, float y) : LobbyPage
{
    public override string Name => name;

    public override float Settles => 3;

    public override string[] Languages => ["en"];

    protected override void Open(Tov_MainUI main) => Stage.Current.Find<Tov_LobbyGround>()!.Node.Position = new(x, y);
}

internal sealed class TownLeftPage() : TownCornerPage("lobby-left", 6, 2.6f);

internal sealed class TownRightPage() : TownCornerPage("lobby-right", -6, -1.6f);

/// <summary>A request is on its way.</summary>
internal sealed class BusyGalleryPage : LobbyPage
{
    public override string Name => "lobby-busy";

    protected override void Open(Tov_MainUI main) => main.ShowIndicator();
}

/// <summary>Between two menus.</summary>
internal sealed class CurtainGalleryPage : LobbyPage
{
    public override string Name => "lobby-curtain";

    public override float Settles => 0.45f;

    protected override void Open(Tov_MainUI main) => main.ChangeMenu(Tov_MenuType.World, 0);
}

internal sealed class LobbyPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages => [new GamePage("lobby-grown") { Days = 30 }];
}
