using System.Globalization;
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class WidgetTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly Node canvas;
    private readonly List<string> lines = [];

    public WidgetTests()
    {
        canvas = stage.Create("canvas");
        canvas.Add<Canvas>();
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void The_widget_on_top_takes_the_click()
    {
        Button low = MakeButton("low", Vector2.Zero, new Vector2(200, 100));
        MakeButton("high", new Vector2(50, 0), new Vector2(100, 100));
        Tap(At(50, 0));
        Tap(At(-80, 0));
        Assert.Equal(["high", "low"], lines);
        Assert.Same(low.Node, stage.Input.Selected);

        Node blocker = stage.Create("blocker", canvas);
        blocker.UsePlace().Stretch();
        blocker.Add<ClearArea>();
        Tap(At(50, 0));
        Assert.Equal(2, lines.Count);
        Assert.Same(blocker, stage.Input.WidgetAt(At(50, 0))!.Node);
    }

    [Fact]
    public void A_disabled_button_is_pressed_by_code_alone()
    {
        Button button = MakeButton("button", Vector2.Zero, new Vector2(200, 100));
        button.Interactable = false;
        Tap(At(0, 0));
        Assert.Empty(lines);
        button.Press();
        Assert.Equal(["button"], lines);
    }

    [Fact]
    public void The_second_half_of_a_double_click_is_not_meant_for_what_was_below()
    {
        MakeButton("low", Vector2.Zero, new Vector2(200, 100));
        Button high = MakeButton("high", new Vector2(50, 0), new Vector2(100, 100));
        high.Click.Add(high.Node.Destroy);
        high.Click.Add(() => lines.Add("after destroying"));
        Tap(At(50, 0));
        Assert.Equal(["high", "after destroying"], lines);

        // The hand has moved a little.
        TapAtOnce(At(52, 1));
        Assert.Equal(2, lines.Count);
        Tap(At(50, 0));
        Assert.Equal("low", lines[^1]);
    }

    [Fact]
    public void A_button_that_does_harm_takes_no_slow_double_click_either()
    {
        MakeButton("harm", Vector2.Zero, new Vector2(200, 100)).Harms = true;
        Button high = MakeButton("high", Vector2.Zero, new Vector2(200, 100));
        high.Click.Add(high.Node.Destroy);
        Tap(At(0, 0));
        stage.RunSeconds(0.45f);
        TapAtOnce(At(0, 0));
        Assert.Equal(["high"], lines);
        stage.RunSeconds(0.9f);
        TapAtOnce(At(0, 0));
        Assert.Equal(["high", "harm"], lines);
    }

    [Fact]
    public void While_a_screen_takes_the_player_by_surprise_no_press_counts()
    {
        MakeButton("button", Vector2.Zero, new Vector2(200, 100));
        Tap(At(0, 0));
        Assert.Single(lines);
        stage.Input.TakeBySurprise();
        TapAtOnce(At(0, 0));

        // Whoever goes on pressing each second hasn't seen the screen yet. But after 4 seconds a press counts in any case.
        for (int second = 1; second < 4; second++)
        {
            stage.RunSeconds(1);
            TapAtOnce(At(0, 0));
        }

        Assert.Single(lines);
        stage.RunSeconds(1);
        TapAtOnce(At(0, 0));
        Assert.Equal(2, lines.Count);

        // After a rest of 1.2 seconds it counts too.
        stage.Input.TakeBySurprise();
        stage.RunSeconds(1.3f);
        TapAtOnce(At(0, 0));
        Assert.Equal(3, lines.Count);
    }

    [Fact]
    public void A_button_that_stands_for_something_new_takes_no_press_for_a_moment()
    {
        Button row = MakeButton("row", Vector2.Zero, new Vector2(200, 100));
        stage.RunSeconds(1);

        // The next row of a list has moved there. For 0.3 seconds no press counts on it.
        stage.Input.Renew(row.Node);
        TapAtOnce(At(0, 0));
        Assert.Empty(lines);
        stage.RunSeconds(0.4f);
        TapAtOnce(At(0, 0));
        Assert.Equal(["row"], lines);
    }

    /// <summary>A canvas is 720 high if it matches the height (1), and 1280 wide if it matches the width (0). No screen is narrower than 4 to 3.</summary>
    [Theory]
    [InlineData(1280, 720, 1, 1280, 720)]
    [InlineData(2560, 1080, 1, 1707, 720)]
    [InlineData(1024, 768, 0, 1280, 960)]
    [InlineData(600, 800, 1, 960, 720)]
    public void Canvases_fit_windows_of_every_shape(int width, int height, float match, float canvasWidth, float canvasHeight)
    {
        canvas.Get<Canvas>()!.Match = match;
        Button corner = MakeButton("corner", new Vector2(-50, -50), new Vector2(60));
        corner.Node.Place!.AnchorMin = corner.Node.Place.AnchorMax = Vector2.One;
        stage.Screen.Resize(width, height);
        stage.RunFrame();
        Assert.InRange(Vector2.Distance(new Vector2(canvasWidth, canvasHeight), canvas.Place!.ActualSize), 0, 1);
        Tap(stage.Screen.Size - new Vector2(50 * canvas.Get<Canvas>()!.ScaleFactor));
        Assert.Equal(["corner"], lines);
    }

    [Fact]
    public void A_list_scrolls_without_pressing_what_lies_on_it()
    {
        ScrollView scroll = MakeList();
        Assert.Equal(1, scroll.Normalised.Y);
        Tap(At(0, 80));
        Assert.Equal(["item 0"], lines);

        // The finger goes down on one item and up on another.
        stage.Input.PointerDown(At(0, -60));
        stage.RunFrame();
        stage.Input.PointerMove(At(0, 8));
        stage.RunFrame();
        stage.Input.PointerUp(At(0, 8));
        stage.RunFrame();
        Assert.Single(lines);
        stage.RunSeconds(2);
        Assert.InRange(scroll.Normalised.Y, 0, 0.9f);

        // A place beyond the end leads to the end.
        scroll.Normalised = new Vector2(0, -3);
        stage.RunFrame();
        Tap(At(0, -80));
        Assert.Equal("item 9", lines[^1]);

        // Items outside of the view take no presses.
        Tap(At(0, -160));
        Assert.Equal(2, lines.Count);
    }

    [Theory]
    [InlineData(0, 100, 300, Label = "let go in motion")]
    [InlineData(0.5f, 0, 1, Label = "held still for half a second")]
    public void A_thrown_list_glides_on_unless_it_was_held_still_before(float secondsHeld, float least, float most)
    {
        Node content = MakeList().Content!;
        stage.Input.PointerDown(At(0, -60));
        stage.RunFrame();

        // A mouse moves in many small steps, of which several come in one frame.
        const int Steps = 32, StepsInFrame = 8, Step = 2;
        for (int step = 1; step <= Steps; step++)
        {
            stage.Input.PointerMove(At(0, (step * Step) - 60));
            if (step % StepsInFrame == 0)
            {
                stage.RunFrame();
            }
        }

        stage.RunSeconds(secondsHeld);
        stage.Input.PointerUp(At(0, (Steps * Step) - 60));
        float from = content.LocalPosition.Y;
        stage.RunSeconds(1);
        Assert.InRange(content.LocalPosition.Y - from, least, most);
    }

    /// <summary>The list is 210 high, and 6 lie between two lines.</summary>
    [Theory]
    [InlineData(ListWay.Row, 1, 210)]
    [InlineData(ListWay.Column, 3, (210 - (2 * 6)) / 3)]
    [InlineData(ListWay.Grid, 2, (210 - 6) / 2)]
    public void Lines_share_the_height_of_their_list(ListWay way, int lines, float height)
    {
        Node list = stage.Create("list");
        list.UsePlace().Size = new Vector2(210, 210);
        ListLayout layout = list.Add<ListLayout>();
        (layout.Way, layout.Lines, layout.Gap, layout.CellSize) = (way, lines, new Vector2(6), new Vector2(100, 40));
        Node[] cells = [.. Enumerable.Range(0, 3).Select(i => stage.Create($"cell {i}", list))];
        foreach (Node cell in cells)
        {
            cell.UsePlace().Size = new Vector2(60, 40);
        }

        layout.Rebuild();
        Assert.All(cells, cell => Assert.Equal(height, cell.Place!.ActualSize.Y));
    }

    [Fact]
    public void A_field_takes_finished_syllables_and_tells_when_the_player_has_ended()
    {
        InputField field = MakeField(width: 280, maxLength: 4);
        Sprite rest = field.Node.Get<Picture>()!.Sprite = new Sprite { Name = "rest", Size = Vector2.One };
        field.Body = field.Node.Get<Picture>();
        field.FocusSprite = new Sprite { Name = "focus", Size = Vector2.One };
        Tap(At(0, 0));

        // A syllable that isn't finished shows already, but isn't part of the value.
        stage.Input.Compose("하");
        stage.RunFrame();
        Assert.Equal(("", true), (field.Value, field.Label!.Value.Contains('하')));
        Assert.Same(field.FocusSprite, field.Body!.Sprite);

        // Only four letters have room, of which the last one is taken back.
        stage.Input.Type("한");
        stage.Input.Type("글<b>");
        stage.Input.Press(EditKey.Back);
        stage.RunFrame();
        Assert.Equal("한글<", field.Value);

        // The back key ends the editing, and does nothing else.
        stage.Input.PressBack();
        stage.RunFrame();
        Assert.Equal(["한글<"], lines);
        Assert.Same(rest, field.Body.Sprite);
        Assert.False(stage.Input.Back);

        // A value that code sets isn't told.
        field.Value = "by code";
        Assert.Single(lines);
    }

    [Fact]
    public void A_syllable_that_is_still_composed_at_the_end_counts_once()
    {
        InputField field = MakeField(width: 280, maxLength: 4);
        field.Value = "별";
        field.BeginEdit();
        stage.Input.Compose("담");
        stage.Input.Press(EditKey.Enter);
        stage.RunFrame();
        Assert.Equal(["별담"], lines);

        // The input method sends it late, and only what comes after that was typed.
        field.BeginEdit();
        stage.Input.Type("담");
        stage.Input.Type("담");
        stage.RunFrame();
        Assert.Equal("별담담", field.Value);
    }

    [Fact]
    public void A_field_cuts_no_sign_in_two_at_its_limit_and_shows_the_end_of_a_long_value()
    {
        InputField field = MakeField(width: 280, maxLength: 4);
        field.Value = "four";
        field.BeginEdit();
        stage.Input.Press(EditKey.SelectAll);
        stage.Input.Type("abc😀");
        stage.RunFrame();
        Assert.Equal("abc", field.Value);

        field.MaxLength = 0;
        stage.Input.Type(new string('w', 150) + "end");
        stage.RunFrame();
        Assert.InRange(field.Label!.PreferredSize().X, 1, 280);
        Assert.Contains("end", field.Label.Value, StringComparison.Ordinal);
    }

    /// <summary>
    /// What the player does stands in a row: editing keys, where "word" moves by a whole word and "mark" marks on the way, clicks and drags at letters, counted
    /// from 0, and what is typed. In the result "|" is the caret, and "[" the other end of what is marked.
    /// </summary>
    [Theory]
    [InlineData("one two three", "word left", "one two |three")]
    [InlineData("one two three", "word left, word left, mark word right", "one [two |three")]
    [InlineData("one two three", "word back", "one two |")]
    [InlineData("one two three", "word back, undo, undo, undo", "one two three|")]
    [InlineData("one two three", "selectall, compose 가, type 가, undo", "one two three|")]
    [InlineData("one two three", "selectall, compose 가, compose , undo, type x, undo", "one two three|", Label = "a syllable is given up")]
    [InlineData("one two three", "mark left, mark left, left", "one two thr|ee")]
    [InlineData("one two three", "home, mark word right, delete", "|two three")]
    [InlineData("one two three", "click 5, click 5", "one [two |three")]
    [InlineData("one two three", "drag 2 7", "on[e two| three")]
    [InlineData("one two three", "drag 7 2, cut, home, paste", "e two|on three")]
    [InlineData("one", "type \r\nb\tc\u0007", "one b c|")]
    public void Keys_and_mouse_edit_a_field_as_in_other_programs(string value, string keys, string expected)
    {
        const float Width = 400;
        InputField field = MakeField(Width);
        field.BeginEdit();
        field.Value = value;
        string clipboard = "";
        foreach (string key in keys.Split(", "))
        {
            string[] words = key.Split(' ');
            switch (words[0])
            {
                case "click":
                    Tap(PointOf(words[1]));
                    break;
                case "drag":
                    stage.Input.PointerDown(PointOf(words[1]));
                    stage.RunFrame();
                    stage.Input.PointerMove(PointOf(words[2]));
                    stage.Input.PointerUp(PointOf(words[2]));
                    break;
                case "cut":
                    stage.Input.Copy(text => clipboard = text, cuts: true);
                    break;
                case "type":
                    stage.Input.Type(key["type ".Length..]);
                    break;
                case "compose":
                    stage.Input.Compose(words[1]);
                    break;
                case "paste":
                    stage.Input.Type(clipboard);
                    break;
                default:
                    stage.Input.Press(Enum.Parse<EditKey>(words[^1], ignoreCase: true), words.Contains("word"), words.Contains("mark"));
                    break;
            }

            stage.RunSeconds(0.1f);
        }

        string marked = field.Marked;
        int from = field.Value.IndexOf(marked, StringComparison.Ordinal);
        string shown = marked.Length == 0 ? field.Value.Insert(field.Caret, "|")
            : field.Caret == from ? field.Value.Insert(from + marked.Length, "[").Insert(from, "|")
            : field.Value.Insert(field.Caret, "|").Insert(from, "[");
        Assert.Equal(expected, shown);

        Vector2 PointOf(string letter)
        {
            // The text begins at the field's left edge. The caret takes some room in it.
            int place = int.Parse(letter, CultureInfo.InvariantCulture);
            return At(field.Label!.WidthOf(field.Value[..place] + (place > field.Caret ? "|" : "")) - (Width / 2), 0);
        }
    }

    [Fact]
    public void Dragging_beyond_the_edge_marks_what_has_no_room()
    {
        InputField field = MakeField(width: 400);
        string value = field.Value = string.Concat(Enumerable.Range(10, 80));

        // The press counts for what shows there before the caret comes.
        stage.Input.PointerDown(At(-140, 0));
        stage.RunFrame();
        int start = field.Caret;
        Assert.InRange(start, 1, 15);

        // First beyond the right edge of the field, then beyond the left one.
        foreach ((float x, string marked) in new[] { (260, value[start..]), (-240f, value[..start]) })
        {
            stage.Input.PointerMove(At(x, 0));
            stage.RunSeconds(3);
            Assert.Equal(marked, field.Marked);
        }
    }

    [Fact]
    public void Signs_that_no_typeface_has_are_refused()
    {
        using var furnished = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        Node node = furnished.Create("field");
        InputField field = node.Add<InputField>();
        field.Label = node.Add<Text>();
        field.BeginEdit();
        furnished.Input.Type("한🙂 שa♥");
        furnished.RunFrame();
        Assert.Equal("한 a♥", field.Value);
    }

    [Fact]
    public void Enter_presses_only_the_button_that_a_click_could_reach()
    {
        foreach (string name in (string[])["below", "above"])
        {
            Node node = MakeWidget(name, canvas, Vector2.Zero, new Vector2(200, 60));
            node.Add<Picture>();
            Button button = node.Add<Button>();
            button.Keys = ButtonKeys.Enter;
            button.Click.Add(() => lines.Add(name));
        }

        stage.Input.Press(EditKey.Space);
        stage.Input.Press(EditKey.Enter);
        stage.RunSeconds(0.1f);
        Assert.Equal(["above"], lines);
    }

    [Fact]
    public void Controls_tell_what_the_player_changes_and_not_what_code_sets()
    {
        Node toggleNode = MakeWidget("toggle", canvas, new Vector2(-300, 0), new Vector2(60));
        toggleNode.Add<Picture>();
        Toggle toggle = toggleNode.Add<Toggle>();
        toggle.Changed.Add(() => lines.Add($"toggle {toggle.IsChecked}"));
        Node sliderNode = MakeWidget("slider", canvas, new Vector2(0, 0), new Vector2(200, 50));
        sliderNode.Add<Picture>();
        Slider slider = sliderNode.Add<Slider>();
        slider.Changed.Add(() => lines.Add(FormattableString.Invariant($"slider {slider.Value:0.00}")));

        toggle.IsChecked = true;
        slider.Value = 0.1f;

        // The slider is 200 wide, so this is three quarters of its way.
        Tap(At(-300, 0));
        Tap(At(50, 0));
        Assert.Equal(["toggle False", "slider 0.75"], lines);
    }

    [Fact]
    public void A_scrollbars_handle_stays_where_it_is_taken_and_comes_to_a_press_beside_it()
    {
        Node barNode = MakeWidget("bar", canvas, new Vector2(300, 0), new Vector2(20, 200));
        barNode.Add<Picture>();
        Scrollbar bar = barNode.Add<Scrollbar>();
        (bar.Vertical, bar.HandlePart, bar.Value) = (true, 0.5f, 1);

        // The handle takes the upper half of the bar.
        Tap(At(300, 20));
        Assert.Equal(1, bar.Value, 0.001f);
        Tap(At(300, -50));
        Assert.Equal(0, bar.Value, 0.001f);
    }

    private Button MakeButton(string name, Vector2 at, Vector2 size, Node? parent = null)
    {
        Node node = MakeWidget(name, parent ?? canvas, at, size);
        node.Add<Picture>();
        Button button = node.Add<Button>();
        button.Click.Add(() => lines.Add(name));
        return button;
    }

    /// <summary>A field in the middle of the screen that notes its value when its editing ends.</summary>
    private InputField MakeField(float width, int maxLength = 0)
    {
        Node node = MakeWidget("field", canvas, Vector2.Zero, new Vector2(width, 60));
        node.Add<Picture>();
        InputField field = node.Add<InputField>();
        field.Label = MakeWidget("label", node, Vector2.Zero, new Vector2(width, 40)).Add<Text>();
        field.MaxLength = maxLength;
        field.EndEdit.Add(() => lines.Add(field.Value));
        return field;
    }

    /// <summary>A list of ten buttons in the middle of the screen, of which little more than three show at a time.</summary>
    private ScrollView MakeList()
    {
        Node view = MakeWidget("view", canvas, Vector2.Zero, new Vector2(300, 200));
        ScrollView scroll = view.Add<ScrollView>();
        view.Add<ClearArea>();
        Node content = MakeWidget("content", view, Vector2.Zero, new Vector2(300, 100));
        content.Place!.Pivot = new Vector2(0.5f, 1);
        content.Add<ListLayout>().FitsContent = true;
        scroll.Content = content;
        for (int i = 0; i < 10; i++)
        {
            MakeButton($"item {i}", Vector2.Zero, new Vector2(300, 60), content);
        }

        stage.RunFrame();
        return scroll;
    }

    private Node MakeWidget(string name, Node parent, Vector2 at, Vector2 size)
    {
        Node node = stage.Create(name, parent);
        node.UsePlace().Size = size;
        node.Place!.Position = at;
        return node;
    }

    /// <summary>A point of the screen, from its middle. The widgets of these tests are placed in the same way.</summary>
    private static Vector2 At(float x, float y) => new(640 + x, 360 + y);

    /// <summary>Presses as soon as a press there counts.</summary>
    private void Tap(Vector2 point)
    {
        stage.RunUntil(() => !stage.Input.IsSettling(point));
        TapAtOnce(point);
    }

    /// <summary>Presses now, whether or not that counts.</summary>
    private void TapAtOnce(Vector2 point)
    {
        stage.Input.PointerDown(point);
        stage.Input.PointerUp(point);
        stage.RunFrame();
        stage.RunFrame();
    }
}
