using System.IO.Compression;
using System.Text;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class PatchTests : IDisposable
{
    /// <summary>What <see cref="Check"/> gives when there is no list that can be read.</summary>
    private const float NoList = -1;

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FileServer server = new();
    private readonly Stage stage;
    private readonly Tov_PatchManager patch;

    public PatchTests()
    {
        stage = new Stage(new StageSetup { DataFolder = Path.Combine(folder, "data"), Seed = 1, IsScripted = true });
        patch = Tov_GameManager.Instance.PatchManager;
        patch.url = server.Address;
        Tov_GameManager.Instance.cdnVersion = 7;
        server.Files["a.zip"] = Archive(("a", "first"));
        server.Files["b.zip"] = Archive(("b", "second"));

        // The first one is listed with one megabyte, and the second one with two.
        Offer("a.zip", "b.zip");
    }

    /// <summary>The folder for version 100 of the client and version 7 of the content.</summary>
    private string VersionFolder => Path.Combine(patch.PatchFilePath, "100-007");

    public void Dispose()
    {
        stage.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_broken_download_goes_on_where_it_stopped()
    {
        Errors.Expect("Error while Downloading Data: 100-007/Android/b.zip");

        // The folder of an older version is cleared away, but not before the new one is whole.
        string old = Directory.CreateDirectory(Path.Combine(patch.PatchFilePath, "100-006", "deeper")).FullName;
        File.WriteAllText(Path.Combine(old, "left"), "over");
        server.Broken = "b.zip";
        Assert.Equal(3, Check());
        Assert.Equal(PatchProblem.Connection, Download());
        Assert.Equal(["a.zip", "versionInfo"], Directory.GetFiles(VersionFolder).Select(Path.GetFileName).Order());
        Assert.Null(Unpacked("a"));
        Assert.True(Directory.Exists(old));

        server.Broken = null;
        server.Asked.Clear();
        Assert.Equal(2, Check());
        Assert.Equal(PatchProblem.None, Download());
        Assert.Equal(["versionInfo", "b.zip"], server.Asked);
        Assert.Equal(("first", "second"), (Unpacked("a"), Unpacked("b")));
        Assert.Equal(["100-007", "bundles"], Directory.GetDirectories(patch.PatchFilePath).Select(Path.GetFileName).Order());
        Assert.Equal((0, false), (Check(), patch.IsUnfinished));
    }

    [Fact]
    public void A_download_goes_on_when_the_player_goes_back_to_the_title()
    {
        Check();
        patch.DowloadStart();

        // The title begins with this.
        patch.Reset();
        Assert.True(stage.RunUntil(() => patch.patchDone));
        Assert.Equal((PatchProblem.None, "first", "second"), (patch.Problem, Unpacked("a"), Unpacked("b")));
        Assert.Equal(["a.zip", "b.zip", "versionInfo"], Directory.GetFiles(VersionFolder).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void What_was_fetched_but_not_unpacked_is_unpacked_later()
    {
        Check();
        Download();

        // These are the files of a program that was ended while it unpacked the first archive.
        File.Delete(Path.Combine(patch.bundlePath, "a"));
        File.WriteAllText(Path.Combine(patch.PatchFilePath, "unfinished"), "");
        Assert.Equal((0, true), (Check(), patch.IsUnfinished));
        Assert.Equal((PatchProblem.None, "first"), (Download(), Unpacked("a")));
        Assert.False(patch.IsUnfinished);
    }

    [Fact]
    public void A_new_version_fetches_only_what_has_changed()
    {
        Check();
        Download();
        Tov_GameManager.Instance.cdnVersion = 8;
        server.Files["b.zip"] = Archive(("b", "third"));
        Offer("a.zip", "b.zip");
        server.Asked.Clear();
        Assert.Equal((2, PatchProblem.None), (Check(), Download()));
        Assert.Equal(["versionInfo", "b.zip"], server.Asked);
        Assert.Equal(("first", "third"), (Unpacked("a"), Unpacked("b")));
    }

    /// <summary>The archive is cut off, or two of its bytes are zeros. Both happen to files that hadn't all reached the disk when the power went.</summary>
    [Theory]
    [InlineData(true, Label = "cut off")]
    [InlineData(false, Label = "two zeros")]
    public void An_archive_with_a_gap_is_fetched_again(bool isCutOff)
    {
        Errors.Expect("b.zip is damaged");
        byte[] whole = server.Files["b.zip"];
        byte[] damaged = [.. whole];
        damaged.AsSpan(whole.AsSpan().IndexOf("second"u8), 2).Clear();
        server.Files["b.zip"] = isCutOff ? damaged[..(whole.Length / 2)] : damaged;
        Check();
        Assert.Equal(PatchProblem.Damage, Download());
        server.Files["b.zip"] = whole;
        Assert.Equal(2, Check());
        Assert.Equal((PatchProblem.None, "second"), (Download(), Unpacked("b")));
    }

    [Fact]
    public void Nothing_leaves_its_folder()
    {
        Errors.Expect("which is no plain file name", "that leaves its folder");

        // The absolute paths lead to the test's own folder, where the search below would find what got there.
        Offer("a.zip", "../c.zip", "..\\c.zip", Path.Combine(folder, "c.zip"), "..");
        server.Files["a.zip"] = Archive(("a", "first"), ("../../escaped", "no"), ("..\\escaped", "no"), (Path.Combine(folder, "escaped"), "no"));
        server.Files["c.zip"] = Archive(("c", "no"));

        // Of the five names only the first one is a plain file name.
        Assert.Equal(1, Check());
        Assert.Equal((PatchProblem.None, "first"), (Download(), Unpacked("a")));
        string[] files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        Assert.DoesNotContain(files, static file => file.EndsWith("escaped", StringComparison.Ordinal) || file.EndsWith("c.zip", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("""{"appVersion": 100, "FileList": []}""")]
    [InlineData(null)]
    public void A_list_that_makes_no_sense_or_is_missing_is_told_and_the_next_one_counts(string? list)
    {
        Errors.Allow("The list of the content is damaged", "404 (Not Found)");
        server.Files.Remove("versionInfo");
        if (list != null)
        {
            server.Files["versionInfo"] = Encoding.UTF8.GetBytes(list);
        }

        Assert.Equal(NoList, Check());
        Offer("a.zip", "b.zip");
        Assert.Equal(3, Check());
    }

    [Fact]
    public void The_answer_for_a_file_that_the_server_lacks_is_not_kept_as_that_file()
    {
        Errors.Expect("404 (Not Found)");
        Offer("a.zip", "gone.zip");
        Check();
        Assert.Equal(PatchProblem.Connection, Download());
        Assert.False(File.Exists(Path.Combine(VersionFolder, "gone.zip")));
    }

    private static byte[] Archive(params (string Name, string Text)[] entries)
    {
        using var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach ((string name, string text) in entries)
            {
                using var writer = new StreamWriter(archive.CreateEntry(name, CompressionLevel.NoCompression).Open());
                writer.Write(text);
            }
        }

        return bytes.ToArray();
    }

    /// <summary>Lets the server list these files, the first with one megabyte, the second with two, and so on.</summary>
    private void Offer(params string[] names)
    {
        var files = names.Select((name, i) => new PatchFileInfo { filename = name, size = i + 1, version = SumOf(name) });
        var list = new PatchList { appVersion = 100, FileList = [new PatchInfo { FileList = [.. files] }] };
        server.Files["versionInfo"] = Encoding.UTF8.GetBytes(Wire.Write(list));
    }

    /// <summary>The checksum of the first file in an archive, by which the client knows whether the archive has changed.</summary>
    private int SumOf(string name)
    {
        using var archive = new ZipArchive(new MemoryStream(server.Files.GetValueOrDefault(name) ?? Archive(("none", ""))));
        return unchecked((int)archive.Entries[0].Crc32);
    }

    /// <summary>Asks for the list, and gives the megabytes that are missing by it, or <see cref="NoList"/>.</summary>
    private float Check()
    {
        float? size = null;
        patch.actionCheckDownSize = megabytes => size = megabytes;
        patch.actionCheckFailed = () => size = NoList;
        patch.CheckFileInfo();
        Assert.True(stage.RunUntil(() => size != null));
        return size!.Value;
    }

    /// <summary>Fetches and unpacks what the last check has found missing.</summary>
    private PatchProblem Download()
    {
        patch.DowloadStart();
        Assert.True(stage.RunUntil(() => patch.patchDone));
        return patch.Problem;
    }

    /// <summary>The text of an unpacked file, or null if there is none.</summary>
    private string? Unpacked(string name)
    {
        string path = Path.Combine(patch.bundlePath, name);
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }
}
