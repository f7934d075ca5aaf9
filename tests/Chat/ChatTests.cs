/*
 * Tests the chat panel as a player meets it, from typing and switching tabs to blocks, scrolling
 * and guild news. Each test starts a GameRun, either through ChatRun.Connected, which waits until
 * the chat has given a channel, or through GameRun.Grown where that isn't needed. Input goes
 * through scripts for Play, while lines from others are handed straight to the panel or to
 * Tov_ChatSystem. The results are read from the rows below a tab, where type 0 marks what the
 * player has written. RunUntilReally is used for what the servers have to answer.
 */
using System.Diagnostics;
using System.Numerics;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Tests.Chat;

/// <summary>The chat's panel in the game.</summary>
public sealed class ChatTests
{
    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    /// <summary>
    /// Looked up at each use and not kept, because some tests load the main scene anew and then go
    /// on with the panel found there.
    /// </summary>
    private static Tov_ChatPanelUI Panel => Tov_MainUI.Instance.ChatPanelUI;

    [Fact]
    public async Task A_line_shows_as_typed_and_stays_in_a_new_scene()
    {
        // Begins with a colour mark, so the line shows whole only if marks in a player's words are
        // treated as plain text.
        const string Typed = "<color=#ff0000>hi";
        await using GameRun game = ChatRun.Connected();
        // What a resident says comes with the history. Waiting for it keeps old lines from
        // arriving after the typed one, which has to be the newest in the lobby below.
        game.Stage.RunUntilReally(static () => Chat.messagesList.Exists(static line => Town.IsResident(line.user_key)));
        game.Play($"""
            tap chat
            sleep 2
            type {Typed}
            key enter
            """);
        game.Stage.RunUntilReally(() => OwnRows().Length > 0);
        Assert.Equal([Typed], OwnRows());
        Assert.EndsWith(Typed, NodeFinder.TextOf(game.Stage.Find<Tov_LobbyUI>()!.chatMessage.Node), StringComparison.Ordinal);

        // Loads the scene again, so the rows checked below have to be filled from lines that were
        // kept outside the old panel.
        Tov_GameManager.Instance.SetMainScene(0);
        game.Play($"""
            sleep 1
            {GameStart.LobbySteps}
            tap chat
            sleep 2
            """);
        Assert.Equal([Typed], OwnRows());
        Assert.NotEqual("", NodeFinder.TextOf(game.Stage.Find<Tov_LobbyUI>()!.chatMessage.Node));
    }

    [Fact]
    public async Task The_chat_goes_on_with_a_new_server_and_shows_no_line_twice()
    {
        await using GameRun game = ChatRun.Connected();
        game.Play("""
            tap chat
            sleep 2
            type first
            key enter
            """);
        game.Stage.RunUntilReally(() => OwnRows().Length > 0);

        // The client asks for a chat server while there is none, and that request fails. The error
        // has to be allowed before the server ends.
        Errors.Allow("Tov_NetGetChatServer");
        game.EndServer();
        // The line must be typed after the connection is gone. Sent earlier, it could still get
        // through, and no warning would come.
        game.Stage.RunUntilReally(static () => !Chat.isConnected);
        game.Play("""
            type again
            key enter
            wait warning
            """);

        // The channel stays 1 while the server is gone, so it is set back here to see when the new server gives one.
        Chat.channel = 0;
        game.StartServer();
        game.Stage.RunUntilReally(static () => Chat.channel == 1);
        // Nothing is typed again here: the words that could not be sent have stayed in the field,
        // and one tap on the button sends them.
        game.Play("tap sendChat");
        game.Stage.RunUntilReally(() => OwnRows().Contains("again"));

        // Within a second the new server also tells what was said before, but that doesn't show twice.
        long said = Stopwatch.GetTimestamp();
        // Measured with the stopwatch because the server works in real time, which the game's
        // clock need not follow.
        game.Stage.RunUntilReally(() => Stopwatch.GetElapsedTime(said) > TimeSpan.FromSeconds(2));
        Assert.Equal(["first", "again"], OwnRows());
    }

    [Fact]
    public async Task News_of_the_war_that_a_new_login_brings_again_show_once()
    {
        await using GameRun game = ChatRun.Connected(static call => call.JoinGuild());
        string fight = Wire.WriteLine(new Tov_SocketWarNotice
        {
            pid = (int)MessageType.GuildWarNotice,
            data = new() { type = (int)Tov_GuildWarLog.ActionType.battle_win, act_name = "Rowan", time = Wire.WriteTime(game.Now.AddHours(-1)) },
        });
        // The same news twice, with the same time and name, is what a second login would bring.
        // Only one may get into the list.
        Chat.ReadData(Encoding.UTF8.GetBytes($"{fight}\n{fight}\n"));
        Assert.Single(Chat.messagesList, static line => line.msg.Contains("Rowan", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Words_that_are_left_half_written_are_neither_sent_nor_lost()
    {
        await using GameRun game = ChatRun.Connected();
        // Leaves the field in both ways, by changing the tab and by closing the panel, and never
        // presses enter.
        game.Play("""
            tap chat
            sleep 2
            type half a li
            tap guildTab
            tap allTab
            key back
            gone chatInput
            """);
        Assert.Equal("half a li", Panel.inputField.Value);
        Assert.Empty(OwnRows());
    }

    [Fact]
    public async Task A_block_counts_down_and_what_was_half_written_for_the_guild_is_still_there()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        // The words for the guild are typed before the block, whose countdown then takes over the
        // same field.
        game.Play("""
            tap chat
            sleep 2
            tap guildTab
            type among us
            """);
        BlockFor(seconds: 3);
        game.Play("""
            sleep 0.2
            # Another tab and back doesn't lift the block.
            tap allTab
            tap guildTab
            tap allTab
            """);
        // The seconds are rounded up. After a little more than 0.2 s of the 3 s, about 2.8 are
        // left and show as 3, then 1.8 as 2 and 0.8 as 1, and at the fourth check the block is
        // over. The short sleep at the start keeps the checks away from the moments when the
        // number changes. The field can be used again only when its text is empty.
        foreach (string shown in new[] { "You can write again in 3s", "You can write again in 2s", "You can write again in 1s", "" })
        {
            Assert.Equal((shown, shown.Length == 0), (Panel.inputField.Value, Panel.inputField.Interactable));
            game.Stage.RunSeconds(1);
        }

        // The countdown must not have been stored as the guild tab's unfinished words.
        game.Play("tap guildTab");
        Assert.Equal("among us", Panel.inputField.Value);
    }

    [Fact]
    public async Task Without_a_guild_its_tab_has_no_field_even_during_a_block()
    {
        await using GameRun game = GameRun.Grown(7);
        game.Play("""
            tap chat
            sleep 2
            """);
        // The block has to set its countdown without bringing back the field that the guild tab
        // hides for a player without a guild.
        BlockFor(seconds: 5);
        game.Play("tap guildTab");
        Assert.False(Panel.inputField.Node.IsActive);
        game.Play("tap allTab");
        Assert.True(Panel.inputField.Node.IsActive);
        Assert.StartsWith("You can write again", Panel.inputField.Value, StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_tab_keeps_the_last_hundred_lines()
    {
        await using GameRun game = GameRun.Grown(7);
        game.Play("""
            tap chat
            sleep 2
            """);
        for (int i = 0; i < 101; i++)
        {
            Panel.RecieveChatMessage(Line(MessageType.NormalChat, $"line {i}", game.Now));
        }

        Assert.Equal((100, "line 1"), (Rows(Tov_ChatPanelUI.AllTab).Count, Rows(Tov_ChatPanelUI.AllTab)[0].chatMsg.Value));
    }

    [Fact]
    public async Task An_open_tab_follows_its_newest_line_unless_the_player_has_scrolled_up()
    {
        await using GameRun game = GameRun.Grown(7);
        game.Play("""
            tap chat
            sleep 2
            """);
        ScrollView list = Panel.chatGroupObject[Tov_ChatPanelUI.AllTab];
        Assert.True(list.Shows(Add("the first line")), "The tab has room for a line.");

        // The lines of others fill the tab, and soon need more room than it has.
        for (int i = 0; i < 20; i++)
        {
            // Line i carries 8 * i extra letters, from none up to 152, so the list has to follow
            // long lines as well as short ones.
            Assert.True(list.Shows(Add($"line {i} {new string('x', 8 * i)}")), $"Line {i} is out of view.");
        }

        // One is the upper end of the list. From there a new line at the bottom must not pull the
        // view down.
        list.Normalised = Vector2.One;
        Assert.False(list.Shows(Add("later")));

        // Who reads in a full tab keeps the place, although each new line takes that of the oldest one.
        while (Rows(Tov_ChatPanelUI.AllTab).Count < 100)
        {
            Add("more");
        }

        // Halfway up, so the player is reading neither the first nor the last line.
        list.Normalised = new Vector2(0, 0.5f);
        // The node is kept, not its index: once the oldest row has gone, the same line is number
        // 49.
        Node read = Rows(Tov_ChatPanelUI.AllTab)[50].Node;
        Vector2 place = read.Position;
        Add("later still");
        // The loss of the top row would move the others up by its height unless the list makes up
        // for it.
        Assert.Equal(place.Y, read.Position.Y, tolerance: 0.1f);

        // Hands a line to the panel, runs a tenth of a second so that the list can lay itself out
        // and scroll, and returns the newest row.
        Node Add(string text)
        {
            Panel.RecieveChatMessage(Line(MessageType.NormalChat, text, game.Now));
            game.Stage.RunSeconds(0.1f);
            return Rows(Tov_ChatPanelUI.AllTab)[^1].Node;
        }
    }

    [Fact]
    public async Task Who_joins_a_guild_finds_its_news_and_lines_in_the_order_of_their_times()
    {
        await using GameRun game = GameRun.Grown(7);
        // Opens the guild tab while there is no guild, so the panel has already shown it empty
        // when the player joins.
        game.Play("""
            tap chat
            tap guildTab
            wait noGuild
            key back
            gone chatInput
            """);
        game.Change(static call =>
        {
            GuildHall.UpToDate(call).guilds.First(static guild => !guild.IsFull).Add(call.UserKey, call);
            GuildHall.OwnGuild(call)!.Note(GuildNews.Joined, call.UserKey, 0, call);
        });
        // This line goes into the chat system's history and not to the panel, so the tab has to
        // fetch it from there once the player has a guild.
        Chat.SetMessageList(Line(MessageType.GuildChat, "an hour ago", game.Now.AddHours(-1)));
        game.Play("""
            tap world
            wait guild
            gone toWorld
            tap guild
            sleep 1
            tap home
            wait guideMission
            tap chat
            sleep 3
            """);
        // Comes last but is older than the news of joining, so the tab has to put it in by its
        // time. Simply added at the end, it would break the order checked below.
        Panel.RecieveChatMessage(Line(MessageType.GuildChat, "half an hour ago", game.Now.AddHours(-0.5)));
        DateTime[] times = [.. Rows(Tov_ChatPanelUI.GuildTab).Select(static row => row.getTime)];
        Assert.Equal(times.Order(), times);
        Assert.Contains(Rows(Tov_ChatPanelUI.GuildTab), static row => row.chatMsg.Value == "an hour ago");

        // The guild's hub has found the guild an opponent, and that is the latest news.
        string[] latest = [.. Rows(Tov_ChatPanelUI.GuildTab).TakeLast(2).Select(static row => row.chatMsg.Value)];
        // Only the end is compared, since the name of the new member comes first.
        Assert.EndsWith("has joined. Say hello!", latest[0], StringComparison.Ordinal);
        Assert.Equal("A guild war is coming. Is your war squad ready?", latest[1]);
    }

    [Fact]
    public async Task The_guilds_news_show_even_if_its_history_cannot_be_asked_for()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        // Arrives before the chat is opened, so the panel has to hold it back until the tab gets
        // its rows.
        Panel.RecieveChatMessage(Line(MessageType.GuildNotice, "news", game.Now));

        // The lobby has asked all that it wants to know before the server goes.
        game.Play("sleep 3");
        // With no request left open, the guild's history is the one that fails, and it is the only
        // error allowed.
        game.Stage.RunUntilReally(static () => Tov_Network.Instance.openRequests.Count == 0);
        Errors.Allow("Tov_NetGuildNoticeList");
        game.EndServer();
        game.Play("tap chat");
        game.Stage.RunUntilReally(static () => Rows(Tov_ChatPanelUI.GuildTab).Count > 0);
        Assert.Equal("news", Rows(Tov_ChatPanelUI.GuildTab)[^1].chatMsg.Value);
    }

    [Fact]
    public async Task The_guilds_history_stays_when_older_lines_fill_the_tab()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            call.JoinGuild();
            GuildHall.OwnGuild(call)!.Note(GuildNews.Notice, call.UserKey, 0, call);
        });
        // A hundred lines fill the tab on their own. They are a year old, so they are older than
        // the guild's log and have to make room for it.
        for (int i = 0; i < 100; i++)
        {
            Panel.RecieveChatMessage(Line(MessageType.GuildChat, $"line {i}", game.Now.AddYears(-1)));
        }

        game.Play("""
            tap chat
            sleep 2
            """);
        Panel.RecieveChatMessage(Line(MessageType.GuildChat, "now", game.Now));
        List<Tov_ChatMessageBox> rows = Rows(Tov_ChatPanelUI.GuildTab);
        int told = game.Read(static call => GuildHall.OwnGuild(call)!.log.Count);

        // Besides the line of now and all that the guild's log tells, older lines fill the hundred rows.
        Assert.Equal((100, "now"), (rows.Count, rows[^1].chatMsg.Value));
        // One row is the line of now and one goes to each entry of the log, which leaves 100 - 1 -
        // told. With 3 entries, for example, 96 of the old lines remain.
        Assert.Equal(99 - told, rows.Count(static row => row.chatMsg.Value.StartsWith("line", StringComparison.Ordinal)));
    }

    [Fact]
    public async Task Who_changes_the_guild_leaves_its_lines_behind_even_if_the_panel_is_new()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        // One line for the guild and one for everybody, so the test can tell whether only the
        // guild's are left behind.
        Panel.RecieveChatMessage(Line(MessageType.GuildChat, "between us", game.Now));
        Panel.RecieveChatMessage(Line(MessageType.NormalChat, "to the town", game.Now));
        game.Change(static call =>
        {
            var hall = GuildHall.UpToDate(call);
            Guild former = GuildHall.OwnGuild(call)!;
            hall.Remove(former, former.Find(call.UserKey)!, call);
            // The former guild has a free place again after the removal, so it has to be left out
            // by name or the player might return to it.
            hall.guilds.First(guild => guild != former && !guild.IsFull).Add(call.UserKey, call);
        });
        Tov_GameManager.Instance.SetMainScene(0);
        game.Play($"""
            sleep 1
            {GameStart.LobbySteps}
            tap chat
            """);

        // The rows come with the guild's history, for which the panel asks behind the lobby's own requests.
        game.Stage.RunUntilReally(static () => Rows(Tov_ChatPanelUI.AllTab).Count > 0);
        Assert.DoesNotContain(Rows(Tov_ChatPanelUI.GuildTab), static row => row.chatMsg.Value == "between us");
        // Shows that the old lines did reach the new panel. Without this check, a history that was
        // lost altogether would pass too.
        Assert.Contains(Rows(Tov_ChatPanelUI.AllTab), static row => row.chatMsg.Value == "to the town");
    }

    /// <summary>Keeps the player from writing, as the chat server does with somebody who writes too quickly.</summary>
    private static void BlockFor(int seconds) =>
        Chat.ReadData(Encoding.UTF8.GetBytes($$$"""{"pid":{{{(int)MessageType.NormalChat}}},"result":{{{Tov_SocketChatBlock.Result}}},"data":{"sec":{{{seconds}}}}}""" + "\n"));

    /// <summary>A line as the chat server sends it.</summary>
    private static Tov_Chat_Message Line(MessageType type, string text, DateTime time) => new() { pid = (int)type, msg = text, time = time };

    /// <summary>
    /// Counts inactive rows as well, so a tab can be read while another one is open.
    /// </summary>
    private static List<Tov_ChatMessageBox> Rows(int tab) => Panel.chatGroupObject[tab].Node.GetAllBelow<Tov_ChatMessageBox>(inactiveToo: true);

    /// <summary>What the player has written, as the tab for everybody shows it.</summary>
    private static string[] OwnRows() =>
        [.. Rows(Tov_ChatPanelUI.AllTab).Where(static row => row.type == 0).Select(static row => NodeFinder.TextOf(row.chatMsg.Node))];
}
