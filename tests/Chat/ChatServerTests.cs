using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Chat;

/// <summary>
/// The game, its chat server, and further clients that speak the protocol by hand. In it the "pid" says what a line is for: 100 logs in, 101 writes to
/// everybody, and 102 to the guild.
/// </summary>
public sealed class ChatServerTests
{
    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    [Fact]
    public async Task The_server_hangs_up_on_whoever_does_not_log_in()
    {
        await using GameRun game = ChatRun.Connected();

        // A guessed key, somebody who speaks without a login, a browser, and a line without an end.
        string[] noLogins = [LoginLine(game.AddAccount("Rowan"), "guess"), """{"pid":101,"user_key":1,"msg":"hi"}""", "GET /", new string('x', 5000)];
        foreach (string line in noLogins)
        {
            using var stranger = new ChatClient(line);
            Assert.Null(stranger.Read());
        }
    }

    [Fact]
    public async Task Only_members_hear_what_is_said_to_the_guild()
    {
        await using GameRun game = ChatRun.Connected(JoinSomeGuild);
        using ChatClient outsider = Enter(game, game.AddAccount("Rowan"));
        Chat.SendChatMessage("to the guild", Tov_ChatPanelUI.GuildTab);
        game.Stage.RunUntilReally(static () => Chat.GuildMessages().Any(static line => line.msg == "to the guild"));
        Chat.SendChatMessage("to all", Tov_ChatPanelUI.AllTab);
        Assert.DoesNotContain("to the guild", outsider.ReadUntil("to all"), StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_player_speaks_under_their_own_name_and_five_lines_in_a_row_at_most()
    {
        await using GameRun game = ChatRun.Connected();
        using ChatClient rowan = Enter(game, game.AddAccount("Rowan"));

        // The lines claim to come from another player.
        rowan.Write(string.Join('\n', Enumerable.Repeat("""{"pid":101,"user_key":1,"msg":"spam"}""", 6)));
        rowan.ReadUntil($"{Tov_SocketChatBlock.Result}");
        game.Stage.RunUntilReally(static () => Chat.messagesList.Count(static line => line is { msg: "spam", name: "Rowan" }) == 5);
    }

    [Fact]
    public async Task News_of_the_guild_and_of_its_war_arrive_while_the_player_is_there()
    {
        await using GameRun game = ChatRun.Connected(JoinSomeGuild);

        // What residents say shows that the history has been read. All that comes later is news.
        game.Stage.RunUntilReally(static () => Chat.messagesList.Exists(static line => Town.IsResident(line.user_key)));

        // A Monday evening, on which a guild war is being fought.
        game.Now = new DateTime(2027, 3, 1, 20, 0, 0);
        game.Change(static call => War.UpToDate(GuildHall.OwnGuild(call)!, call));
        game.Stage.RunUntilReally(static () => Chat.messagesList.Exists(static line => line.pid == (int)Tov_ChatSystem.MessageType.GuildWarNotice));
        game.Change(static call => GuildHall.OwnGuild(call)!.Note(GuildNews.Left, call.UserKey, 0, call));
        string news = $"{Tov_UserInfo.Instance.nickName} has left the guild.";
        game.Stage.RunUntilReally(() => Chat.messagesList.Exists(line => line.msg == news));
    }

    [Fact]
    public async Task Who_has_just_joined_a_guild_hears_each_of_its_lines_once()
    {
        await using GameRun game = ChatRun.Connected(static call =>
            GuildHall.UpToDate(call).guilds.First(static guild => guild.members.Count < Guild.MostMembers - 1).Add(call.UserKey, call));
        int key = game.AddAccount("Hazel");
        game.Change(call => call.Of<CampaignBook>(key).stars.AddRange(Enumerable.Repeat(1, UnlockStage.Guild)));
        using ChatClient newcomer = Enter(game, key);
        game.Change(call => GuildHall.OwnGuild(call)!.Add(key, call));
        Chat.SendChatMessage("welcome", Tov_ChatPanelUI.GuildTab);
        string heard = newcomer.ReadUntil("welcome");

        // The next line of the guild's log comes after everything that was said before.
        game.Change(call => GuildHall.OwnGuild(call)!.Note(GuildNews.Notice, call.UserKey, 0, call));
        heard += newcomer.ReadUntil($"\"pid\":{(int)Tov_ChatSystem.MessageType.GuildNotice}");

        // One "welcome" divides what was heard into two parts.
        Assert.Equal(2, heard.Split("welcome").Length);
    }

    [Fact]
    public async Task Silent_strangers_keep_nobody_out()
    {
        await using GameRun game = ChatRun.Connected();
        ChatClient[] strangers = [.. Enumerable.Range(0, ChatServer.MostConnections).Select(static _ => new ChatClient(""))];
        using ChatClient player = Enter(game, game.AddAccount("Rowan"));
        Array.ForEach(strangers, static stranger => stranger.Dispose());
        Chat.SendChatMessage("still here", Tov_ChatPanelUI.AllTab);
        player.ReadUntil("still here");
    }

    [Fact]
    public async Task Whoever_comes_in_hears_what_was_said_before_also_the_second_time()
    {
        await using GameRun game = ChatRun.Connected();
        int key = game.AddAccount("Rowan");
        Chat.SendChatMessage("hello", Tov_ChatPanelUI.AllTab);
        game.Stage.RunUntilReally(static () => Chat.messagesList.Exists(static line => line.msg == "hello"));
        for (int visit = 0; visit < 2; visit++)
        {
            using ChatClient player = Enter(game, key);
            player.ReadUntil("hello");
        }
    }

    [Fact]
    public async Task A_new_login_ends_the_one_before()
    {
        await using GameRun game = ChatRun.Connected();
        int key = game.AddAccount("Rowan");
        using ChatClient player = Enter(game, key);
        game.Change(call => call.Accounts.Enter(key));
        Assert.Throws<EndOfStreamException>(() => player.ReadUntil("a line that never comes"));
    }

    private static void JoinSomeGuild(Call call) => GuildHall.UpToDate(call).guilds.First(static guild => !guild.IsFull).Add(call.UserKey, call);

    /// <summary>Signs a player in on the game server and then in the chat, which answers with the number of its channel.</summary>
    private static ChatClient Enter(GameRun game, int key)
    {
        var client = new ChatClient(LoginLine(key, game.Read(call => call.Accounts.Enter(key).UniqueKey)));
        Assert.Contains("\"channel\":1", client.Read(), StringComparison.Ordinal);
        return client;
    }

    private static string LoginLine(int key, string secret) => $$"""{"pid":100,"user_key":{{key}},"auth_key":"{{secret}}"}""";
}
