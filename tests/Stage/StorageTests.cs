/*
 * Checks what a stage and a log keep on disk: preferences, alarms, content packages and the log of
 * a run. Each test works in a temporary folder of its own, which Dispose deletes with its content.
 * A restart is played by closing one stage and opening another on the same folder. Several tests
 * put a damaged, locked or missing file there first, and check that the game goes on, that the
 * fault is told, and that the player's data is not lost. They name the errors they provoke with
 * Errors.Expect before they provoke them.
 */
using System.IO.Compression;
using System.Text;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class StorageTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("storage").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Preferences_and_alarms_are_there_after_a_restart()
    {
        // The block closes this stage before the next one opens the same folder, so the second has
        // nothing but the files to go by.
        using (Stage stage = Open())
        {
            stage.Preferences.Set("volume", 1f);
            stage.Preferences.Set("count", 3);
            stage.Preferences.Set("name", "토브");
            stage.Device.Alarms.Set(new Alarm(1, new DateTime(2030, 1, 1), "title", "text"));
        }

        using Stage again = Open();
        Assert.Equal((1f, 3, "토브"), (again.Preferences.GetFloat("volume"), again.Preferences.GetInt("count"), again.Preferences.GetText("name")));
        Assert.Equal("title", Assert.Single(again.Device.Alarms.All).Title);
        // The calendar is set to the day after the alarm, before the first frame runs, so that the
        // alarm is due in that frame.
        again.Clock.Calendar = static () => new DateTime(2030, 1, 2);
        var rung = new List<string>();
        again.Device.Alarms.Rang += alarm => rung.Add(alarm.Text);
        again.RunFrame();
        Assert.Equal(["text"], rung);
    }

    [Theory]
    [InlineData(AlarmFate.Waits, 1)]
    [InlineData(AlarmFate.IsDropped, 0)]
    public void An_alarm_that_must_not_ring_waits_or_is_dropped(AlarmFate fate, int left)
    {
        using Stage stage = Open();
        stage.Device.Alarms.Decide = () => fate;
        stage.Device.Alarms.Rang += static _ => Assert.Fail("It rang.");
        // The default time is the earliest there is, so the alarm is due at once and nothing but
        // the decision keeps it from ringing.
        stage.Device.Alarms.Set(new Alarm(1, default, "title", "text"));
        stage.RunFrame();
        Assert.Equal(left, stage.Device.Alarms.All.Count);
    }

    [Fact]
    public void Alarms_that_cant_be_read_at_the_start_are_not_written_over()
    {
        Errors.Expect("alarms.json can't be read");
        using (Stage stage = Open())
        {
            stage.Device.Alarms.Set(new Alarm(1, new DateTime(2030, 1, 1), "old", ""));
        }

        // Another program holds the file while the game starts, and lets it go before the game sets an alarm.
        using (var inUse = new FileStream(Path.Combine(folder, "alarms.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (Stage stage = Open())
        {
            // From here on the file could be written again. What protects the old alarm is that
            // the stage couldn't read the file when it started. The using block disposes the
            // stream once more at its end, which does nothing.
            inUse.Dispose();
            stage.Device.Alarms.Set(new Alarm(2, new DateTime(2030, 1, 1), "new", ""));
        }

        using Stage again = Open();
        Assert.Equal("old", Assert.Single(again.Device.Alarms.All).Title);
    }

    [Fact]
    public void Damaged_files_are_set_aside_and_the_game_starts()
    {
        Errors.Expect("preferences.json are damaged");
        string file = Path.Combine(folder, "preferences.json");
        // The text ends in the middle of a number, as it would if writing had been interrupted.
        const string CutOff = """{"volume": 0.""";
        File.WriteAllText(file, CutOff);
        using Stage stage = Open();
        Assert.False(stage.Preferences.Has("volume"));
        // The damaged text is kept unchanged under a name with a number, so that it can still be
        // looked into after the game writes new preferences.
        Assert.Equal(CutOff, File.ReadAllText(file + ".damaged-1"));
    }

    [Fact]
    public void A_missing_or_damaged_package_is_told_by_name_and_gives_nothing()
    {
        Errors.Expect("broken can't be opened", "missing can't be opened");
        File.WriteAllText(Path.Combine(folder, "broken"), "no archive");
        using var stage = new Stage(new StageSetup { ContentFolder = folder });
        var lines = new List<string>();
        stage.Logged += (_, line, _) => lines.Add(line);
        Assert.Null(stage.Packages.Open("broken"));
        Assert.Null(stage.Packages.Open("missing"));
        // Opening gives null instead of throwing, so the log is where one learns which package
        // failed. Each failure gives exactly one line.
        Assert.Collection(lines, static line => Assert.Contains("broken", line), static line => Assert.Contains("missing", line));
    }

    [Fact]
    public void A_damaged_asset_is_told_once_when_another_thread_reads_it()
    {
        Errors.Expect("walk is damaged");
        // The block closes the archive before the stage opens it, since a zip file gets its
        // directory only then. The entry lies under animation/, while the test asks for "walk":
        // the folder comes from the type of the asset.
        using (ZipArchive archive = ZipFile.Open(Path.Combine(folder, "hero"), ZipArchiveMode.Create))
        {
            using Stream entry = archive.CreateEntry("animation/walk").Open();
            entry.Write("no graph"u8);
        }

        using var stage = new Stage(new StageSetup { ContentFolder = folder });
        // The event can come from the thread that reads the asset, hence the interlocked count. It
        // must have been raised by the time Asset gives its null, because the count is compared
        // straight after.
        int told = 0;
        stage.Packages.Damaged += () => Interlocked.Increment(ref told);
        Assert.Null(stage.Packages.Open("hero")!.GetLater<AnimationGraph>("walk").Asset);
        Assert.Equal(1, told);
    }

    [Fact]
    public void A_package_that_was_replaced_is_read_anew_although_its_date_is_the_same()
    {
        Errors.Expect("title can't be opened");
        using var stage = new Stage(new StageSetup { ContentFolder = folder });
        Write("no archive"u8.ToArray());
        Assert.Null(stage.Packages.Open("title"));
        // A failed attempt to open is not remembered: the valid file is found without a call of
        // Forget.
        Write(Package("first"));
        Assert.Equal("first", stage.Packages.Open("title")!.Get<string>("line"));
        Write(Package("second"));
        // The date can't show that the file has changed, so Forget has to drop the package that
        // was opened from this folder before the next one is read.
        stage.Packages.Forget(folder);
        Assert.Equal("second", stage.Packages.Open("title")!.Get<string>("line"));

        // Each version of the package has the same date.
        void Write(byte[] content)
        {
            string file = Path.Combine(folder, "title");
            File.WriteAllBytes(file, content);
            File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);
        }

        static byte[] Package(string line)
        {
            using var bytes = new MemoryStream();
            // The archive writes its directory when it is disposed, so the bytes are taken after
            // this block. ToArray still works on the stream that the archive has closed.
            using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
            {
                using Stream entry = archive.CreateEntry("text/line").Open();
                entry.Write(Encoding.UTF8.GetBytes(line));
            }

            return bytes.ToArray();
        }
    }

    [Fact]
    public void A_log_that_is_full_of_errors_still_takes_the_end_of_the_run()
    {
        string path = Path.Combine(folder, "log.txt");
        using (LogFile log = LogFile.Open(path)!)
        {
            // This is 8,388,608 letters, so the first error alone uses up the room for errors.
            const int Full = 8 << 20;
            log.Write(LogKind.Error, new string('x', Full), trace: "");
            log.Write(LogKind.Error, "one too many", trace: "");
            // The error before this one is dropped, but an entry that ends the run is still
            // written, and so is the note after it. The collection below therefore has three lines
            // and not four.
            log.Write(LogKind.Exception, "the cause", trace: "", endsRun: true);
            log.Note("the end");
        }

        Assert.Collection(
            File.ReadLines(path),
            static line => Assert.Contains("xxx", line),
            static line => Assert.Contains("the cause", line),
            static line => Assert.EndsWith("the end", line));
    }

    /// <summary>
    /// Opens a stage that keeps its data in the folder of this test. Calling it again after the
    /// first stage is disposed stands for a restart.
    /// </summary>
    private Stage Open() => new(new StageSetup { DataFolder = folder });
}
