using System.Diagnostics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.App;

/// <summary>What can happen to a player's files: the player reads what it was, and loses nothing.</summary>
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
}
