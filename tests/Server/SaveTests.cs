using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Microsoft.Data.Sqlite;
using Stagecraft;
using Xunit;

namespace Tests.Server;

/// <summary>What can become of the files of a save, and which account is played then.</summary>
public sealed class SaveTests : IDisposable
{
    private const string Member = "7", Name = "Cinder";

    private readonly TemporaryFolder folder = new();

    private string Save => Path.Combine(folder.Path, "server.db");

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData("")]
    [InlineData(".good")]
    [InlineData("-journal")]
    public void A_file_of_the_save_can_be_deleted_at_any_time(string ending)
    {
        Errors.Allow("was missing");
        string file = Save + ending;
        int player;
        using (var server = new TestServer(folder.Path))
        {
            player = server.Join(Member, Name);
            for (int step = 1; step <= 2; step++)
            {
                File.Delete(file);
                SetCounter(server, player, step);
                Assert.True(File.Exists(Save));
            }
        }

        for (int start = 0; start < 2; start++)
        {
            File.Delete(file);
            using var server = new TestServer(folder.Path);
            Assert.Equal((player, 2), (LogIn(server).user_key, Counter(server, player)));
        }
    }

    /// <summary>A full disk tells itself in the last statement of several, and the first of them gives a row.</summary>
    [Fact]
    public void A_statement_that_fails_behind_one_with_rows_is_noticed()
    {
        using var database = new Database(file: null);
        Assert.Throws<SqliteException>(() => database.Do("PRAGMA journal_mode; INSERT INTO nowhere VALUES (1)"));
    }

    /// <summary>What can become of the files of a save that has been played up to 2.</summary>
    public enum Harm
    {
        BothAreDeleted,
        BothAreEmptied,
        FolderIsDeleted,
        OlderSaveIsMovedHere,
        OlderSaveIsWrittenOver,
        OtherSaveIsMovedHere,
        EmptyGameIsMovedHere,
    }

    /// <summary>
    /// A save with an account is played rather than one without. If both have one, the game goes on with the save that is open or, at the start, with the one
    /// that now has the save's name.
    /// </summary>
    /// <param name="harm">What happens.</param>
    /// <param name="isOpen">Whether it happens during play.</param>
    /// <param name="played">The account that goes on, and how far it has come.</param>
    /// <param name="kept">The one that is kept, if any.</param>
    /// <param name="told">What the player reads.</param>
    [Theory]
    [InlineData(Harm.BothAreDeleted, true, "Cinder 2", null, null)]
    [InlineData(Harm.BothAreEmptied, true, "Cinder 2", null, null)]
    [InlineData(Harm.FolderIsDeleted, true, "Cinder 2", null, null)]
    [InlineData(Harm.OlderSaveIsMovedHere, true, "Cinder 2", "Cinder 1", "mishap_save_second")]
    [InlineData(Harm.OlderSaveIsWrittenOver, true, "Cinder 2", "Cinder 1", "mishap_save_second")]
    [InlineData(Harm.OtherSaveIsMovedHere, true, "Cinder 2", "Sorrel 5", "mishap_save_second")]
    [InlineData(Harm.EmptyGameIsMovedHere, true, "Cinder 2", null, null)]
    [InlineData(Harm.OlderSaveIsMovedHere, false, "Cinder 1", "Cinder 2", "mishap_save_older")]
    [InlineData(Harm.OtherSaveIsMovedHere, false, "Sorrel 5", "Cinder 2", "mishap_save_other")]
    [InlineData(Harm.EmptyGameIsMovedHere, false, "Cinder 2", null, "mishap_save_restored")]
    public void Of_two_saves_the_right_one_is_played_and_the_other_one_is_kept(Harm harm, bool isOpen, string played, string? kept, string? told)
    {
        Errors.Allow("is damaged");
        using var elsewhere = new TemporaryFolder();
        string older = Path.Combine(elsewhere.Path, "older");
        using var server = new TestServer(folder.Path);
        int player = server.Join(Member, Name);
        SetCounter(server, player, 1);
        server.Restart();
        File.Copy(Save, older);
        server.Restart();
        SetCounter(server, player, 2);
        if (isOpen)
        {
            Cause(harm, older);
        }
        else
        {
            server.Restart(() => Cause(harm, older));
        }

        for (int start = 0; start < 2; start++)
        {
            Tov_NetUserCheck.ResultInfo account = LogIn(server);
            Assert.Equal(played, $"{account.nickname} {Counter(server, account.user_key)}");
            server.Restart();
        }

        Assert.Equal(told == null ? [] : [told], server.Told);
        Assert.Equal(kept, kept == null ? null : Look($"{Save}.before-1"));
    }

    [Fact]
    public void Whoever_puts_the_newer_save_back_is_not_advised_to_do_so_again()
    {
        using var elsewhere = new TemporaryFolder();
        string older = Path.Combine(elsewhere.Path, "older");
        using var server = new TestServer(folder.Path);
        int player = server.Join(Member, Name);
        server.Restart(() => File.Copy(Save, older));
        SetCounter(server, player, 2);
        server.Restart(() => Cause(Harm.OlderSaveIsMovedHere, older));

        // The older one is even played for a while.
        Array.ForEach([10, 20, 30], step => SetCounter(server, player, step));
        server.Restart(() => File.Move($"{Save}.before-1", Save, overwrite: true));
        Assert.Equal(2, Counter(server, player));
        Assert.Equal(["mishap_save_older", "mishap_save_turn"], server.Told);
    }

    [Fact]
    public void A_save_that_comes_just_before_the_end_is_told_at_the_next_start()
    {
        using var server = new TestServer(folder.Path);
        int player = server.Join(Member, Name);
        server.Restart();
        SetCounter(server, player, 2);
        Cause(Harm.OtherSaveIsMovedHere, other: "");
        server.Restart(() => Assert.Empty(server.Told));
        Assert.Equal(2, Counter(server, player));
        Assert.Equal(["mishap_save_second"], server.Told);
        Assert.Equal("Sorrel 5", Look($"{Save}.before-1"));
    }

    [Theory]
    [InlineData(null, Label = "a new folder")]
    [InlineData(".damaged-1", Label = "a folder with a trace of an account")]
    public void An_empty_file_begins_a_new_game_without_a_word_only_in_a_new_folder(string? trace)
    {
        File.WriteAllBytes(Save, []);
        if (trace != null)
        {
            File.WriteAllText(Save + trace, "");
        }

        using var server = new TestServer(folder.Path);
        Assert.Equal(0, LogIn(server).user_key);
        Assert.Equal(trace == null ? [] : ["mishap_save_gone"], server.Told);
    }

    /// <summary>Whoever has begun on a new computer and only then copies the save there.</summary>
    [Theory]
    [InlineData(false, Label = "moved")]
    [InlineData(true, Label = "written over the empty one")]
    public void A_save_that_comes_while_an_empty_game_is_open_is_played(bool isWrittenOver)
    {
        using var server = new TestServer(folder.Path);
        Assert.Equal(0, LogIn(server).user_key);
        Cause(isWrittenOver ? Harm.OlderSaveIsWrittenOver : Harm.OlderSaveIsMovedHere, MakeSave());
        Assert.Equal("Sorrel", LogIn(server).nickname);
        Assert.Empty(Directory.GetFiles(folder.Path, "*.before-*"));
    }

    [Fact]
    public void While_two_computers_play_a_synced_save_each_keeps_one_file_of_the_other()
    {
        using var elsewhere = new TemporaryFolder();
        using var here = new TestServer(folder.Path);
        int player = here.Join(Member, Name);
        here.Restart(() => File.Copy(Save, Path.Combine(elsewhere.Path, "server.db")));
        using var there = new TestServer(elsewhere.Path);
        for (int step = 1; step <= 3; step++)
        {
            SetCounter(here, player, step);
            SetCounter(there, player, 10 + step);
            there.Restart();
            File.Copy(Path.Combine(elsewhere.Path, "server.db"), $"{Save}.synced");
            File.Move($"{Save}.synced", Save, overwrite: true);
        }

        Assert.Equal(3, Counter(here, player));
        Assert.Equal(["mishap_save_second"], here.Told);
        Assert.Equal([$"{Save}.before-1"], Directory.GetFiles(folder.Path, "*.before-*"));
        Assert.Equal($"{Name} 13", Look($"{Save}.before-1"));
    }

    [Fact]
    public void A_link_is_followed_to_the_save()
    {
        using var synced = new TemporaryFolder();
        string target = Path.Combine(synced.Path, "tov.db");
        File.Move(MakeSave(), target);
        File.CreateSymbolicLink(Save, target);
        using (var server = new TestServer(folder.Path))
        {
            SetCounter(server, LogIn(server).user_key, 6);

            // A program that copies files puts another one in the place of the old one.
            File.Copy(target, $"{target}.new");
            File.Move($"{target}.new", target, overwrite: true);
            SetCounter(server, LogIn(server).user_key, 7);
            Assert.Empty(server.Told);
        }

        Assert.Equal(target, new FileInfo(Save).LinkTarget);
        Assert.Equal("Sorrel 7", Look(target));

        // What was replaced during play lies beside the file itself, and comes back when nothing else is left.
        Errors.Expect("was missing");
        File.Move(target, $"{target}.{SaveRecovery.Replaced}-1", overwrite: true);
        File.Delete($"{Save}.good");
        using var later = new TestServer(folder.Path);
        Assert.Equal("Sorrel", LogIn(later).nickname);
    }

    [Fact]
    public void The_save_that_was_replaced_last_comes_back_when_nothing_else_is_left()
    {
        Errors.Expect("was missing");
        using var server = new TestServer(folder.Path);
        server.Join(Member, Name);
        server.Restart(() => File.Move(MakeSave(), Save, overwrite: true));
        Assert.Equal("Sorrel", LogIn(server).nickname);
        server.Restart(() => Cause(Harm.BothAreDeleted, other: ""));
        Assert.Equal(Name, LogIn(server).nickname);
    }

    /// <summary>Whoever reads that nothing was stored presses again, and must not pay twice.</summary>
    [Fact]
    public void A_request_that_is_refused_while_the_folder_is_out_of_reach_changes_nothing()
    {
        Errors.Expect("already exists");
        string away = $"{folder.Path}.away";
        using var server = new TestServer(folder.Path);
        int player = server.Join(Member, Name);

        // A new account is copied at once, on another thread. After a restart none of that is still to come.
        server.Restart();
        SetCounter(server, player, 1);
        Directory.Move(folder.Path, away);
        File.WriteAllText(folder.Path, "");
        Assert.Equal(Tov_NetErrorCode.NOT_STORED, server.Ask(new Tov_NetTutorialSetting { data = { tutorial = 2 } }, player).Result);
        File.Delete(folder.Path);
        Directory.Move(away, folder.Path);
        Assert.Equal(1, Counter(server, player));
    }

    [Fact]
    public async Task A_backup_that_is_put_back_after_a_crash_is_played_as_it_was()
    {
        // The program is killed each time, so it can't tidy up.
        int player;
        using (var server = new ServerProcess(folder.Path))
        {
            player = (await server.Ask(new Tov_UserConnect { data = { zp_key = Member, nickname = Name } }))!.user_key;
            await server.Ask(new Tov_NetTutorialSetting { data = { tutorial = 1 } }, player);
        }

        string backup = $"{Save}.mine";
        File.Copy(Save, backup);
        using (var server = new ServerProcess(folder.Path))
        {
            await server.Ask(new Tov_NetTutorialSetting { data = { tutorial = 2 } }, player);

            // A new account is copied at once, with everything else.
            DateTime before = File.GetLastWriteTimeUtc($"{Save}.good");
            await server.Ask(new Tov_UserConnect { data = { zp_key = "8", nickname = "Sorrel" } });
            await WaitUntil(() => File.GetLastWriteTimeUtc($"{Save}.good") > before);
            await server.Ask(new Tov_NetTutorialSetting { data = { tutorial = 3 } }, player);
        }

        File.Copy(backup, Save, overwrite: true);
        using (var server = new TestServer(folder.Path))
        {
            Assert.Equal((player, 1), (LogIn(server).user_key, Counter(server, player)));
        }

        // What the backup has replaced can be put back in turn, and then the backup's state is kept.
        Assert.Equal($"{Name} 2", Look($"{Save}.before-1"));
        File.Copy($"{Save}.before-1", Save, overwrite: true);
        using (var server = new TestServer(folder.Path))
        {
            Assert.Equal(2, Counter(server, player));
        }

        Assert.Equal($"{Name} 1", Look($"{Save}.before-2"));
    }

    /// <summary>SQLite notes what a change replaces, and takes the change back after a crash. The notes must not reach another save.</summary>
    [Theory]
    [InlineData(false, 2, Label = "the save that the notes belong to")]
    [InlineData(true, 1, Label = "a backup that was put in its place")]
    public void A_change_that_was_broken_off_is_taken_back_from_its_own_save_only(bool isBackup, int expected)
    {
        string notes = $"{Save}-journal", backup = $"{Save}.mine", broken = $"{Save}.broken";
        int player;
        using (var server = new TestServer(folder.Path))
        {
            player = server.Join(Member, Name);
            SetCounter(server, player, 1);
            server.Restart();
            File.Copy(Save, backup);
            SetCounter(server, player, 2);
        }

        // As if the program were killed when the change has reached the file, but doesn't count yet. Only a change that is larger than SQLite's memory gets
        // there so early.
        using (var database = Database.AsItIs(Save))
        {
            database.Do("PRAGMA cache_size = 1");
            database.Do("BEGIN");
            database.Do($"PRAGMA application_id = {SaveHeader.ChangesOf(Save) + 1}");
            database.Do("UPDATE part SET text = replace(text, '\"tutorial\":2', '\"tutorial\":3') WHERE name = 'standing'");
            database.Do("UPDATE part SET text = text || hex(zeroblob(5000)) WHERE name <> 'standing'");
            File.Copy(Save, broken);
            File.Copy(notes, $"{broken}-journal");
        }

        File.Copy(isBackup ? backup : broken, Save, overwrite: true);
        File.Copy($"{broken}-journal", notes, overwrite: true);
        using var next = new TestServer(folder.Path);
        Assert.Equal(expected, Counter(next, player));
    }

    [Fact]
    public void A_second_program_can_not_write_even_without_the_lock_of_the_folder()
    {
        Errors.Expect("database is locked");
        using var first = new TestServer(folder.Path);
        int player = first.Join(Member, Name);
        using (var second = new TestServer(folder.Path))
        {
            Assert.Equal(Tov_NetErrorCode.NOT_STORED, second.Ask(new Tov_UserGame(), player).Result);
        }

        SetCounter(first, player, 1);
        Assert.Equal(1, Counter(first, player));
    }

    [Fact]
    public void A_save_of_a_newer_version_is_refused_and_left_alone()
    {
        Errors.Expect("has version 99");
        using (var server = new TestServer(folder.Path))
        {
            server.Join(Member, Name);
        }

        using (var database = Database.AsItIs(Save))
        {
            database.Do("PRAGMA user_version = 99");
        }

        byte[] before = File.ReadAllBytes(Save);
        Assert.Equal(99, SaveFile.FindNewerVersion(folder.Path));
        using (var server = new TestServer(folder.Path))
        {
            Assert.Equal(Tov_NetErrorCode.NOT_STORED, server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = Member } }).Result);
        }

        Assert.Equal(before, File.ReadAllBytes(Save));

        // Its copy would take the place of an empty file, so that is refused too.
        File.Move(Save, $"{Save}.good", overwrite: true);
        File.WriteAllBytes(Save, []);
        Assert.Equal(99, SaveFile.FindNewerVersion(folder.Path));
    }

    [Fact]
    public void A_first_start_that_was_broken_off_is_no_damage()
    {
        using (var database = Database.AsItIs(Save))
        {
            // The file has its first page, and no table yet.
            database.Do("PRAGMA journal_mode = WAL");
        }

        Assert.NotEqual(0, new FileInfo(Save).Length);
        using var server = new TestServer(folder.Path);
        Assert.InRange(server.Join(Member, Name), 1, int.MaxValue);
        Assert.Empty(Directory.GetFiles(folder.Path, "*.damaged-*"));
    }

    private static void SetCounter(TestServer server, int player, int value) =>
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetTutorialSetting { data = { tutorial = value } }, player).Result);

    /// <summary>The tutorial word serves as a counter, since a client may set it to any number.</summary>
    private static int Counter(TestServer server, int player) => server.Load(player).User!.tutorial;

    private static Tov_NetUserCheck.ResultInfo LogIn(TestServer server) =>
        server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = Member } }).Answer;

    /// <summary>The account in a file, and its counter.</summary>
    private static string Look(string file)
    {
        using var elsewhere = new TemporaryFolder();
        File.Copy(file, Path.Combine(elsewhere.Path, "server.db"));
        using var server = new TestServer(elsewhere.Path);
        Tov_NetUserCheck.ResultInfo account = LogIn(server);
        return $"{account.nickname} {Counter(server, account.user_key)}";
    }

    private static async Task WaitUntil(Func<bool> isTrue)
    {
        while (!isTrue())
        {
            await Task.Delay(50, TestContext.Current.CancellationToken);
        }
    }

    /// <summary>Makes a save on another computer, with an account that has come up to 5, or none.</summary>
    private string MakeSave(bool hasAccount = true)
    {
        using var elsewhere = new TemporaryFolder();
        using (var server = new TestServer(elsewhere.Path))
        {
            if (hasAccount)
            {
                SetCounter(server, server.Join(Member, "Sorrel"), 5);
            }
            else
            {
                LogIn(server);
            }
        }

        string save = $"{folder.Path}.made";
        File.Move(Path.Combine(elsewhere.Path, "server.db"), save);
        return save;
    }

    /// <param name="harm">What happens.</param>
    /// <param name="other">The older save, for what needs one.</param>
    private void Cause(Harm harm, string other)
    {
        switch (harm)
        {
            case Harm.BothAreDeleted:
                File.Delete(Save);
                File.Delete($"{Save}.good");
                break;
            case Harm.BothAreEmptied:
                File.WriteAllBytes(Save, []);
                File.WriteAllBytes($"{Save}.good", []);
                break;
            case Harm.FolderIsDeleted:
                Directory.Delete(folder.Path, recursive: true);
                break;
            case Harm.OlderSaveIsMovedHere:
                File.Move(other, Save, overwrite: true);
                break;
            case Harm.OlderSaveIsWrittenOver:
                File.WriteAllBytes(Save, File.ReadAllBytes(other));
                File.Delete(other);
                break;
            case Harm.OtherSaveIsMovedHere or Harm.EmptyGameIsMovedHere:
                File.Move(MakeSave(hasAccount: harm == Harm.OtherSaveIsMovedHere), Save, overwrite: true);
                break;
        }
    }
}
