using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

/// <summary>
/// The server ends at the worst moments and comes back. Each time the player reads what has happened and gets on. New players join on a Korean device, so
/// the texts are in Korean.
/// </summary>
public sealed class LostServerTests
{
    private const string PressAnywhere = "아무 곳이나", NoConnection = "연결하지 못했어요", WaitingForConnection = "연결을 기다려요";

    private static readonly string ServerOutOfReach = $"Error {Tov_NetErrorCode.CONNECTION_ERROR}";

    private const string BackToTheTitle = $"""
        wait Popup_Message
        gone loading
        expect Popup_Message {NoConnection}
        tap Popup_Message/ok
        wait "{PressAnywhere}" 20
        """;

    private const string ToTheLobby = $"""
        tap "{PressAnywhere}"
        wait loading
        gone loading
        wait guideMission
        """;

    private const string ToTheMap = """
        tap guideMission/go
        wait stage0
        """;

    [Fact]
    public async Task A_server_that_is_lost_while_the_lobby_loads_leads_back_to_the_title()
    {
        // Whether a request was on its way just then is left to chance.
        Errors.Allow(ServerOutOfReach);
        await using GameRun game = GameRun.Join();
        game.Restart();
        game.Play($"""
            wait "{PressAnywhere}" 20
            tap "{PressAnywhere}"
            wait loading
            """);
        game.EndServer();
        game.Play("wait Popup_Message");
        game.StartServer();
        game.Play(BackToTheTitle);
        game.Play(ToTheLobby);
    }

    [Fact]
    public async Task A_map_that_gets_no_answer_is_asked_for_once_more()
    {
        Errors.Expect(ServerOutOfReach);
        await using GameRun game = GameRun.Join();

        // By then the lobby has asked for everything that it needs itself.
        game.Play("sleep 5");
        game.EndServer();
        game.Play("""
            tap guideMission/go
            wait retry
            """);
        game.StartServer();
        game.Play("""
            tap retry
            expect stars 0/6
            """);
    }

    [Fact]
    public async Task A_battle_that_can_not_begin_without_a_server_costs_no_ticket()
    {
        Errors.Expect(ServerOutOfReach);
        await using GameRun game = GameRun.Join();
        game.Play($"""
            {ToTheMap}
            tap stage0
            wait Popup_ScenarioSlot
            """);
        game.EndServer();
        game.Play("""
            tap start
            wait Popup_Message
            """);
        game.StartServer();
        game.Play(BackToTheTitle);
        game.Play(ToTheLobby);
        game.Play(ToTheMap);
        Assert.Equal(Tov_UserInfo.Instance.maxTicket, Tov_UserInfo.Instance.ticket);
    }

    [Fact]
    public async Task A_battle_that_ends_without_a_server_is_paid_when_it_is_back()
    {
        Errors.Expect(ServerOutOfReach);
        await using GameRun game = GameRun.Join();
        game.Play(ToTheMap);
        TapTwice(game, "stage0");
        game.Play("""
            wait start
            sleep 1
            """);
        TapTwice(game, "start");
        game.Play("wait pause");
        const int TicketsForFirstStage = 3;
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Assert.Equal(player.maxTicket - TicketsForFirstStage, player.ticket);

        // The battle is fought to its end without the server. Its result shows as soon as the report has arrived.
        int gold = player.gold;
        game.EndServer();
        game.Play($"wait \"{WaitingForConnection}\" 150\nsleep 4");

        // The report goes out again only now and then, so the messages that it failed don't pile up.
        Assert.True(Tov_MessageManager.Instance.toastList.Count <= 1);
        game.StartServer();
        game.Play("wait next 60");

        // The way back to the lobby is cut as well.
        game.EndServer();
        TapTwice(game, "next");
        game.Play("wait Popup_Message 30");
        game.StartServer();
        game.Play(BackToTheTitle);
        game.Play(ToTheLobby);
        game.Play(ToTheMap);
        game.Play("wait stage1");
        Assert.InRange(player.gold, gold + 1, int.MaxValue);
        Assert.Equal(1, player.scenarioManager.CurOpenStage);
    }

    /// <summary>Taps a button as an impatient player does. The second tap must change nothing.</summary>
    private static void TapTwice(GameRun game, string target)
    {
        Vector2 point = NodeFinder.PointOf(NodeFinder.Find(game.Stage, target)!);
        for (int i = 0; i < 2; i++)
        {
            game.Stage.Input.PointerDown(point);
            game.Stage.RunFrame();
            game.Stage.Input.PointerUp(point);
            game.Stage.RunFrame();
        }
    }
}
