/*
 * Builds a small project whose templates use one another, and checks what the finished page holds:
 * children, places, texts, references and the calls of a button. The constructor writes and builds
 * the templates, then finds the nodes that the tests share. xUnit makes a new instance for each
 * test, so each has a project of its own.
 */
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class SharedPieceTests : IDisposable
{
    private readonly ContentRoot root = new();
    private readonly Node page;

    /// <summary>The object that the frame has for what its user puts into it.</summary>
    private readonly Node inside;

    /// <summary>The first button inside the frame.</summary>
    private readonly Node ok;

    /// <summary>A page that uses a frame, which holds three buttons of the kit.</summary>
    public SharedPieceTests()
    {
        // With no click given, the default is empty and the condition of the icon fails. The
        // button's own "label" is there to clash with those of the frame and the page.
        root.Template("kit/button", """
            <object id="root" size="200 50" defaults="label=none;click=">
              <Button click="{click}"/>
              <object id="label" stretch="4"><Text value="{label}!"/></object>
              <object id="icon" when="{click}"/>
            </object>
            """);
        // A piece made from another piece: it fills in the label and the pivot, and leaves the
        // click to its own user.
        root.Template("kit/go", """<use template="kit/button" label="go" pivot="0 0"/>""");
        root.Template("kit/frame", """
            <object size="400 300">
              <object id="label"/>
              <object id="inside"><contents/></object>
            </object>
            """);
        // The three uses differ on purpose: "ok" goes through two templates and fills in a click,
        // "other" has a name besides its id, and the last one gives nothing.
        root.Template("menu/page", """
            <object size="1280 720">
              <TestPage title="#ok.label" first="#frame.label" buttons="#ok|#other"/>
              <use template="kit/frame" id="frame">
                <use template="kit/go" id="ok" at="10 20" click="label.Open(2, #ok.label); label.Close()"><object name="extra"/></use>
                <use template="kit/button" id="other" name="second" stretch="0"/>
                <use template="kit/button"/>
              </use>
              <object id="label"><TestPage/></object>
            </object>
            """);

        // A fault in the templates stops here with its text, rather than as a missing node further
        // down.
        Assert.Empty(root.Build());
        page = root.Open("menu").Get<Node>("page")!;
        inside = page.Find("frame/inside")!;
        ok = inside.Children[0];
    }

    public void Dispose() => root.Dispose();

    [Fact]
    public void What_stands_in_a_use_is_added_to_the_piece_and_what_has_an_empty_condition_is_left_out()
    {
        // A use is named by its name, or else by its id; with neither, the piece keeps its own
        // name, "root".
        Assert.Equal(["ok", "second", "root"], inside.Children.Select(child => child.Name));
        Assert.Equal(["label", "icon", "extra"], ok.Children.Select(child => child.Name));
        Assert.Equal(["label"], inside.Children[1].Children.Select(child => child.Name));
    }

    [Fact]
    public void A_use_replaces_the_place_and_the_values_of_the_piece()
    {
        Place okPlace = ok.Place!, otherPlace = inside.Children[1].Place!;

        // Each value comes from another level: the position from the page, the size from
        // kit/button and the pivot from kit/go.
        Assert.Equal((new Vector2(10, 20), new Vector2(200, 50), Vector2.Zero), (okPlace.Position, okPlace.Size, okPlace.Pivot));
        Assert.Equal((Vector2.Zero, Vector2.One), (otherPlace.AnchorMin, otherPlace.AnchorMax));
        Assert.Equal(["go!", "none!"], inside.Children.Take(2).Select(child => child.Children[0].Get<Text>()!.Value));
    }

    [Fact]
    public void References_lead_into_pieces()
    {
        TestPage main = page.Get<TestPage>()!;

        // "#ok.label" leads to the label inside the piece that is used as "ok". One reference
        // arrives as the Text on its node, the other as the node itself.
        Assert.Same(ok.Children[0].Get<Text>(), main.title);
        Assert.Same(page.Find("frame/label"), main.first);
        Assert.Equal(inside.Children.Take(2).Select(child => child.Get<Button>()), main.buttons);
    }

    /// <summary>The page, the frame and the button all have an object "label".</summary>
    [Fact]
    public void What_a_use_fills_in_means_the_ids_of_the_template_in_which_the_use_stands()
    {
        // The click is written in the page but ends up in kit/button, which has a "label" too.
        // Both calls must still go to the page's label.
        BoundCall[] calls = [.. ok.Get<Button>()!.Click.Bound];

        Assert.All(calls, call => Assert.Same(page.Find("label"), call.Target.Node));
        // The arguments arrive converted: the 2 as a number and the reference as the node of the
        // button's label.
        Assert.Equal([2, ok.Children[0]], calls[0].Arguments);
    }
}
