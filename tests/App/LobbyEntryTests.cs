using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class LobbyEntryTests
{
    [Fact]
    public async Task The_back_key_does_no_harm_while_the_lobby_is_loading()
    {
        await using GameRun game = GameRun.Grown();
        game.Restart();
        Assert.True(game.Stage.RunUntil(() => game.Stage.Find<Tov_MainUI>() != null));

        // The key is pressed in every frame until the lobby's menu is open.
        Assert.True(game.Stage.RunUntil(() =>
        {
            game.Stage.Input.PressBack();
            return Tov_MainUI.Instance.curMenu != null;
        }));
        game.Stage.RunSeconds(1);
        Assert.False(Tov_MessageManager.Instance.IsPopupOpen);
    }

    [Fact]
    public async Task The_tickets_that_came_back_while_the_computer_slept_show_at_once()
    {
        // Twenty tickets are missing, and half an hour brings ten of them back.
        await using GameRun game = GameRun.Grown(7, static call => call.Get<Tickets>().Take(20, call));
        game.Play("""
            sleep 2
            clock +30m
            sleep 2
            """);
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Assert.Equal($"{player.maxTicket - 10}/{player.maxTicket}", Tov_MainUI.Instance.ticket.amount.Value);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task After_a_gift_of_tickets_the_clock_begins_anew_when_some_are_spent()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.Get<Tickets>().Take(1, call));

        // More than half of the three minutes until the next ticket pass.
        game.Play("sleep 100");

        // All tickets are there for half an hour, and then an expedition takes some.
        Change(+5);
        game.Play("""
            sleep 2
            clock +30m
            sleep 2
            """);
        Change(-20);
        game.Play("sleep 2");
        TimeSpan sinceLast = Tov_GameManager.Instance.serverTime - Tov_UserInfo.Instance.lastTicketTime;
        Assert.InRange(sinceLast.TotalSeconds, 0, 5);

        // The client gets the new number, and no time, like from the answers that bring and take tickets.
        void Change(int tickets)
        {
            game.Change(call =>
            {
                call.Get<Tickets>().Refresh(call);
                call.Get<Tickets>().count += tickets;
            });
            Tov_UserInfo.Instance.ticket += tickets;
        }
    }

    [Fact]
    public async Task The_clock_for_tickets_runs_in_the_lobby_and_stands_still_in_a_battle()
    {
        // It runs only while a ticket is missing.
        await using GameRun game = GameRun.Grown(7, static call => call.Get<Tickets>().Take(20, call));
        Tov_GameManager manager = Tov_GameManager.Instance;
        DateTime before = manager.serverTime;
        game.Stage.RunSeconds(3);
        Assert.InRange((manager.serverTime - before).TotalSeconds, 1, 60);
        Assert.NotEqual("", Tov_MainUI.Instance.ticket.ticketTime!.Value);

        // The airship lets the game's time run faster while it gains levels, but no ticket comes sooner.
        game.Stage.Clock.Scale = 20;
        game.Stage.RunSeconds(5);
        game.Stage.Clock.Scale = 1;
        Assert.InRange((manager.serverTime - game.Now).TotalSeconds, -2, 2);

        manager.EnterDungeon();
        game.Stage.RunSeconds(1);
        before = manager.serverTime;
        game.Stage.RunSeconds(3);
        Assert.Equal(before, manager.serverTime);
    }

    [Fact]
    public async Task A_new_player_comes_into_the_lobby_with_what_the_server_gave()
    {
        string content = Playing.Content;
        await using LocalServer server = await LocalServer.Start(new ServerSetup { ContentFolder = content, Seed = 1 });
        using var stage = new Stage(new StageSetup { Seed = 1, ContentFolder = content, IsScripted = true });
        stage.Device.Language = "en";
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "Boot");

        // Otherwise the game would go to the title by itself.
        Tov_GameManager.Instance.scenManager = false;
        Tov_Network.Instance.serverURL = server.BaseAddress;
        Tov_UserInfo player = Tov_UserInfo.Instance;

        // Somebody else has played in this run, whose expedition is back.
        player.exploreManager.Take(new UserExploreInfo { chapter_no = 1, reward_date = "", reward_status = Tov_ExploreInfo.Back });
        var join = new Tov_UserConnect { data = { zp_key = "7", nickname = "Cinder", sns_type = (int)Tov_SNS.GUEST } };
        join.Request(0);
        Assert.True(stage.RunUntil(() => join.ResultCode != 0));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, join.ResultCode);

        Tov_GameManager manager = Tov_GameManager.Instance;
        manager.SetMainSceneInit();
        Assert.True(manager.loadingUI!.Node.IsActive);
        Assert.True(stage.RunUntil(() => Tov_MainUI.InstanceOrNone is { curMenuType: Tov_MenuType.Lobby }));

        Tov_MainUI ui = Tov_MainUI.Instance;
        Assert.False(manager.loadingUI.Node.IsActive);
        Assert.Equal("Cinder Lv.1", NodeFinder.TextOf(ui.nickName.Node));
        Assert.Equal($"{player.ticket}/{player.maxTicket}", ui.ticket.amount.Value);
        Assert.InRange(player.gold, 1, int.MaxValue);
        Assert.NotEqual(0, player.heroInven.Count);
        stage.RunSeconds(1);
        Assert.False(ui.redMark_world.ActiveSelf);
    }

    [Fact]
    public async Task Each_account_of_a_run_hears_its_own_news()
    {
        await using var game = new GameRun { ShowsDayPopups = true };
        game.StartServer();
        game.AddAccount("Cinder", member: "5");
        game.AddAccount("Sorrel", member: "6");
        game.Restart("en");
        Preferences stored = game.Stage.Preferences;
        game.Play("wait agree\ntap agree");
        SignIn("Cinder");

        // The day's first popup, and what the last battle has left for the world's map, the campaign's and the arena's.
        game.Play("wait Evt_Offer_Popup");
        string[] news = [PreferenceKey.LevelGained, PreferenceKey.ChapterCleared, PreferenceKey.TierResult];
        Array.ForEach(news, key => stored.Set(key, 1));
        stored.Set(PreferenceKey.MusicVolume, 0.5f);

        SignInAgain("Sorrel");
        game.Play("wait Evt_Offer_Popup");
        Assert.All(news, key => Assert.Equal(0, stored.GetInt(key)));
        Assert.Equal(0.5f, stored.GetFloat(PreferenceKey.MusicVolume));

        SignInAgain("Cinder");
        Assert.All(news, key => Assert.Equal(1, stored.GetInt(key)));

        void SignInAgain(string name)
        {
            stored.Set(PreferenceKey.Provider, 0);
            Tov_GameManager.Instance.Logout();
            SignIn(name);
        }

        void SignIn(string name)
        {
            game.Play("wait guest 60\ntap guest\nwait \"play as \"");
            if (NodeFinder.Find(game.Stage, $"\"{name}\"") == null)
            {
                game.Play("tap \"Another one\"");
            }

            game.Play("tap notice/ok\nwait MenuUI 30\ngone loading");
        }
    }
}
