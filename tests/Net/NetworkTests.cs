using System.Diagnostics;
using System.Text.Json;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Net;

public sealed class NetworkTests
{
    private const string Done = """{"result": 1, "ivt": 7, "data": {}}""";

    /// <summary>What the listeners were told, with the request's name.</summary>
    private readonly List<string> told = [];

    [Fact]
    public void Requests_go_out_one_by_one_with_a_pause_of_game_time()
    {
        using var server = new AnsweringServer((_, _) => (200, Done));
        Send(new Tov_NetNotice(), success =>
        {
            told.Add($"notice {success}");
            Send(new Tov_NetUserTrophy());
        });
        Send(new Tov_NetGetChatServer());

        Assert.True(server.Stage.RunUntil(() => told.Count == 1));
        float first = server.Stage.Clock.Time;
        Assert.Equal(["user/notice"], server.Paths);

        server.Stage.Clock.Scale = 0;
        Assert.False(server.Stage.RunUntil(() => server.Received.Count > 1, frames: 60));
        server.Stage.Clock.Scale = 1;

        Assert.True(server.Stage.RunUntil(() => told.Count == 3));
        Assert.Equal(["user/notice", "chat_server_info", "user/trophy"], server.Paths);
        Assert.Equal(["notice True", "Tov_NetGetChatServer 1", "Tov_NetUserTrophy 1"], told);

        // Two pauses of 0.2 seconds, and a few frames.
        Assert.InRange(server.Stage.Clock.Time - first, 0.4f, 0.6f);
        Assert.Equal(Tov_Network.NetState.Idle, server.Network.state);
    }

    [Theory]
    [InlineData(502, "<html>Bad gateway</html>")]
    [InlineData(200, "")]
    [InlineData(200, """{"result": 1, "data": null}""")]
    [InlineData(200, """{"result": 1, "data": {"port": "none"}}""")]
    public void An_answer_that_cannot_be_read_is_a_failed_exchange_and_is_reported_once(int status, string text)
    {
        Errors.Expect("Tov_NetGetChatServer Error -5000");

        // The report gets the same answer, and its own failure is not reported again.
        using var server = new AnsweringServer((_, _) => (status, text));
        Send(new Tov_NetGetChatServer());

        Assert.True(server.Stage.RunUntil(() => server.Received.Count == 2));
        Assert.False(server.Stage.RunUntil(() => server.Received.Count > 2, frames: 60));
        Assert.Equal(["Tov_NetGetChatServer -5000"], told);
        Assert.Equal($"result:0\n{text}", Description(server.Received.Last().Body));
    }

    [Fact]
    public void A_refusal_by_the_server_keeps_its_code_and_is_only_logged()
    {
        Errors.Expect("Tov_NetPvpSlotSetting Error -4");
        using var server = new AnsweringServer((_, _) => (200, """{"result": -4, "data": null}"""));
        var log = new List<string>();
        server.Stage.Logged += (_, message, _) => log.Add(message);

        // The squad's request is logged under the name of its base class. That of the portrait leaves a refusal to its screen.
        Send(new Tov_NetPvp2SlotSetting());
        Send(new Tov_NetProfileSetting());

        Assert.True(server.Stage.RunUntil(() => told.Count == 2));
        Assert.Equal(["Tov_NetPvp2SlotSetting -4", "Tov_NetProfileSetting -4"], told);
        Assert.Equal(["Tov_NetPvpSlotSetting Error -4"], log);
        Assert.False(server.Stage.RunUntil(() => server.Received.Count > 2, frames: 60));
    }

    [Fact]
    public void Silence_ends_after_the_time_out_and_a_broken_listener_stops_nobody()
    {
        Errors.Expect("The answer of user/auth could not be handled");
        using var server = new AnsweringServer((path, _) => (200, path == "user/auth" ? null : Done), timeOut: 0.3f);
        Send(new Tov_NetSectionCheck(), _ =>
        {
            // The requests that are answered get all the time that a busy machine needs.
            server.Network.timeOut = OutsideWork.Patience;
            throw new InvalidOperationException("listener");
        });
        Send(new Tov_NetNotice());

        IEnumerable<(string Path, string Body)> answered = server.Received.Where(static request => request.Path != "user/auth");
        Assert.True(server.Stage.RunUntil(() => answered.Count() == 3));
        Assert.Equal(["user/notice", "user/error", "user/error"], answered.Select(static request => request.Path));
        Assert.Equal("Tov_NetSectionCheck Error -5000", Description(answered.Last().Body));
        Assert.Equal(["Tov_NetNotice 1"], told);
    }

    [Fact]
    public void A_slow_machine_gets_its_answer_and_a_server_that_has_ended_is_missed_at_once()
    {
        Errors.Expect("Tov_NetNotice Error -5000");
        using var server = new AnsweringServer(Answer, timeOut: 0.1f, shortestTimeOut: OutsideWork.Patience);
        Send(new Tov_NetNotice());
        Assert.True(server.Stage.RunUntil(() => told.Count == 1));

        server.End();
        long began = Stopwatch.GetTimestamp();
        Send(new Tov_NetNotice());
        Assert.True(server.Stage.RunUntil(() => told.Count == 2));
        Assert.Equal(["Tov_NetNotice 1", "Tov_NetNotice -5000"], told);
        Assert.InRange(Stopwatch.GetElapsedTime(began).TotalSeconds, 0, OutsideWork.Patience / 2);

        static (int, string?) Answer(string path, string body)
        {
            Thread.Sleep(500);
            return (200, Done);
        }
    }

    [Fact]
    public void Bodies_travel_in_their_envelope_and_secrets_stay_out_of_reports()
    {
        const string Broken = """{"result": 1, "data": {"user_key": "?", "unique_key": "k-1"}}""";
        using var server = new AnsweringServer((path, _) => (200, path == "user/check" ? Broken : Done));
        var check = new Tov_NetUserCheck(setinfo: true);
        check.data.zp_key = "한";
        Send(check);
        var version = new Tov_NetVersionCheck { data = { client_version = 100 } };
        Send(version);
        Send(new Tov_NetHeroLock { data = null });

        Assert.True(server.Stage.RunUntil(() => server.Received.Count == 4));
        string[] bodies = [.. server.Received.Select(static request => request.Body)];
        const string Check = """
            {
              "user_key": 0,
              "ivt": null,
              "data": {
                "zp_key": "한",
                "sns_type": 0,
                "os": 0,
                "nation": 0
              }
            }
            """;
        Assert.Equal(Check.ReplaceLineEndings("\n"), bodies[0]);
        Assert.Equal("{\n  \"server_type\": 0,\n  \"client_version\": 100\n}", bodies[1]);
        Assert.Equal("{\n  \"user_key\": 5,\n  \"ivt\": null,\n  \"data\": null\n}", bodies[2]);
        Assert.DoesNotContain("k-1", bodies[3], StringComparison.Ordinal);
    }

    [Fact]
    public void Offline_everything_succeeds_at_once_with_an_empty_answer()
    {
        using var stage = new Stage();
        var request = new Tov_NetMissionList();
        Send(request);

        Assert.Equal(["Tov_NetMissionList 0"], told);
        Assert.Empty(request.resultInfo.UserMissionByDaily);
        Assert.Equal("", request.resultInfo.UserMissionEndtimeByDaily);
    }

    private static string? Description(string body) =>
        JsonDocument.Parse(body).RootElement.GetProperty("data").GetProperty("description").GetString();

    private void Send(Tov_NetProtocol request, NetResultEvent? listener = null)
    {
        request.ResultEvent(listener ?? (_ => told.Add($"{request.GetType().Name} {request.ResultCode}")));
        request.Request(userKey: 5);
    }
}
