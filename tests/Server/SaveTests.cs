using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.App;
using Xunit;

namespace Tests.Server;

/// <summary>What can become of the files of a save. Whatever it is, the account comes back.</summary>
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

    [Fact]
    public void A_save_that_is_replaced_during_play_goes_on_and_the_other_one_is_kept()
    {
        using (var server = new TestServer(folder.Path))
        {
            int player = server.Join(Member, Name);
            SetCounter(server, player, 1);
            File.Copy(Save, $"{Save}.synced");
            SetCounter(server, player, 2);
            File.Move($"{Save}.synced", Save, overwrite: true);
            SetCounter(server, player, 3);
            Assert.Equal(3, Counter(server, player));
        }

        Assert.Equal((Name, 3), Look(Save));
        Assert.Equal((Name, 1), Look($"{Save}.before-1"));
    }

    /// <summary>Whoever reads that nothing was stored presses again, and must not pay twice.</summary>
    [Fact]
    public void A_request_that_is_refused_while_the_drive_is_gone_changes_nothing()
    {
        Errors.Expect("is gone");
        using var drive = new TemporaryFolder();
        int player;
        using (var server = new TestServer(folder.Path))
        {
            player = server.Join(Member, Name);

            // A new account is copied at once, on another thread. After a restart none of that is still to come.
            server.Restart();
            SetCounter(server, player, 1);
            Move(folder.Path, drive.Path);
            Assert.Equal(Tov_NetErrorCode.NOT_STORED, server.Ask(new Tov_NetTutorialSetting { data = { tutorial = 2 } }, player).Result);
            Move(drive.Path, folder.Path);
            Assert.Equal(1, Counter(server, player));

            // Where the drive was, the server leaves no files when it ends.
            Move(folder.Path, drive.Path);
        }

        Assert.Empty(Directory.GetFiles(folder.Path));

        static void Move(string from, string to) =>
            Array.ForEach(Directory.GetFiles(from), file => File.Move(file, Path.Combine(to, Path.GetFileName(file))));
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
        Assert.Equal((Name, 2), Look($"{Save}.before-1"));
        File.Copy($"{Save}.before-1", Save, overwrite: true);
        using (var server = new TestServer(folder.Path))
        {
            Assert.Equal(2, Counter(server, player));
        }

        Assert.Equal((Name, 1), Look($"{Save}.before-2"));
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
    private static (string Name, int Counter) Look(string file)
    {
        using var elsewhere = new TemporaryFolder();
        File.Copy(file, Path.Combine(elsewhere.Path, "server.db"));
        using var server = new TestServer(elsewhere.Path);
        Tov_NetUserCheck.ResultInfo account = LogIn(server);
        return (account.nickname, Counter(server, account.user_key));
    }

    private static async Task WaitUntil(Func<bool> isTrue)
    {
        while (!isTrue())
        {
            await Task.Delay(50, TestContext.Current.CancellationToken);
        }
    }
}
