/*
 * Asks the server for a portrait through the lobby's screen, and checks which requests go out,
 * which callbacks run, and when the busy sign and the messages show. Choose sends a request whose
 * callbacks write their names into heard. Settle then runs frames until the network is idle and
 * its queue is empty, after which Sent tells what reached the server. The game hears no answer
 * until frames run, so a check of the waiting state has to stand before Settle.
 */
using System.Text.Json;
using Hollin.TovRPG;
using Stagecraft;
using Tests.Lobby;
using Xunit;

namespace Tests.Net;

public sealed class AskingTests : IDisposable
{
    /// <summary>The request with which these tests ask: the choice of a portrait.</summary>
    private const string Setup = "user/profile/setup";

    private readonly LobbyStage lobby;

    /// <summary>Which of the screen's callbacks have run.</summary>
    private readonly List<string> heard = [];

    /// <summary>What the server answers to a choice. Its own thread reads it.</summary>
    private volatile int result = Tov_NetErrorCode.SUCCESS;

    public AskingTests()
    {
        // The lambda runs for each request, so an answer carries the result code that holds at
        // that moment, and a test may still change it. The blank between the last two braces is
        // needed: in a string with two dollar signs, two closing braces in a row would end a hole.
        lobby = new LobbyStage(answer: (page, _) => page == Setup
            ? $$"""{"result": {{result}}, "data": {"profile_num": 3} }"""
            : """{"result": 1, "data": {"auth_result": true} }""");
        Settle();
    }

    private IEnumerable<string> Sent => lobby.Asked.Where(static request => request.Path == Setup).Select(static request => request.Body);

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void Two_presses_on_the_portraits_ok_send_one_request()
    {
        lobby.UI.OnBtnProfile();
        ((Tov_ProfileUI)lobby.UI.profile!).SelectProfile();
        Settle();
        Button ok = lobby.Stage.Find<Tov_Popup_ProfileSelect>()!.btnOk!;
        ok.Press();
        ok.Press();
        // This has to come before Settle, because the sign that covers the button goes away with
        // the answer.
        Assert.Contains("BusySign", NodeFinder.ObstacleTo(lobby.Stage, ok.Node));
        Settle();
        Assert.Single(Sent);
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void Only_a_repeat_of_the_last_open_request_is_dropped()
    {
        // Of these four choices only the second one repeats the one before it. Once all are answered, the same choice counts again.
        Array.ForEach([1, 1, 2, 1], portrait => Choose(lobby.UI, portrait));
        Settle();
        Choose(lobby.UI, 1);
        Settle();
        // The choices 1, 1, 2, 1 lose their second 1 and arrive as 1, 2, 1. The last 1 equals the
        // one before it, but goes out because nothing is open by then.
        Assert.Equal([1, 2, 1, 1], Sent.Select(Portrait));

        static int Portrait(string body) => JsonDocument.Parse(body).RootElement.GetProperty("data").GetProperty("profile_num").GetInt32();
    }

    [Fact]
    public void The_busy_sign_stays_until_the_last_request_is_answered()
    {
        // The third request doesn't hold the sign.
        List<bool> shown = [];
        lobby.UI.Ask(Request(1), show: _ => shown.Add(BusySign.IsShown));
        lobby.UI.Ask(Request(2), show: _ => shown.Add(BusySign.IsShown));
        lobby.UI.Ask(Request(3), show: _ => shown.Add(BusySign.IsShown), busy: false);

        // Somebody else who hides the sign doesn't end it for these.
        lobby.UI.HideIndicator();
        Settle();
        // At the first answer the second request still holds the sign. At the second answer nobody
        // does, and show already sees false, so a request lets go of the sign before its show
        // runs.
        Assert.Equal([true, false, false], shown);
        Assert.False(lobby.UI.indicator!.IsActive);
    }

    [Fact]
    public void An_answer_after_the_main_ui_is_gone_counts_but_shows_nothing_and_makes_no_new_one()
    {
        Choose(lobby.UI, 1);
        lobby.UI.Node.Destroy();
        Settle();
        // The callback apply runs even without a screen, since it takes in what the server has
        // done, while show is left out.
        Assert.Equal(["apply"], heard);
        Assert.Throws<InvalidOperationException>(static () => Tov_MainUI.Instance);
        Assert.Null(Tov_MainUI.InstanceOrNone);
        Assert.False(BusySign.IsShown);
    }

    /// <summary>
    /// The third value lists the callbacks in the order in which they run, and the fourth counts
    /// the messages. A known code runs its own callback and then failed, but opens no message.
    /// </summary>
    [Theory]
    [InlineData(Tov_NetErrorCode.SUCCESS, false, "apply show", 0, Label = "no failure")]
    [InlineData(Tov_NetErrorCode.NOT_ENOUGH_GOLD, false, "known failed", 0, Label = "a code that the screen knows")]
    [InlineData(Tov_NetErrorCode.NOT_ENOUGH_CASH, false, "failed", 1, Label = "a code that it doesn't know")]
    [InlineData(Tov_NetErrorCode.NOT_ENOUGH_CASH, true, "failed", 0, Label = "the same, on a quiet screen")]
    [InlineData(Tov_NetErrorCode.NOT_STORED, true, "failed", 1, Label = "a game that can't save is told on quiet screens too")]
    public void A_failure_shows_the_standard_message_unless_the_screen_knows_the_code(int code, bool quiet, string callbacks, int messages)
    {
        result = code;
        Choose(lobby.UI, 1, quiet);
        Settle();
        Assert.Equal(callbacks, string.Join(' ', heard));
        Assert.Equal(messages, lobby.ReadPopups().Length);
        Assert.False(BusySign.IsShown);
    }

    /// <summary>
    /// Both choices are the same. If the routine didn't wait for the first answer, the second would
    /// be dropped as a repeat, and heard would lack its callbacks.
    /// </summary>
    [Fact]
    public void A_routine_waits_for_each_answer_of_a_chain()
    {
        lobby.UI.StartRoutine(Chain());
        Assert.True(lobby.Stage.RunUntil(() => heard.Contains("done")));
        Assert.Equal(["apply", "show", "apply", "show", "done"], heard);

        IEnumerator<Wait> Chain()
        {
            yield return Choose(lobby.UI, 1);
            yield return Choose(lobby.UI, 1);
            heard.Add("done");
        }
    }

    /// <summary>
    /// Makes a new object at each call, so a repeat is recognised by what it asks and not by its
    /// reference.
    /// </summary>
    private static Tov_NetProfileSetting Request(int portrait) => new() { data = new() { profile_num = portrait } };

    private Wait Choose(Component screen, int portrait, bool quiet = false) => screen.Ask(
        Request(portrait),
        apply: _ => heard.Add("apply"),
        show: _ => heard.Add("show"),
        known: new() { [Tov_NetErrorCode.NOT_ENOUGH_GOLD] = () => heard.Add("known") },
        failed: _ => heard.Add("failed"),
        quiet: quiet);

    /// <summary>Waits until all requests are answered.</summary>
    private void Settle() =>
        Assert.True(lobby.Stage.RunUntil(static () => Tov_Network.Instance is { state: Tov_Network.NetState.Idle, netQueue.Count: 0 }));
}
