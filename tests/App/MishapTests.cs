using System.Diagnostics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.App;

/// <summary>What can happen to a player's files and clock: the player reads what it was, and loses nothing.</summary>
public sealed class MishapTests
{
    private const int Gems = 4321;

    [Theory]
    [InlineData("cut database", "the last good copy was loaded")]
    [InlineData("empty database", "the last good copy was loaded")]
    [InlineData("unreadable record", "the last good copy was loaded")]
    [InlineData("unreadable record and no copy", "Part of your save was damaged")]
    [InlineData("unwritable folder", "The game can't save")]
    [InlineData("cut package", "Part of the download is damaged")]
    [InlineData("random bytes in a package", "Part of the download is damaged")]
    public async Task The_player_is_told_and_keeps_the_account(string mishap, string told)
    {
        Errors.Allow("was set aside", "unable to open database");
        await using var game = new GameRun(downloads: mishap.Contains("package", StringComparison.Ordinal));
        string download = mishap.Contains("package", StringComparison.Ordinal) ? "wait \"MB\"\ntap ok\n" : "";
        Start(game);
        game.Play($"wait agree\ntap agree\n{download}wait guest 60\ntap guest\nwait skip 30\ntap skip\nwait inputName\ntype Wren\nkey enter\nwait loading\ngone loading");
        game.Change(static call =>
        {
            call.Get<Bag>().counts[(int)Tov_Property.Gem] = Gems;
            call.Get<Mailbox>().Send("letter_mission", Tov_Property.Heart, 1, call);
        });
        game.EndServer();

        Action mend = Cause(mishap, game.Folder);
        Start(game);
        game.Play($"wait \"{told}\" 30");
        mend();
        game.Play($"sleep 1\nkey enter\n{download}wait \"Press anywhere\" 60\nkey space\nwait MenuUI 30\ngone loading");

        Assert.Equal(("Wren", Gems), (Tov_UserInfo.Instance.nickName, Tov_UserInfo.Instance.Amount(Tov_Property.Gem)));
        Assert.Equal(told.Contains("save was", StringComparison.Ordinal) || told.Contains("copy", StringComparison.Ordinal), File.Exists(Path.Combine(game.Folder, "server.db.damaged-1")));
    }

    [Fact]
    public void A_second_program_on_the_folder_says_so_and_ends()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (FolderLock? first = FolderLock.Take(folder))
        {
            using Process second = Process.Start(new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--data", folder]) { RedirectStandardError = true })!;
            bool hasEnded = second.WaitForExit(TimeSpan.FromMinutes(1));
            second.Kill();
            Assert.True(hasEnded);
            Assert.Contains("already", second.StandardError.ReadToEnd(), StringComparison.Ordinal);
            Assert.Equal(["lock"], Directory.GetFiles(folder).Select(Path.GetFileName));
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_clock_that_goes_back_and_forth_renews_nothing_twice_and_keeps_bought_goods()
    {
        using var server = new Server.TestServer(withContent: true);
        int player = server.JoinGrown(7, static call => call.Get<Mailbox>().Send("letter_purchase", Tov_Property.Gem, Gems, call));
        server.Touch<ArenaBook, int>(player, static (book, call) => new ArenaMode(call).Standing.score = 36);
        var seen = new List<(int Score, int Fights, bool HasGoods)>();
        foreach (int days in (int[])[40, -40, 40, -80, 80])
        {
            server.Now = server.Now.AddDays(days);
            seen.Add(server.Touch<Mailbox, (int, int, bool)>(player, static (mail, call) =>
            {
                ArenaStanding standing = new ArenaMode(call).Standing;
                standing.fights.Add(1, call);
                return (standing.score, standing.fights.Today(call), mail.Waiting(call).Any(static letter => letter.gifts[0].Count == Gems));
            }));
        }

        // The first jump passes three seasons, and each halves the score.
        Assert.Equal([(4, 1, true), (4, 2, true), (4, 3, true), (4, 4, true), (4, 5, true)], seen);
    }

    private static void Start(GameRun game)
    {
        game.StartServer();
        game.Restart("en");
    }

    /// <summary>Gives what the player has to do about it, beyond pressing OK.</summary>
    private static Action Cause(string mishap, string folder)
    {
        string save = Path.Combine(folder, "server.db");
        string package = Path.Combine(folder, "AssetData", "bundles", "units");
        switch (mishap)
        {
            case "cut database" or "empty database":
                File.WriteAllBytes(save, File.ReadAllBytes(save)[..(mishap == "cut database" ? 5000 : 0)]);
                break;
            case "unreadable record" or "unreadable record and no copy":
                using (var database = Database.AsItIs(save))
                {
                    Assert.Equal(1, database.Do("UPDATE part SET text = '{\"lett' WHERE name = 'mail'"));
                }

                if (mishap.EndsWith("no copy", StringComparison.Ordinal))
                {
                    File.Delete($"{save}.good");
                }

                break;
            case "unwritable folder":
                // Rights don't stop every account that runs tests, but a folder in the file's place does.
                File.Move(save, $"{save}.away");
                Directory.CreateDirectory(save);
                return () =>
                {
                    Directory.Delete(save);
                    File.Move($"{save}.away", save);
                };
            case "cut package":
                File.WriteAllBytes(package, File.ReadAllBytes(package)[..500_000]);
                break;
            case "random bytes in a package":
                byte[] bytes = File.ReadAllBytes(package);
                new Random(1).NextBytes(bytes.AsSpan(bytes.Length / 2, 100));
                File.WriteAllBytes(package, bytes);
                break;
        }

        return static () => { };
    }
}
