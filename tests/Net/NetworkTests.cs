/*
 * Checks how the network queue sends requests, waits for answers, and logs and reports failures.
 * Send registers a listener and queues the request, and an AnsweringServer decides by page and
 * body what comes back. Nothing moves until RunUntil runs the stage's frames, so each test sends
 * first and then waits for a count in told or in Received. Where something must not happen, the
 * test runs 60 more frames and expects RunUntil to give up. The errors that a test provokes are
 * announced to Errors first.
 */
using System.Diagnostics;
using System.Text.Json;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Net;

public sealed class NetworkTests
{
    /// <summary>
    /// The smallest answer that counts as a success. Its code is 1, while an answer given offline
    /// has 0.
    /// </summary>
    private const string Done = """{"result": 1, "ivt": 7, "data": {}}""";

    /// <summary>What the listeners were told: the request's name, and its result code.</summary>
    private readonly List<string> told = [];

    /// <summary>
    /// The trophy is asked for only within the notice's listener, when the chat server already
    /// stands in the queue. It therefore goes out last, although it was sent in reply to the first
    /// answer.
    /// </summary>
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
        // Taken from the game's clock, so the 60 frames at scale 0 below don't count towards the
        // pauses that are measured at the end.
        float first = server.Stage.Clock.Time;
        Assert.Equal(["user/notice"], server.Paths);

        // While the game stands still, the pause doesn't end.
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

    /// <summary>
    /// Each case breaks the exchange at another point: the status, the missing text, the missing
    /// record, and a value of the wrong type. All must end in the same code.
    /// </summary>
    [Theory]
    [InlineData(502, "<html>Bad gateway</html>", Label = "from somebody else")]
    [InlineData(200, "", Label = "empty")]
    [InlineData(200, """{"result": 1, "data": null}""", Label = "without its record")]
    [InlineData(200, """{"result": 1, "data": {"port": "none"}}""", Label = "with a word for a number")]
    public void An_answer_that_cannot_be_read_is_a_failed_exchange_and_is_reported_once(int status, string text)
    {
        Errors.Expect($"Tov_NetGetChatServer Error {Tov_NetErrorCode.CONNECTION_ERROR}");

        // The report gets the same answer, and its own failure is not reported again.
        using var server = new AnsweringServer((_, _) => (status, text));
        Send(new Tov_NetGetChatServer());

        Assert.True(server.Stage.RunUntil(() => server.Received.Count == 2));
        Assert.False(server.Stage.RunUntil(() => server.Received.Count > 2, frames: 60));
        Assert.Equal([$"Tov_NetGetChatServer {Tov_NetErrorCode.CONNECTION_ERROR}"], told);
        // The report gives result 0 in all four cases, even where the text itself says 1, and then
        // quotes the text unchanged.
        Assert.Equal($"result:0\n{text}", Description(server.Received.Last().Body));
    }

    [Fact]
    public void A_refusal_by_the_server_keeps_its_code_and_is_only_logged()
    {
        // Any code below 0 will do.
        Errors.Expect("Tov_NetPvpSlotSetting Error -4");
        using var server = new AnsweringServer((_, _) => (200, """{"result": -4, "data": null}"""));
        var log = new List<string>();
        // Collects every message of whatever kind, so that the comparison below also proves that
        // the portrait's refusal was not logged.
        server.Stage.Logged += (_, message, _) => log.Add(message);

        // The squad's request is logged under the name of its base class. That of the portrait leaves a refusal to its screen.
        Send(new Tov_NetPvp2SlotSetting());
        Send(new Tov_NetProfileSetting());

        Assert.True(server.Stage.RunUntil(() => told.Count == 2));
        Assert.Equal(["Tov_NetPvp2SlotSetting -4", "Tov_NetProfileSetting -4"], told);
        Assert.Equal(["Tov_NetPvpSlotSetting Error -4"], log);

        // Nothing is reported to the server, which knows it.
        Assert.False(server.Stage.RunUntil(() => server.Received.Count > 2, frames: 60));
    }

    [Fact]
    public void Silence_ends_after_the_time_out_and_is_reported()
    {
        // A null text leaves the request unanswered. Only user/auth is treated so, because the
        // reports that follow must arrive.
        using var server = new AnsweringServer((path, _) => (200, path == "user/auth" ? null : Done), timeOut: 0.3f);
        Send(new Tov_NetSectionCheck(), success =>
        {
            told.Add($"auth {success}");

            // The reports, which are answered, get all the time that a busy machine needs.
            server.Network.timeOut = OutsideWork.Patience;
        });

        // The network reports what went wrong, and this request reports that it was the one.
        Assert.True(server.Stage.RunUntil(() => server.Received.Count == 3));
        Assert.Equal(["user/auth", "user/error", "user/error"], server.Paths);
        Assert.Equal($"Tov_NetSectionCheck Error {Tov_NetErrorCode.CONNECTION_ERROR}", Description(server.Received.Last().Body));
        Assert.Equal(["auth False"], told);
    }

    /// <summary>
    /// The first listener throws and writes nothing into told, so the single entry can only come
    /// from the second request. It shows that the exception didn't stop the queue.
    /// </summary>
    [Fact]
    public void A_listener_that_fails_is_logged_and_the_next_request_goes_out()
    {
        Errors.Expect("The answer of user/auth could not be handled");
        using var server = new AnsweringServer(static (_, _) => (200, Done));
        Send(new Tov_NetSectionCheck(), static _ => throw new InvalidOperationException("listener"));
        Send(new Tov_NetNotice());
        Assert.True(server.Stage.RunUntil(() => told.Count == 1));
        Assert.Equal(["Tov_NetNotice 1"], told);
    }

    [Fact]
    public void Only_the_first_answer_may_be_slow()
    {
        Errors.Expect($"Tov_NetNotice Error {Tov_NetErrorCode.CONNECTION_ERROR}");
        // Every answer takes half a second, which is five times the usual limit of 0.1 seconds.
        // The first is received only because firstTimeOut grants it more.
        using var server = new AnsweringServer(AnswerSlowly, timeOut: 0.1f, firstTimeOut: OutsideWork.Patience);
        Send(new Tov_NetNotice());
        Assert.True(server.Stage.RunUntil(() => told.Count == 1));
        // Sent only after the first answer has come, so that the short limit applies to it.
        Send(new Tov_NetNotice());
        Assert.True(server.Stage.RunUntil(() => told.Count == 2));
        Assert.Equal(["Tov_NetNotice 1", $"Tov_NetNotice {Tov_NetErrorCode.CONNECTION_ERROR}"], told);

        static (int, string?) AnswerSlowly(string path, string body)
        {
            Thread.Sleep(millisecondsTimeout: 500);
            return (200, Done);
        }
    }

    [Fact]
    public void A_server_that_has_ended_is_missed_at_once()
    {
        Errors.Expect($"Tov_NetNotice Error {Tov_NetErrorCode.CONNECTION_ERROR}");
        using var server = new AnsweringServer(static (_, _) => (200, Done));
        server.End();
        long began = Stopwatch.GetTimestamp();
        Send(new Tov_NetNotice());
        Assert.True(server.Stage.RunUntil(() => told.Count == 1));
        // Measured in real time, because game time says nothing about how long the player waits.
        // Staying below half of the patience shows that the failure didn't come from waiting it
        // out.
        Assert.InRange(Stopwatch.GetElapsedTime(began).TotalSeconds, 0, OutsideWork.Patience / 2);
    }

    [Fact]
    public void A_report_of_an_unreadable_answer_hides_the_players_key()
    {
        const string Secret = "k-1";
        // The key of the player is a number, so the question mark makes the answer unreadable and
        // brings about the report, while the text still carries the secret.
        const string Broken = $$"""{"result": 1, "data": {"user_key": "?", "unique_key": "{{Secret}}"} }""";
        using var server = new AnsweringServer(static (path, _) => (200, path == "user/check" ? Broken : Done));
        Send(new Tov_NetUserCheck(setinfo: true));
        Assert.True(server.Stage.RunUntil(() => server.Paths.Contains("user/error")));
        string report = server.Received.Last().Body;
        // The field's name must still be there. Otherwise a report that quotes nothing at all
        // would pass the next check too.
        Assert.Contains("unique_key", report, StringComparison.Ordinal);
        Assert.DoesNotContain(Secret, report, StringComparison.Ordinal);
    }

    /// <summary>
    /// The envelope holds the user's key, ivt and the data. The user check writes 0 as the key
    /// although Send passes 5, the hero lock writes the 5, and the version goes out bare. The
    /// Korean letter must travel as it is, without an escape, and missing data as an explicit null.
    /// </summary>
    [Fact]
    public void All_bodies_but_the_version_travel_in_an_envelope()
    {
        using var server = new AnsweringServer(static (_, _) => (200, Done));
        Send(new Tov_NetUserCheck(setinfo: true) { data = { zp_key = "한" } });
        Send(new Tov_NetVersionCheck { data = { client_version = 100 } });
        Send(new Tov_NetHeroLock { data = null });

        Assert.True(server.Stage.RunUntil(() => server.Received.Count == 3));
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

        const string Version = """
            {
              "server_type": 0,
              "client_version": 100
            }
            """;
        const string Lock = """
            {
              "user_key": 5,
              "ivt": null,
              "data": null
            }
            """;
        // A raw string takes over the line ends of its source file. They are made equal here, so
        // that the test doesn't depend on how the file was checked out.
        string[] expected = [.. new[] { Check, Version, Lock }.Select(static body => body.ReplaceLineEndings("\n"))];
        Assert.Equal(expected, server.Received.Select(static request => request.Body));
    }

    /// <summary>
    /// There is no server, and no frame is run: the listener has been called by the time Request
    /// returns. Lists and texts come back empty and not null, so screens can read them without a
    /// check.
    /// </summary>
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

    /// <summary>What a report of an error says.</summary>
    private static string? Description(string body) =>
        JsonDocument.Parse(body).RootElement.GetProperty("data").GetProperty("description").GetString();

    /// <summary>
    /// The listener has to be set before Request, because an offline answer arrives within that
    /// call. Without a listener of its own, a request notes its class name and code in told; with
    /// one, it notes only what that listener writes.
    /// </summary>
    private void Send(Tov_NetProtocol request, NetResultEvent? listener = null)
    {
        request.ResultEvent(listener ?? (_ => told.Add($"{request.GetType().Name} {request.ResultCode}")));
        request.Request(userKey: 5);
    }
}
