/*
 * Tests on the game server alone, without a chat connection, which lines a player is told on
 * coming into the chat. Each test lets a grown account join a TestServer, moves the server's clock
 * or changes guilds, and then collects a new ChatNews for that player. Hear does this for most of
 * them and writes the lines as time, name and text. Residents talk too, so the tests either pick
 * out the player's own lines or compare whole histories.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Chat;

public sealed class ChatHistoryTests
{
    [Fact]
    public void Players_hear_for_a_day_what_was_said_to_everybody_and_in_their_own_guild()
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(7, static call =>
        {
            call.JoinGuild();
            ChatHistory history = call.Shared<ChatHistory>();
            var speaker = PublicProfile.Require(call.UserKey, call);
            // The guild's key says who may hear a line: 0 stands for everybody, and -1 is a key
            // that isn't the player's guild.
            const int Everybody = 0, AnotherGuild = -1;
            Say(Tov_ChatSystem.MessageType.NormalChat, "hello", Everybody);
            Say(Tov_ChatSystem.MessageType.GuildChat, "well fought", GuildHall.OwnGuild(call)!.key);
            Say(Tov_ChatSystem.MessageType.GuildChat, "a secret", AnotherGuild);

            void Say(Tov_ChatSystem.MessageType kind, string text, int guild) => history.Add(ChatRoom.Line(kind, speaker, text, call.Now), guild, call.Now);
        });
        // The secret is missing although the player said it, since it went to another guild. The
        // filter leaves out what residents say.
        Assert.Equal([$"12:00 {GrownAccount.UsualName}: hello", $"12:00 {GrownAccount.UsualName}: well fought"], Hear(server, player).Where(IsOwn));
        server.Now += TimeSpan.FromDays(2);
        Assert.DoesNotContain(Hear(server, player), IsOwn);

        static bool IsOwn(string line) => line.Contains(GrownAccount.UsualName, StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_joins_the_guild_has_said_nothing_in_it_before()
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(7, static call => call.JoinGuild());
        // Taken before the guild grows. The clock isn't moved in between, so any difference can
        // only come from the new members.
        string[] before = Hear(server, player);
        server.Touch(player, static call =>
        {
            var hall = GuildHall.UpToDate(call);
            // Residents without a guild are let into the player's own. Had they been given guild
            // lines for the time before, these would now turn up in the history.
            Town.UpToDate(call).residents.FindAll(resident => hall.GuildOf(resident.key) == null)
                .ForEach(resident => hall.Admit(hall.GuildOf(call.UserKey)!, resident.key, call));
        });
        Assert.Equal(before, Hear(server, player));
    }

    [Fact]
    public void What_residents_said_before_a_restart_is_still_heard_after_it_in_the_order_of_the_times()
    {
        using var folder = new TemporaryFolder();
        using var server = new TestServer(folder.Path, withContent: true);
        int player = server.JoinGrown(7);
        // The newest line is the one to look for later, as it is the last to grow older than a
        // day. The index fails if nobody has said anything.
        string last = Hear(server, player)[^1];
        server.Restart();
        // Gives the residents time to add lines, which have to follow the ones from before the
        // restart.
        server.Now += TimeSpan.FromMinutes(20);
        string[] after = Hear(server, player);
        Assert.Contains(last, after);
        // The first five characters are the hour and the minute. OrderBy keeps equal keys as they
        // are, so lines of the same minute may stand in any order.
        Assert.Equal(after.OrderBy(static line => line[..5]), after);
    }

    [Fact]
    public void Residents_talk_only_while_they_are_online()
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(7);
        int heard = 0;
        for (int hour = 0; hour < 24; hour++)
        {
            server.Now = server.Now.AddHours(1);
            server.Touch(player, call =>
            {
                foreach (Tov_SocketGetMessage line in new ChatNews(call.Now).Collect(call).OfType<Tov_SocketChat>().Select(static chat => chat.data!))
                {
                    // A resident must have been seen at the time of the line or later. A line
                    // newer than that would come from somebody who was away.
                    Assert.True(PublicProfile.Require(line.user_key, call).Seen >= Wire.ReadTime(line.time));
                    heard++;
                }
            });
        }

        // Without a lower limit the test would also pass if nobody ever spoke. It asks for one
        // line an hour on average, and a line counts again in each hour in which it is still told.
        Assert.InRange(heard, 24, int.MaxValue);
    }

    /// <summary>What a player hears who comes into the chat now, such as "12:00 Sorrel7: hello".</summary>
    private static string[] Hear(TestServer server, int player) => server.Touch(player, static call =>
        new ChatNews(call.Now).Collect(call).OfType<Tov_SocketChat>()
            .Select(static line => $"{line.data!.time[11..16]} {line.data.name}: {line.data.msg}").ToArray());
}
