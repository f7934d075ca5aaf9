using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class SharedPieceTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Fact]
    public void A_piece_brings_its_objects_and_the_use_fills_places_and_extends_them()
    {
        root.Template("kit/button", """
            <object id="root" size="200 50" defaults="label=none;click=">
              <Button click="{click}"/>
              <object id="label" stretch="4"><Text value="{label}!"/></object>
              <object id="icon" when="{click}"/>
            </object>
            """);
        root.Template("kit/go", """<use template="kit/button" label="go" pivot="0 0"/>""");
        root.Template("kit/frame", """
            <object size="400 300">
              <object id="label"/>
              <object id="inside"><contents/></object>
            </object>
            """);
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

        Assert.Empty(root.Build());

        Node page = root.Open("menu").Get<Node>("page")!;
        Node inside = page.Find("frame/inside")!;
        Node ok = inside.Children[0];
        Assert.Equal(["ok", "second", "root"], inside.Children.Select(child => child.Name));
        Assert.Equal(["label", "icon", "extra"], ok.Children.Select(child => child.Name));
        Assert.Equal(["label"], inside.Children[1].Children.Select(child => child.Name));
        Assert.Equal((new Vector2(10, 20), new Vector2(200, 50), Vector2.Zero), (ok.Place!.Position, ok.Place.Size, ok.Place.Pivot));
        Assert.Equal((Vector2.Zero, Vector2.One), (inside.Children[1].Place!.AnchorMin, inside.Children[1].Place!.AnchorMax));
        Assert.Equal(["go!", "none!"], inside.Children.Take(2).Select(child => child.Children[0].Get<Text>()!.Value));

        TestPage main = page.Get<TestPage>()!;
        Assert.Same(ok.Children[0].Get<Text>(), main.title);
        Assert.Same(page.Find("frame/label"), main.first);
        Assert.Equal(inside.Children.Take(2).Select(child => child.Get<Button>()), main.buttons);

        // The call was written outside the piece, where "label" is another object than inside.
        BoundCall[] calls = [.. ok.Get<Button>()!.Click.Bound];
        Assert.All(calls, call => Assert.Same(page.Find("label"), call.Target.Node));
        Assert.Equal([2, ok.Children[0]], calls[0].Arguments);
    }
}
