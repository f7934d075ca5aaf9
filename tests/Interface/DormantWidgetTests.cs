/*
 * Exercises scrolling lists, buttons that change their scale and a rush gauge on a bare stage,
 * without the lobby. Each test builds its own nodes, mostly through Make and MakeButton, and the
 * test runner makes a new instance, and so a new stage, for each case. Time passes only while a
 * test runs frames or seconds, so a scale or gauge is read after the stage has run long enough.
 * Press sends real pointer input to a button's position, while the list tests call their list
 * directly.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Interface;

/// <summary>Pieces that no screen has at present.</summary>
public sealed class DormantWidgetTests : IDisposable
{
    /// <summary>The size of an item in the lists.</summary>
    private const int Width = 100, Height = 120;

    /// <summary>The scale of a button at rest, and of one that is selected.</summary>
    private const float Usual = 1, Large = 1.2f;

    private readonly Stage stage = new(new StageSetup { Seed = 1 });

    public void Dispose() => stage.Dispose();

    /// <summary>The limits of columns and rows are 0 where there is none.</summary>
    [Theory]
    [InlineData(false, 4, 0, 9, 0, 3 * Height, Label = "as many rows as the columns need")]
    [InlineData(false, 0, 2, 9, 0, 2 * Height, Label = "a given number of rows")]
    [InlineData(false, 0, 0, 9, 0, Height, Label = "one row if neither is given")]
    [InlineData(false, 4, 0, 0, 0, Height, Label = "one row even without items")]
    [InlineData(true, 0, 0, 5, 5 * Width, 0, Label = "a horizontal list in one row")]
    [InlineData(true, 0, 2, 5, 3 * Width, 0, Label = "a horizontal list in two rows")]
    public void A_lists_content_has_room_for_its_rows(bool horizontal, int columns, int rows, int items, float width, float height)
    {
        // Nine items in four columns need three rows, so the height is 3 * 120 = 360, and 380 with
        // the extra 20. A single row gives 120 + 20 = 140, which the least size raises to 200. The
        // horizontal cases start from a height of 0 and end at 200 too.
        const int Least = 200, Extra = 20;
        Tov_ScrollView list = Make(horizontal, new Vector2(columns, rows));
        // A mere count is enough to work out the size; no item nodes are made here.
        list.AddItem(items);
        list.SetSize();
        Assert.Equal(new Vector2(width, height), list.content.Place!.ActualSize);

        // With a least size the content also has room beside its items.
        list.initSize = new Vector2(0, Least);
        list.deltaSize = new Vector2(0, Extra);
        list.SetSize();
        Assert.Equal(Math.Max(Least, height + Extra), list.content.Place.ActualSize.Y);
    }

    [Fact]
    public void Items_come_and_go_with_their_count()
    {
        Tov_ScrollView list = Make(horizontal: false, new Vector2(1, 0));
        Node[] items = [.. Enumerable.Range(0, 3).Select(i => stage.Create($"item{i}"))];
        // The scale makes an item smaller but not its room: two items left in one column still
        // take 2 * 120, not 2 * 60.
        Array.ForEach(items, item => list.AddContent(item, scale: 0.5f));
        list.RemoveContent(items[1]);
        Assert.Equal((2, 2f * Height, 0.5f), (list.itemCount, list.content.Place!.ActualSize.Y, items[0].LocalScale.X));

        // Null stands for all items.
        list.RemoveContent(null);
        // The count and the nodes are checked apart, since an item has to leave the content as
        // well as the sum.
        Assert.Equal((0, 0), (list.itemCount, list.content.Children.Count));
    }

    [Fact]
    public void A_button_jumps_with_a_press()
    {
        ButtonScaler button = MakeButton(new ButtonScaler());
        float largest = 0;
        // The jump is over by the time Press returns, so its peak has to be sampled after each
        // frame.
        Press(button, () => largest = Math.Max(largest, button.Node.LocalScale.X));
        Assert.InRange(largest, Large, 1.5f);
        Assert.Equal(Usual, button.Node.LocalScale.X);
    }

    [Fact]
    public void A_toggle_stays_large_with_every_second_press()
    {
        ButtonScaler toggle = MakeButton(new ButtonScaler { toggleButton = true });
        int grown = 0;
        // Counts growth only, so the second press, which shrinks the toggle, must leave it at 1.
        toggle.ScaleUpEvent.Add(() => grown++);
        Press(toggle);
        Assert.Equal((Large, 1), (toggle.Node.LocalScale.X, grown));
        Press(toggle);
        Assert.Equal((Usual, 1), (toggle.Node.LocalScale.X, grown));

        // Code can do the same as a press.
        toggle.ToggleSelect(true);
        stage.RunSeconds(1);
        Assert.Equal(Large, toggle.Node.LocalScale.X);
    }

    [Fact]
    public void A_rush_gauge_that_was_hidden_during_a_press_runs_out_and_can_be_pressed_again()
    {
        Node node = stage.Create("rush");
        Tov_InGame_RushButton rush = node.Add(new Tov_InGame_RushButton
        {
            rushGauge = node.AddChild("gauge").Add<Picture>(),
            rushEffect = node.AddChild("light").Add<Picture>(),
            backImage = node.AddChild("button"),
        });
        stage.RunFrame();
        rush.TouchDown();
        // No release follows the press, so hiding the node has to end it. Otherwise the button
        // would still count as pressed when it is back.
        node.SetActive(false);
        node.SetActive(true);
        Assert.False(rush.pressed);
        stage.RunSeconds(1);
        Assert.Equal(0, rush.gaugeRate);
    }

    private ButtonScaler MakeButton(ButtonScaler scaler)
    {
        // Press works through pointer input, so the button gets a canvas above it and a place of
        // its own. The scaler is added after the Button, which it then finds on its node.
        Node canvas = stage.Create("Canvas");
        canvas.Add<Canvas>();
        Node node = canvas.AddChild("button");
        node.UsePlace();
        node.Add<ClearArea>();
        node.Add<Button>();
        node.Add(scaler);
        stage.RunFrame();
        return scaler;
    }

    /// <summary>Holds a button for a second, in which it finishes growing or jumping.</summary>
    /// <param name="button">The button.</param>
    /// <param name="watch">Runs after each frame.</param>
    private void Press(ButtonScaler button, Action? watch = null)
    {
        const int Second = 60;
        // Taken once before the press, so that the release hits the same point whatever the scale
        // has become.
        Vector2 point = NodeFinder.PointOf(button.Node);
        stage.Input.PointerDown(point);
        for (int frame = 0; frame < Second; frame++)
        {
            stage.RunFrame();
            watch?.Invoke();
        }

        // One more frame lets the release take effect before the caller looks at the button.
        stage.Input.PointerUp(point);
        stage.RunFrame();
    }

    /// <param name="horizontal">The way in which the list scrolls.</param>
    /// <param name="countMax">The limits of columns and rows.</param>
    private Tov_ScrollView Make(bool horizontal, Vector2 countMax)
    {
        Node view = stage.Create("View");
        view.UsePlace();
        Node content = view.AddChild("Content");
        // Starts at zero, so that a size found later can only come from the list's own reckoning.
        content.UsePlace().Size = Vector2.Zero;
        view.Add(new ScrollView { Horizontal = horizontal, Vertical = !horizontal });
        return view.Add(new Tov_ScrollView { content = content, itemSize = new Vector2(Width, Height), countMax = countMax });
    }
}
