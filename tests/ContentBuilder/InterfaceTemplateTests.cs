/*
 * Opens pieces of the built interface package on a stage without the rest of the game, and checks
 * what they log and how a disabled button looks. Both tests go through Show, so the package must
 * already lie in Playing.Content.
 */
using System.IO.Compression;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class InterfaceTemplateTests
{
    [Fact]
    public void The_pieces_of_the_interface_open_on_a_bare_canvas_without_a_warning()
    {
        using ZipArchive package = ZipFile.OpenRead(Path.Combine(Playing.Content, "interface"));
        string[] names = [.. package.Entries.Where(entry => entry.FullName.StartsWith("template/", StringComparison.Ordinal)).Select(entry => entry.Name)];
        // With no names at all, nothing would be opened and the test would pass, so one known
        // piece must be there.
        Assert.Contains("popup", names);

        var complaints = new List<string>();
        using Stage stage = Show(names, complaints);

        Assert.Empty(complaints);
    }

    [Fact]
    public void A_button_that_cannot_be_pressed_shows_its_disabled_picture()
    {
        using Stage stage = Show(["popup"], complaints: []);
        Button close = stage.FindNode("Canvas")!.Find("popup/paper/close")!.Get<Button>()!;

        close.Interactable = false;

        Assert.Equal("round-danger-disabled", close.Body!.Sprite!.Name);
    }

    /// <summary>Opens pieces of the interface on a canvas, and gathers the warnings and errors that this brings.</summary>
    private static Stage Show(string[] names, List<string> complaints)
    {
        var stage = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        // This is attached before the first copy, so that what is logged while a piece is being
        // copied counts too.
        stage.Logged += (kind, message, _) => complaints.AddRange(kind >= LogKind.Warning ? [message] : []);
        Node canvas = stage.Create("Canvas");
        canvas.Add<Canvas>();
        foreach (string name in names)
        {
            stage.Copy(stage.Packages.Open("interface")!.Get<Node>(name)!, canvas);
        }

        // All components start and are updated.
        stage.RunSeconds(0.1f);
        return stage;
    }
}
