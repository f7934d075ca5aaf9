/*
 * Plays pointer, wheel and keys on widgets in a stage held in memory, and checks which of them
 * react and when. WidgetStage gives the canvas, and its At turns a point measured from the middle
 * into one of a 1280 by 720 screen. Its buttons write their names into Notes, so tests can compare
 * what was pressed and in which order. Tap waits until a press at the point counts, while
 * TapAtOnce presses immediately, which the tests of ignored presses rely on. The stage's time
 * moves as frames are run, so waits don't depend on the machine.
 */
using System.Numerics;
using Stagecraft;
using Xunit;
using static Tests.StageTests.WidgetStage;

namespace Tests.StageTests;

public sealed class WidgetTests : IDisposable
{
    private readonly WidgetStage widgets = new();

    private Stage Stage => widgets.Stage;

    private List<string> Notes => widgets.Notes;

    public void Dispose() => widgets.Dispose();

    [Fact]
    public void The_widget_on_top_takes_the_click()
    {
        Button low = widgets.AddButton("low", Vector2.Zero, new Vector2(200, 100));
        widgets.AddButton("high", new Vector2(50, 0), new Vector2(100, 100));
        // The low button reaches from -100 to 100 and the high one from 0 to 100. So 50 lies on
        // both, and -80 on the low one alone.
        widgets.Tap(At(50, 0));
        widgets.Tap(At(-80, 0));
        Assert.Equal(["high", "low"], Notes);
        Assert.Same(low.Node, Stage.Input.Selected);
    }

    [Fact]
    public void A_clear_area_keeps_clicks_from_what_lies_below()
    {
        widgets.AddButton("below", Vector2.Zero, new Vector2(100, 100));
        Node blocker = Stage.Create("blocker", widgets.Canvas);
        // The blocker fills the whole canvas and was created after the button, so it lies above
        // it.
        blocker.UsePlace().Stretch();
        blocker.Add<ClearArea>();
        widgets.Tap(At(0, 0));
        Assert.Empty(Notes);
        Assert.Same(blocker, Stage.Input.WidgetAt(At(0, 0))!.Node);
    }

    [Fact]
    public void A_widget_that_is_squeezed_to_nothing_takes_no_click()
    {
        widgets.AddButton("below", Vector2.Zero, new Vector2(100, 100));
        // With a width of 0 it lies on top but covers no point, so the press must go to the button
        // below.
        widgets.AddButton("squeezed", Vector2.Zero, new Vector2(100, 100)).Node.LocalScale = new Vector2(0, 1);
        widgets.Tap(At(0, 0));
        Assert.Equal(["below"], Notes);
    }

    [Fact]
    public void A_disabled_button_is_pressed_by_code_alone()
    {
        Button button = widgets.AddButton("button", Vector2.Zero, new Vector2(200, 100));
        button.Interactable = false;
        widgets.Tap(At(0, 0));
        Assert.Empty(Notes);
        button.Press();
        Assert.Equal(["button"], Notes);
    }

    [Fact]
    public void The_second_half_of_a_double_click_is_not_meant_for_what_was_below()
    {
        widgets.AddButton("low", Vector2.Zero, new Vector2(200, 100));
        Button high = widgets.AddButton("high", new Vector2(50, 0), new Vector2(100, 100));
        // Handlers run in the order they were added: the name is noted first, then the button is
        // destroyed, and the last handler still runs although its node is gone.
        high.Click.Add(high.Node.Destroy);
        high.Click.Add(() => Notes.Add("after destroying"));
        widgets.Tap(At(50, 0));
        Assert.Equal(["high", "after destroying"], Notes);

        // The hand has moved a little, and goes on pressing.
        widgets.TapAtOnce(At(52, 1));
        Stage.RunSeconds(0.25f);
        // Neither this press nor the one a quarter of a second earlier reaches the low button, so
        // the count stays at 2. Tap then waits until the place has settled, and its press counts.
        widgets.TapAtOnce(At(50, 0));
        Assert.Equal(2, Notes.Count);
        widgets.Tap(At(50, 0));
        Assert.Equal("low", Notes[^1]);
    }

    [Fact]
    public void A_button_that_does_harm_takes_no_slow_double_click_either()
    {
        widgets.AddButton("harm", Vector2.Zero, new Vector2(200, 100)).Harms = true;
        Button high = widgets.AddButton("high", Vector2.Zero, new Vector2(200, 100));
        high.Click.Add(high.Node.Destroy);
        widgets.Tap(At(0, 0));
        // Four presses, each half a second after the one before, are ignored. After a pause of 0.9
        // seconds the next one counts.
        for (int further = 0; further < 4; further++)
        {
            Stage.RunSeconds(0.5f);
            widgets.TapAtOnce(At(0, 0));
        }

        Assert.Equal(["high"], Notes);
        Stage.RunSeconds(0.9f);
        widgets.TapAtOnce(At(0, 0));
        Assert.Equal(["high", "harm"], Notes);
    }

    /// <summary>Such a button asks the server, and the busy sign lies over it until the answer is there.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void Quick_presses_count_on_a_button_that_is_meant_for_them(bool repeats, int counted)
    {
        widgets.AddButton("level", Vector2.Zero, new Vector2(200, 100)).Repeats = repeats;
        Button sign = widgets.AddButton("sign", Vector2.Zero, new Vector2(200, 100));
        for (int press = 0; press < 3; press++)
        {
            // The sign is hidden for the moment of the press, or it would take the press itself
            // and note its own name. It then covers the button for 0.1 seconds and leaves it free
            // for another 0.1. To an ordinary button that looks like a newly uncovered place, so
            // only the first of the three presses counts.
            sign.Node.SetActive(false);
            widgets.TapAtOnce(At(0, 0));
            sign.Node.SetActive(true);
            Stage.RunSeconds(0.1f);
            sign.Node.SetActive(false);
            Stage.RunSeconds(0.1f);
        }

        Assert.Equal(counted, Notes.Count);
    }

    [Fact]
    public void While_a_screen_takes_the_player_by_surprise_no_press_counts()
    {
        widgets.AddButton("button", Vector2.Zero, new Vector2(200, 100));
        Stage.Input.TakeBySurprise();
        widgets.TapAtOnce(At(0, 0));
        Assert.Empty(Notes);
        // One frame more than what is left puts the next press surely past the end.
        Stage.RunSeconds(Stage.Input.SurpriseLeft + Clock.FrameTime);
        widgets.TapAtOnce(At(0, 0));
        Assert.Single(Notes);
    }

    /// <summary>Whoever presses that quickly hasn't seen the new screen yet.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_surprise_lasts_while_the_player_goes_on_pressing_but_no_longer_than_four_seconds(bool byEscape)
    {
        // With this key the back button presses the same button as the pointer does, so both cases
        // can count in Notes.
        widgets.AddButton("button", Vector2.Zero, new Vector2(200, 100)).Keys = ButtonKeys.Back;
        Stage.Input.TakeBySurprise();
        double began = Stage.Clock.Time;
        // The loop ends with the first press that counts. Presses come about every 0.3 seconds, so
        // the end can be found only to within one such round, which is why the range around 4
        // seconds is wide.
        while (Notes.Count == 0)
        {
            Stage.RunSeconds(0.3f);
            if (byEscape)
            {
                Stage.Input.PressBack();
                Stage.RunFrame();
            }
            else
            {
                widgets.TapAtOnce(At(0, 0));
            }
        }

        Assert.InRange(Stage.Clock.Time - began, 3.6, 4.4);
    }

    [Fact]
    public void A_button_that_stands_for_something_new_takes_no_press_for_a_moment()
    {
        Button row = widgets.AddButton("row", Vector2.Zero, new Vector2(200, 100));
        // Lets the button itself grow old, so that it is Renew alone that holds back the next
        // press.
        Stage.RunSeconds(1);

        // The next row of a list has moved there. For 0.3 seconds no press counts on it.
        Stage.Input.Renew(row.Node);
        widgets.TapAtOnce(At(0, 0));
        Assert.Empty(Notes);
        Stage.RunSeconds(0.4f);
        widgets.TapAtOnce(At(0, 0));
        Assert.Equal(["row"], Notes);

        // If it moves there while the mouse is held down, that press doesn't count either.
        Stage.Input.PointerDown(At(0, 0));
        Stage.RunSeconds(0.05f);
        Stage.Input.Renew(row.Node);
        // The press began on the old row and ends on the new one. It must count for neither, so
        // Notes still has the one entry from before.
        Stage.Input.PointerUp(At(0, 0));
        Stage.RunSeconds(0.1f);
        Assert.Single(Notes);
    }

    /// <summary>A canvas is at least 1280 wide and 720 high, so that the whole design shows. No screen is narrower than 4 to 3.</summary>
    [Theory]
    [InlineData(1280, 720, 1280, 720)]
    [InlineData(2560, 1080, 1707, 720)]
    [InlineData(1024, 768, 1280, 960)]
    [InlineData(600, 800, 1280, 960)]
    public void Canvases_fit_windows_of_every_shape(int width, int height, float canvasWidth, float canvasHeight)
    {
        Button corner = widgets.AddButton("corner", new Vector2(-50, -50), new Vector2(60));
        // With both anchors at the upper right the button keeps its distance to that corner in
        // every window, so it shows whether the edge of the canvas is where the screen ends.
        corner.Node.Place!.AnchorMin = corner.Node.Place.AnchorMax = Vector2.One;
        Stage.Screen.Resize(width, height);
        Stage.RunFrame();
        // The scale is the smaller of width / 1280 and height / 720. For 2560 by 1080 that is 1.5,
        // which gives a canvas of 1706.7 by 720, hence the tolerance of 1. A window of 600 by 800
        // counts as 600 by 450, which gives 1280 by 960.
        Assert.InRange(Vector2.Distance(new Vector2(canvasWidth, canvasHeight), widgets.Canvas.Place!.ActualSize), 0, 1);
        // The button's middle is 50 canvas units from the corner, and the scale turns that into
        // pixels of the screen.
        widgets.Tap(Stage.Screen.Size - new Vector2(50 * widgets.Canvas.Get<Canvas>()!.ScaleFactor));
        Assert.Equal(["corner"], Notes);
    }

    [Fact]
    public void Dragging_a_list_scrolls_it_without_pressing_what_lies_on_it()
    {
        ScrollView scroll = MakeList();
        // The content is 600 high and the view 200, which leaves 400 to scroll. A drag of 68
        // upward takes the position from 1 to about 0.83, and the glide after it takes it further
        // down.
        Drag(At(0, -60), At(0, 8));
        Stage.RunSeconds(2);
        Assert.Empty(Notes);

        // 1 is the upper end of the list, where it begins.
        Assert.InRange(scroll.Normalised.Y, 0, 0.9f);
    }

    [Fact]
    public void A_hand_that_slips_sideways_presses_since_it_cannot_scroll_the_list()
    {
        MakeList();
        // Both points lie on the first item, which reaches from 40 to 100 in height. The way of 30
        // is all sideways.
        Drag(At(-15, 80), At(15, 80));
        Assert.Equal(["item 0"], Notes);
    }

    [Fact]
    public void Of_a_list_only_the_items_in_view_can_be_pressed()
    {
        ScrollView scroll = MakeList();
        widgets.Tap(At(0, 80));
        // The fifth item reaches from -140 to -200 and so lies at this point, but the view ends at
        // -100 and cuts it off.
        widgets.Tap(At(0, -160));
        Assert.Equal(["item 0"], Notes);

        // A place beyond the end leads to the end.
        scroll.Normalised = new Vector2(0, -3);
        Stage.RunFrame();
        // At the end of the list the last item fills the lowest 60 of the view, from -100 to -40.
        widgets.Tap(At(0, -80));
        Assert.Equal(["item 0", "item 9"], Notes);
    }

    [Fact]
    public void The_wheel_scrolls_a_list_from_its_scrollbar_too()
    {
        ScrollView scroll = MakeList();
        Node bar = widgets.Add("bar", new Vector2(200, 0), new Vector2(20, 200));
        bar.Add<Picture>();
        // The view is hidden while its bar is set, so that it is shown again with the bar already
        // in place.
        scroll.Node.SetActive(false);
        scroll.Bar = bar.Add<Scrollbar>();
        scroll.Bar.Vertical = true;
        scroll.Node.SetActive(true);
        // The view ends at 150, so 0 lies on the list and 200 on the bar beside it. In both places
        // one turn must move the list by at least a tenth of its way.
        foreach (float x in (float[])[0, 200])
        {
            float before = scroll.Normalised.Y;
            Stage.Input.PointerMove(At(x, 0));
            Stage.Input.Wheel(-1);
            Stage.RunFrame();
            Assert.InRange(scroll.Normalised.Y, 0, before - 0.1f);
        }
    }

    [Theory]
    [InlineData(0, 0, 100, 300, Label = "let go in motion")]
    [InlineData(0.5f, 0, 0, 1, Label = "held still for half a second")]
    [InlineData(0, 1, -90, -1, Label = "turned back by the wheel")]
    public void A_thrown_list_glides_on_unless_it_was_held_still_before_or_the_wheel_stops_it(float secondsHeld, float turns, float least, float most)
    {
        Node content = MakeList().Content!;
        Stage.Input.PointerDown(At(0, -60));
        Stage.RunFrame();

        // A mouse moves in many small steps, of which several come in one frame.
        const int Steps = 32, StepsInFrame = 8, Step = 2;
        for (int step = 1; step <= Steps; step++)
        {
            // The pointer goes from -60 to 4 in 32 steps of 2. With 8 steps to a frame that makes
            // 4 frames of 16 each, so the speed must come from the whole frame and not from the
            // last step.
            Stage.Input.PointerMove(At(0, (step * Step) - 60));
            if (step % StepsInFrame == 0)
            {
                Stage.RunFrame();
            }
        }

        Stage.RunSeconds(secondsHeld);
        Stage.Input.PointerUp(At(0, (Steps * Step) - 60));
        // Measured after letting go, so the drag itself is left out and what remains is the glide
        // or the turn of the wheel. A rising position means that the list moves on towards its
        // end.
        float from = content.LocalPosition.Y;
        if (turns != 0)
        {
            Stage.Input.Wheel(turns);
        }

        Stage.RunSeconds(1);
        Assert.InRange(content.LocalPosition.Y - from, least, most);
    }

    /// <summary>The list is 210 high, and 6 lie between two lines.</summary>
    [Theory]
    [InlineData(ListWay.Row, 1, 210)]
    [InlineData(ListWay.Column, 3, (210 - (2 * 6)) / 3)]
    [InlineData(ListWay.Grid, 2, (210 - 6) / 2)]
    public void Lines_share_the_height_of_their_list(ListWay way, int lines, float height)
    {
        Node list = Stage.Create("list");
        list.UsePlace().Size = new Vector2(210, 210);
        ListLayout layout = list.Add<ListLayout>();
        layout.Way = way;
        layout.Lines = lines;
        layout.Gap = new Vector2(6);
        layout.CellSize = new Vector2(100, 40);
        Node[] cells = [.. Enumerable.Range(0, 3).Select(i => Stage.Create($"cell {i}", list))];
        foreach (Node cell in cells)
        {
            cell.UsePlace().Size = new Vector2(60, 40);
        }

        layout.Rebuild();
        // The lines are 210, 66 and 102 high. The 40 of the cells and of CellSize must not show in
        // the result. Both divisions in the cases come out even, so nothing is lost by dividing
        // whole numbers.
        Assert.All(cells, cell => Assert.Equal(height, cell.Place!.ActualSize.Y));
    }

    [Fact]
    public void Enter_presses_only_the_button_that_a_click_could_reach()
    {
        foreach (string name in (string[])["below", "above"])
        {
            // Both buttons have the same place and size, so the one created last covers the other
            // completely.
            Node node = widgets.Add(name, Vector2.Zero, new Vector2(200, 60));
            node.Add<Picture>();
            Button button = node.Add<Button>();
            button.Keys = ButtonKeys.Enter;
            button.Click.Add(() => Notes.Add(name));
        }

        // Space isn't among the keys of these buttons.
        Stage.Input.Press(EditKey.Space);
        Stage.Input.Press(EditKey.Enter);
        Stage.RunSeconds(0.1f);
        Assert.Equal(["above"], Notes);
    }

    [Fact]
    public void Controls_tell_what_the_player_changes_and_not_what_code_sets()
    {
        Node toggleNode = widgets.Add("toggle", new Vector2(-300, 0), new Vector2(60));
        toggleNode.Add<Picture>();
        Toggle toggle = toggleNode.Add<Toggle>();
        toggle.Changed.Add(() => Notes.Add($"toggle {toggle.IsChecked}"));
        Node sliderNode = widgets.Add("slider", new Vector2(0, 0), new Vector2(200, 50));
        sliderNode.Add<Picture>();
        Slider slider = sliderNode.Add<Slider>();
        slider.Changed.Add(() => Notes.Add(FormattableString.Invariant($"slider {slider.Value:0.00}")));

        // These two lines must leave no note. They also set the start: the tap turns the toggle
        // from true to false, and a value of 0.1 makes sure that the slider really changes.
        toggle.IsChecked = true;
        slider.Value = 0.1f;

        // The slider is 200 wide, so this is three quarters of its way.
        widgets.Tap(At(-300, 0));
        widgets.Tap(At(50, 0));
        Assert.Equal(["toggle False", "slider 0.75"], Notes);

        // The handle follows even the shortest way.
        Stage.RunSeconds(1);
        // The pointer moves by 4 of 200, which is 0.02, and takes the value from 0.75 to 0.73. A
        // threshold for drags, such as a list needs to tell them from presses, would swallow this.
        Drag(At(50, 0), At(46, 0));
        Assert.Equal("slider 0.73", Notes[^1]);
    }

    [Fact]
    public void The_handle_of_a_slider_stays_where_it_is_taken_and_comes_to_a_press_beside_it()
    {
        Node sliderNode = widgets.Add("slider", new Vector2(0, 0), new Vector2(200, 50));
        sliderNode.Add<Picture>();
        Slider slider = sliderNode.Add<Slider>();
        slider.Handle = Stage.Create("handle", sliderNode);
        slider.Handle.UsePlace().Size = new Vector2(30);
        slider.Value = 0.5f;
        // The handle is 30 wide around the middle, so 12 is on it, and the value stays. Jumping to
        // the pointer would give 112 / 200 = 0.56.
        widgets.Tap(At(12, 0));
        Assert.Equal(0.5f, slider.Value, 0.001f);
        // This is beside the handle, which comes to the pointer: 50 of 200 from the left end is
        // 0.25.
        widgets.Tap(At(-50, 0));
        Assert.Equal(0.25f, slider.Value, 0.001f);
    }

    [Fact]
    public void The_handle_of_a_scrollbar_stays_where_it_is_taken_and_comes_to_a_press_beside_it()
    {
        Node barNode = widgets.Add("bar", new Vector2(300, 0), new Vector2(20, 200));
        barNode.Add<Picture>();
        Scrollbar bar = barNode.Add<Scrollbar>();
        bar.Handle = Stage.Create("handle", barNode);
        bar.Handle.UsePlace();
        bar.Vertical = true;
        bar.HandlePart = 0.5f;
        bar.Value = 1;

        // The handle takes the upper half of the bar.
        widgets.Tap(At(300, 20));
        Assert.Equal(1, bar.Value, 0.001f);
        // This is the middle of the free lower half. The handle centred there stands at the lower
        // end, which is 0.
        widgets.Tap(At(300, -50));
        Assert.Equal(0, bar.Value, 0.001f);
    }

    /// <summary>Presses at one point, moves the pointer to another in the next frame and lets go there.</summary>
    private void Drag(Vector2 from, Vector2 to)
    {
        // A frame follows each step, so that the stage handles pressing, moving and letting go one
        // after the other.
        Stage.Input.PointerDown(from);
        Stage.RunFrame();
        Stage.Input.PointerMove(to);
        Stage.RunFrame();
        Stage.Input.PointerUp(to);
        Stage.RunFrame();
    }

    /// <summary>A list of ten buttons in the middle of the screen, of which little more than three show at a time.</summary>
    private ScrollView MakeList()
    {
        Node view = widgets.Add("view", Vector2.Zero, new Vector2(300, 200));
        ScrollView scroll = view.Add<ScrollView>();
        view.Add<ClearArea>();
        Node content = widgets.Add("content", Vector2.Zero, new Vector2(300, 100), view);
        // With the pivot at its upper edge the content grows downwards when it is fitted to its
        // items, from 100 to 600, and the first item stays at the top.
        content.Place!.Pivot = new Vector2(0.5f, 1);
        content.Add<ListLayout>().FitsContent = true;
        scroll.Content = content;
        for (int i = 0; i < 10; i++)
        {
            // The place given here doesn't matter, since the layout of the content arranges the
            // items.
            widgets.AddButton($"item {i}", Vector2.Zero, new Vector2(300, 60), content);
        }

        // The layout needs a frame before the items lie where the tests press them.
        Stage.RunFrame();
        return scroll;
    }
}
