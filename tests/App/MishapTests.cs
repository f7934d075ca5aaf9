using System.Diagnostics;
using System.Globalization;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.App;

/// <summary>What can happen to a player's files and clock: the player reads what it was, and loses nothing.</summary>
public sealed class MishapTests
{
    private const int Gems = 4321;
    private const string Download = "wait \"MB\"\ntap ok\n";

    private const string Register = """
        wait guest 60
        tap guest
        wait skip 30
        tap skip
        tap skip
        wait inputName
        type Wren
        key enter
        wait loading
        """;

    private const string SignIn = """
        wait "Press anywhere" 60
        key space
        wait MenuUI 30
        gone loading
        """;

    private const string ChooseStage = """
        wait guideMission
        sleep 1
        tap world
        wait setOff
        sleep 1.5
        tap setOff
        wait stage0 20
        sleep 1.5
        tap stage0
        """;

    private const string StartBattle = $"""
        {ChooseStage}
        wait start
        tap start
        wait pause 20
        """;

    [Theory]
    [InlineData("cut database", "the last good copy was loaded")]
    [InlineData("empty database", "the last good copy was loaded")]
    [InlineData("unreadable record", "the last good copy was loaded")]
    [InlineData("unreadable record and no copy", "Part of your save was damaged")]
    [InlineData("damaged settings", "Your settings were damaged")]
    [InlineData("unwritable folder", "The game can't save")]
    [InlineData("cut package", "Part of the download is damaged")]
    [InlineData("random bytes in a package", "Part of the download is damaged")]
    public async Task The_player_is_told_and_keeps_the_account(string mishap, string told)
    {
        Errors.Allow("set aside", "unable to open database");
        await using var game = new GameRun(downloads: mishap.Contains("package", StringComparison.Ordinal));
        string download = mishap.Contains("package", StringComparison.Ordinal) ? Download : "";
        Start(game);
        game.Play($"""
            wait agree
            tap agree
            {download}{Register}
            gone loading
            """);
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
        game.Play($"sleep 1\nkey enter\n{download}{SignIn}");

        Assert.Equal(("Wren", Gems), (Tov_UserInfo.Instance.nickName, Tov_UserInfo.Instance.Amount(Tov_Property.Gem)));
        bool isSaveDamaged = mishap.Contains("database", StringComparison.Ordinal) || mishap.Contains("record", StringComparison.Ordinal);
        Assert.Equal(isSaveDamaged, File.Exists(Path.Combine(game.Folder, "server.db.damaged-1")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_package_that_is_cut_or_deleted_during_play_is_fetched_again(bool isDeleted)
    {
        Errors.Allow("chapter01");
        await using var game = new GameRun(downloads: true);
        Start(game);
        game.Play($"wait agree\ntap agree\n{Download}wait guest 60");
        string file = Path.Combine(game.Folder, "AssetData", "bundles", "chapter01");
        DateTime date = File.GetLastWriteTimeUtc(file);
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..500]);
        File.SetLastWriteTimeUtc(file, date);
        if (isDeleted)
        {
            File.Delete(file);
        }

        Tov_TutorialManager.Instance.tutorialEnable = false;
        game.Play(Register);
        game.Change(static call => call.SkipTutorial());
        game.Play($"gone loading\n{ChooseStage}");
        game.Play($"""
            wait "Part of the game's content is damaged"
            key enter
            wait "Part of the download is damaged" 30
            sleep 1
            key enter
            {Download}{SignIn}
            """);
        game.Play($"{StartBattle}\nwait next 150");
    }

    [Fact]
    public async Task A_victory_that_can_not_be_stored_is_paid_once_when_there_is_room_again()
    {
        Errors.Expect("unable to open database", "Error -7701");
        await using GameRun game = GameRun.Grown(days: 0);
        game.Play(StartBattle);
        game.EndServer();
        Action makeRoom = Cause("unwritable folder", game.Folder);
        game.StartServer();
        game.Play("""
            wait "The game can't save" 150
            key back
            sleep 1
            wait "The game can't save"
            """);
        makeRoom();
        game.Play("""
            tap mishapOk
            wait next 30
            expect first +150
            tap next
            wait stage1 30
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Heroes_that_a_lost_answer_has_used_up_are_gone_after_the_next_login()
    {
        await using GameRun game = GameRun.Grown();
        int spare = Tov_UserInfo.Instance.heroInven.GetItems().First(static hero => hero.IsFree).invenKey;
        game.Change(call => call.Get<HeroBook>().Spend([spare], call));
        Tov_GameManager.Instance.NetErrorMessage(Tov_NetErrorCode.CONNECTION_ERROR);
        game.Play($"tap Popup_Message/ok\n{SignIn}");
        Assert.Null(Tov_UserInfo.Instance.heroInven.GetItem(spare));
    }

    [Fact]
    public void A_second_program_on_the_folder_says_so_and_ends()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (FolderLock? first = FolderLock.Take(folder))
        {
            var program = new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--data", folder]) { RedirectStandardError = true };
            using Process second = Process.Start(program)!;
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

    /// <summary>
    /// Each date is that of the machine at one start, and the last column is the game's date in the end. The account begins with a letter, each gift is
    /// another one, and none may run out.
    /// </summary>
    [Theory]
    [InlineData("a journey to the west, and a clock that was set back", "2027-01-05 2027-01-06 2027-01-05 2027-01-07", "1 2 2 3", "2027-01-07")]
    [InlineData("a year ahead once", "2027-01-05 2028-01-06 2027-01-06 2027-01-07 2027-01-08", "1 2 2 3 4", "2027-01-08")]
    [InlineData("the last date of all", "2027-01-05 9999-12-31 2027-01-06 2027-01-07 2027-01-08", "1 2 2 3 4", "2027-01-08")]
    [InlineData("a first start on the last date of all", "9999-12-31 2027-01-06 2027-01-07 2027-01-08", "1 2 3 4", "2027-01-08")]
    [InlineData("an empty battery", "2027-01-05 1970-01-01 2027-01-05 1970-01-01 2027-01-06 2027-01-07", "1 1 1 1 2 3", "2027-01-07")]
    [InlineData("ten days ahead once", "2027-01-05 2027-01-15 2027-01-06 2027-01-07", "1 2 2 3", "2027-01-21")]
    [InlineData("a year ahead for two days", "2027-01-05 2028-01-06 2028-01-07 2027-01-08 2027-01-09 2027-01-10", "1 2 3 3 4 5", "2028-01-09")]
    [InlineData("a year ahead for two days, and then the calendar is damaged", "2027-01-05 2028-01-06 2028-01-07 damaged 2027-01-08 2027-01-09", "1 2 3 3 4", "2028-01-08")]
    [InlineData("fifteen days away", "2027-01-05 2027-01-20 2027-01-21", "1 2 3", "2027-01-21")]
    [InlineData("half a year away", "2027-01-05 2027-07-06 2027-07-07 2027-07-08", "1 2 3 4", "2027-07-08")]
    public void Whatever_the_clock_says_each_day_brings_its_gift_once(string clock, string dates, string gifts, string end)
    {
        using var folder = new TemporaryFolder();
        using var server = new Server.TestServer(folder.Path, withContent: true);
        int player = 0;
        var stamps = new List<int>();
        foreach (string date in dates.Split(' '))
        {
            if (date == "damaged")
            {
                File.WriteAllText(Path.Combine(folder.Path, "calendar.json"), "{");
                continue;
            }

            server.Now = new GameCalendar(folder.Path, () => DateTime.Parse($"{date} 20:00", CultureInfo.InvariantCulture)).Read();
            player = player > 0 ? player : server.JoinGrown(7);
            server.Ask(new Tov_NetAttendanceReward { data = { event_idx = Attendance.Month } }, player);
            stamps.Add(server.Touch<Attendance, int>(player, static (book, _) => book.month.stamps));
            Assert.Equal(1 + stamps[^1], server.Touch<Mailbox, int>(player, static (mail, call) => mail.Waiting(call).Count));
        }

        Assert.Equal((clock, gifts, end), (clock, string.Join(' ', stamps), $"{server.Now:yyyy-MM-dd}"));
    }

    [Fact]
    public void Who_comes_back_finds_the_same_past_with_their_own_lines_of_the_day()
    {
        using var folder = new TemporaryFolder();
        using var server = new Server.TestServer(folder.Path, withContent: true);
        int player = server.JoinGrown(7, static call =>
        {
            call.JoinGuild();
            ChatHistory history = call.Shared<ChatHistory>();
            var speaker = PublicProfile.Require(call.UserKey, call);
            history.Add(ChatRoom.Line(Tov_ChatSystem.MessageType.NormalChat, speaker, "hello", call.Now), 0, call.Now);
            history.Add(ChatRoom.Line(Tov_ChatSystem.MessageType.GuildChat, speaker, "well fought", call.Now), GuildHall.GuildOf(call)!.key, call.Now);
            history.Add(ChatRoom.Line(Tov_ChatSystem.MessageType.GuildChat, speaker, "a secret", call.Now), -1, call.Now);
        });
        DateTime begin = server.Now;
        string[] before = Talk();
        server.Restart();
        server.Now = begin.AddMinutes(20);
        string[] after = Talk();
        Assert.Equal(["12:00 hello", "12:00 well fought"], after[..2]);

        // What the residents said last before the restart is still heard after it.
        Assert.Contains(before[^1], after[2..]);
        server.Now = begin.AddDays(2);
        Assert.DoesNotContain("12:00 hello", Talk());

        string[] Talk() => server.Touch<PlayerProgress, string[]>(player, static (_, call) =>
            [.. new ChatNews(call.Now).Collect(call).OfType<Tov_SocketChat>().Select(static line => $"{line.data!.time[11..16]} {line.data.msg}")]);
    }

    /// <summary>
    /// Such a save was written in Kiritimati. Read in any zone further west, its day must still be the same one. A damaged day is found like any other damage.
    /// </summary>
    [Fact]
    public void Days_are_dates_without_a_zone_and_older_saves_that_have_one_are_read_as_written()
    {
        Errors.Expect("set aside");
        using var folder = new TemporaryFolder();
        string save = Path.Combine(folder.Path, "server.db");
        using var server = new Server.TestServer(folder.Path, withContent: true) { Now = new DateTime(2027, 1, 6, 15, 0, 0, DateTimeKind.Local) };
        int player = server.JoinGrown(7);
        server.Restart();
        using (var database = Database.AsItIs(save))
        {
            Assert.Empty(database.Ask("SELECT text FROM part WHERE text GLOB '*T00:00:00[^\"]*'", [], static row => row.GetString(0)));
            Assert.True(database.Do("UPDATE part SET text = replace(text, '2027-01-06T00:00:00', '2027-01-06T00:00:00+14:00')") > 2);
        }

        RequireStamp();
        server.Restart();
        using (var database = Database.AsItIs(save))
        {
            database.Do("UPDATE part SET text = replace(text, '2027-01-06T00:00:00', '2027-91-06T00:00:00+14:00')");
        }

        RequireStamp();

        void RequireStamp()
        {
            server.Restart();
            Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, server.Ask(new Tov_NetAttendanceReward { data = { event_idx = Attendance.Month } }, player).Result);
        }
    }

    [Fact]
    public void Whoever_deletes_the_save_begins_a_new_game_and_can_go_back_to_the_old_one()
    {
        using var folder = new TemporaryFolder();
        string save = Path.Combine(folder.Path, "server.db");
        using (var server = new Server.TestServer(folder.Path))
        {
            server.Join("7", "Cinder");
        }

        File.Delete(save);
        using (var server = new Server.TestServer(folder.Path))
        {
            server.Join("7", "Sorrel");
        }

        File.Move($"{save}.before", save, overwrite: true);
        using var last = new Server.TestServer(folder.Path);
        Assert.Equal("Cinder", last.Ask(new Tov_NetUserCheck(false) { data = { zp_key = "7" } }).Answer.nickname);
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
            case "damaged settings":
                string settings = Path.Combine(folder, "preferences.json");
                File.WriteAllBytes(settings, File.ReadAllBytes(settings)[..100]);
                break;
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

    /// <summary>A folder that goes when the server that uses it has ended.</summary>
    private sealed class TemporaryFolder : IDisposable
    {
        public string Path { get; } = Directory.CreateTempSubdirectory().FullName;

        public void Dispose() => Directory.Delete(Path, recursive: true);
    }
}
