using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.App;
using Tests.Server;
using Xunit;

namespace Tests.Chat;

public sealed class ChatHistoryTests
{
    [Fact]
    public void Who_comes_back_finds_the_same_past_with_their_own_lines_of_the_day()
    {
        using var folder = new TemporaryFolder();
        using var server = new TestServer(folder.Path, withContent: true);
        int player = server.JoinGrown(7, static call =>
        {
            call.JoinGuild();
            ChatHistory history = call.Shared<ChatHistory>();
            var speaker = PublicProfile.Require(call.UserKey, call);
            const int Everybody = 0, AnotherGuild = -1;
            Say(Tov_ChatSystem.MessageType.NormalChat, "hello", Everybody);
            Say(Tov_ChatSystem.MessageType.GuildChat, "well fought", GuildHall.OwnGuild(call)!.key);
            Say(Tov_ChatSystem.MessageType.GuildChat, "a secret", AnotherGuild);

            void Say(Tov_ChatSystem.MessageType kind, string text, int guild) => history.Add(ChatRoom.Line(kind, speaker, text, call.Now), guild, call.Now);
        });

        // It is noon.
        DateTime begin = server.Now;
        string[] before = Talk();

        // Whoever joins the guild now has said nothing in it before.
        server.Touch(player, static call =>
        {
            var hall = GuildHall.UpToDate(call);
            Town.UpToDate(call).residents.FindAll(resident => hall.GuildOf(resident.key) == null)
                .ForEach(resident => hall.Admit(hall.GuildOf(call.UserKey)!, resident.key, call));
        });
        Assert.Equal(before, Talk());
        server.Restart();
        server.Now = begin.AddMinutes(20);
        string[] after = Talk();

        // The player hears what was said to everybody and in the own guild, but nothing from another one.
        Assert.Equal(["12:00 Sorrel7: hello", "12:00 Sorrel7: well fought"], after.Where(static line => line.Contains("Sorrel7", StringComparison.Ordinal)));

        // What the residents said last before the restart is still heard after it, and the newest line comes last.
        Assert.Contains(before.Last(static line => !line.Contains("Sorrel7", StringComparison.Ordinal)), after);
        Assert.Equal(after.OrderBy(static line => line[..5]), after);
        server.Now = begin.AddDays(2);
        Assert.DoesNotContain("12:00 Sorrel7: hello", Talk());

        // What a player hears who comes into the chat now, with the times.
        string[] Talk() => server.Touch<PlayerProgress, string[]>(player, static (_, call) =>
            [.. new ChatNews(call.Now).Collect(call).OfType<Tov_SocketChat>().Select(static line => $"{line.data!.time[11..16]} {line.data.name}: {line.data.msg}")]);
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
            server.Touch<PlayerProgress, int>(player, (_, call) =>
            {
                foreach (Tov_SocketGetMessage line in new ChatNews(call.Now).Collect(call).OfType<Tov_SocketChat>().Select(static chat => chat.data!))
                {
                    Assert.True(PublicProfile.Require(line.user_key, call).Seen >= Wire.ReadTime(line.time));
                    heard++;
                }

                return 0;
            });
        }

        Assert.InRange(heard, 24, int.MaxValue);
    }
}
