using System.IO.Compression;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class InterfaceTemplateTests
{
    [Fact]
    public void Each_piece_of_the_interface_comes_to_life_as_it_is()
    {
        using ZipArchive package = ZipFile.OpenRead(Path.Combine(Playing.Content, "interface"));
        string[] names = [.. package.Entries.Where(entry => entry.FullName.StartsWith("template/", StringComparison.Ordinal)).Select(entry => entry.Name)];
        Assert.Contains("popup", names);

        using var stage = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        var complaints = new List<string>();
        stage.Logged += (kind, message, _) => complaints.AddRange(kind >= LogKind.Warning ? [message] : []);
        Node canvas = stage.Create("Canvas");
        canvas.Add<Canvas>();
        foreach (string name in names)
        {
            stage.Copy(stage.Packages.Open("interface")!.Get<Node>(name)!, canvas);
        }

        stage.RunFrame();
        stage.RunFrame();

        Assert.Empty(complaints);
        Button close = canvas.Find("popup/paper/close")!.Get<Button>()!;
        close.Interactable = false;
        Assert.Equal("round-danger-disabled", close.Body!.Sprite!.Name);
    }
}
