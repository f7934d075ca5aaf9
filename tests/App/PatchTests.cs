using System.IO.Compression;
using System.Text;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class PatchTests : IDisposable
{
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
        Offer("a.zip", "b.zip");
    }

    private string Version => Path.Combine(patch.PatchFilePath, "100-007");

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
        string old = Directory.CreateDirectory(Path.Combine(patch.PatchFilePath, "100-006", "deeper")).FullName;
        File.WriteAllText(Path.Combine(old, "left"), "over");
        server.Broken = "b.zip";
        Assert.Equal(3, Missing());
        Assert.Equal(PatchProblem.Connection, Run());
        Assert.Equal(["a.zip", "versionInfo"], Directory.GetFiles(Version).Select(Path.GetFileName).Order());
        Assert.Null(Unpacked("a"));

        server.Broken = null;
        server.Asked.Clear();
        Assert.Equal(2, Missing());
        Assert.Equal(PatchProblem.None, Run());
        Assert.Equal(["versionInfo", "b.zip"], server.Asked);
        Assert.Equal(("first", "second"), (Unpacked("a"), Unpacked("b")));
        Assert.Equal(["100-007", "bundles"], Directory.GetDirectories(patch.PatchFilePath).Select(Path.GetFileName).Order());
        Assert.Equal((0, false), (Missing(), patch.IsUnfinished));
    }

    [Fact]
    public void A_download_goes_on_when_the_player_goes_back_to_the_title()
    {
        Missing();
        patch.DowloadStart();
        patch.Reset();
        Assert.True(stage.RunUntil(() => patch.patchDone));
        Assert.Equal((PatchProblem.None, "first", "second"), (patch.Problem, Unpacked("a"), Unpacked("b")));
        Assert.Equal(["a.zip", "b.zip", "versionInfo"], Directory.GetFiles(Version).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void What_was_fetched_but_not_unpacked_is_unpacked_later()
    {
        Missing();
        Run();
        File.Delete(Path.Combine(patch.bundlePath, "a"));
        File.WriteAllText(Path.Combine(patch.PatchFilePath, "unfinished"), "");
        Assert.Equal((0, true), (Missing(), patch.IsUnfinished));
        Assert.Equal((PatchProblem.None, "first"), (Run(), Unpacked("a")));
        Assert.False(patch.IsUnfinished);
    }

    [Fact]
    public void A_new_version_fetches_only_what_has_changed()
    {
        Missing();
        Run();
        Tov_GameManager.Instance.cdnVersion = 8;
        server.Files["b.zip"] = Archive(("b", "third"));
        Offer("a.zip", "b.zip");
        server.Asked.Clear();
        Assert.Equal((2, PatchProblem.None), (Missing(), Run()));
        Assert.Equal(["versionInfo", "b.zip"], server.Asked);
        Assert.Equal(("first", "third"), (Unpacked("a"), Unpacked("b")));
    }

    /// <summary>Both happen to files that hadn't all reached the disk when the power went.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_archive_with_a_gap_is_fetched_again(bool isCutOff)
    {
        Errors.Expect("b.zip is damaged");
        byte[] whole = server.Files["b.zip"];
        byte[] damaged = [.. whole];
        damaged.AsSpan(whole.AsSpan().IndexOf("second"u8), 2).Clear();
        server.Files["b.zip"] = isCutOff ? damaged[..(whole.Length / 2)] : damaged;
        Missing();
        Assert.Equal(PatchProblem.Damage, Run());
        server.Files["b.zip"] = whole;
        Assert.Equal(2, Missing());
        Assert.Equal((PatchProblem.None, "second"), (Run(), Unpacked("b")));
    }

    [Fact]
    public void Nothing_leaves_its_folder()
    {
        Errors.Expect("which is no plain file name", "that leaves its folder");
        Offer("a.zip", "../c.zip", "..\\c.zip", "/tmp/c.zip", "..");
        server.Files["a.zip"] = Archive(("a", "first"), ("../../escaped", "no"), ("..\\escaped", "no"), ("/escaped", "no"));
        server.Files["c.zip"] = Archive(("c", "no"));
        Assert.Equal(1, Missing());
        Assert.Equal((PatchProblem.None, "first"), (Run(), Unpacked("a")));
        string[] files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        Assert.DoesNotContain(files, static file => file.EndsWith("escaped", StringComparison.Ordinal) || file.EndsWith("c.zip", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("""{"appVersion": 100, "FileList": []}""")]
    [InlineData(null)]
    public void A_list_that_makes_no_sense_is_told(string? list)
    {
        Errors.Allow("The list of the content is damaged", "404 (Not Found)");
        server.Files.Remove("versionInfo");
        if (list != null)
        {
            server.Files["versionInfo"] = Encoding.UTF8.GetBytes(list);
        }

        Assert.Equal(-1, Missing());
        Offer("a.zip", "gone.zip");
        Assert.Equal(3, Missing());
        Assert.Equal(PatchProblem.Connection, Run());
        Assert.False(File.Exists(Path.Combine(Version, "gone.zip")));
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

    /// <summary>Lists files of 1, 2 and so on megabytes.</summary>
    private void Offer(params string[] names)
    {
        var files = names.Select((name, i) => new PatchFileInfo { filename = name, size = i + 1, version = SumOf(name) });
        var list = new PatchList { appVersion = 100, FileList = [new PatchInfo { FileList = [.. files] }] };
        server.Files["versionInfo"] = Encoding.UTF8.GetBytes(Wire.Write(list));
    }

    /// <summary>Of the first file in an archive.</summary>
    private int SumOf(string name)
    {
        using var archive = new ZipArchive(new MemoryStream(server.Files.GetValueOrDefault(name) ?? Archive(("none", ""))));
        return unchecked((int)archive.Entries[0].Crc32);
    }

    /// <summary>Megabytes that are missing, or -1 when there is no list.</summary>
    private float Missing()
    {
        float? size = null;
        patch.actionCheckDownSize = megabytes => size = megabytes;
        patch.actionCheckFailed = () => size = -1;
        patch.CheckFileInfo();
        Assert.True(stage.RunUntil(() => size != null));
        return size!.Value;
    }

    private PatchProblem Run()
    {
        patch.DowloadStart();
        Assert.True(stage.RunUntil(() => patch.patchDone));
        return patch.Problem;
    }

    private string? Unpacked(string name)
    {
        string path = Path.Combine(patch.bundlePath, name);
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }
}
