/*
 * Plays typing, composed syllables, editing keys, clicks and drags into an InputField and checks
 * its value, caret, marked text and label. WidgetStage supplies the stage, the placing of widgets
 * and the shared list of notes, to which MakeField adds the value whenever an editing ends. Input
 * is handed to Stage.Input first, and a test runs at least one frame before it looks at what the
 * input did. Two tests make a stage of their own with a content folder.
 */
using System.Globalization;
using System.Numerics;
using Stagecraft;
using Xunit;
using static Tests.StageTests.WidgetStage;

namespace Tests.StageTests;

public sealed class InputFieldTests : IDisposable
{
    private readonly WidgetStage widgets = new();

    private Stage Stage => widgets.Stage;

    private List<string> Notes => widgets.Notes;

    public void Dispose() => widgets.Dispose();

    [Fact]
    public void A_syllable_shows_while_it_is_composed_and_counts_when_it_is_finished()
    {
        InputField field = MakeField(width: 280);
        field.BeginEdit();
        // The label shows what is composed, but the value stays empty. The finished syllable
        // differs from this one, so the test also shows that it takes its place and isn't added
        // behind it.
        Stage.Input.Compose("하");
        Stage.RunFrame();
        Assert.Equal("", field.Value);
        Assert.Contains("하", field.Label!.Value, StringComparison.Ordinal);
        Stage.Input.Type("한");
        Stage.RunFrame();
        Assert.Equal("한", field.Value);
    }

    [Fact]
    public void The_back_key_first_ends_the_editing_of_a_changed_field()
    {
        InputField field = MakeField(width: 280);
        // The screen shares the list of notes with the field, so the list tells which of the two
        // got the back key, and in what order.
        Stage.Create("screen").Add<Screen>().Notes = Notes;
        field.BeginEdit();
        // The text comes in two portions because each is a step of its own for undo. That is why
        // one undo later leaves "do".
        Stage.Input.Type("do");
        Stage.Input.Type("ne");
        PressBack();
        Assert.Equal(["done"], Notes);

        // To take back what was typed earlier is a change too.
        field.BeginEdit();
        // The history outlives the end of an editing: this takes back "ne", which was typed before
        // the first back key.
        Stage.Input.Press(EditKey.Undo);
        PressBack();
        Assert.Equal(["done", "do"], Notes);

        // Only what the player enters is told, not what code sets.
        field.Value = "by code";
        // The editing ended with the last back key, so this one goes through to the screen, and
        // the value set by code is not noted.
        PressBack();
        Assert.Equal(["done", "do", "back"], Notes);

        void PressBack()
        {
            Stage.Input.PressBack();
            Stage.RunFrame();
        }
    }

    [Fact]
    public void A_field_has_another_picture_from_the_click_on_it_to_the_end_of_the_editing()
    {
        InputField field = MakeField(width: 280);
        Picture body = field.Body = field.Node.Get<Picture>()!;
        // The sprite that the body has before the click must come back afterwards, so it is kept
        // here for comparison.
        Sprite rest = body.Sprite = new Sprite { Name = "rest", Size = Vector2.One };
        field.FocusSprite = new Sprite { Name = "focus", Size = Vector2.One };
        widgets.Tap(At(0, 0));
        Assert.Same(field.FocusSprite, body.Sprite);
        // The picture changes back within this call, without a frame in between.
        field.FinishEdit();
        Assert.Same(rest, body.Sprite);
    }

    [Fact]
    public void A_syllable_that_is_still_composed_at_the_end_counts_once()
    {
        InputField field = MakeField(width: 280, maxLength: 4);
        // With room for four letters, even a syllable counted once too often would fit, as "별담담담".
        // The limit therefore can't hide such a mistake.
        field.Value = "별";
        field.BeginEdit();
        Stage.Input.Compose("담");
        // Enter comes while the syllable is still composed. It goes into the value before the end
        // of the editing is told, hence "별담" in the notes.
        Stage.Input.Press(EditKey.Enter);
        Stage.RunFrame();
        Assert.Equal(["별담"], Notes);

        // The input method sends it late, and only what comes after that was typed.
        field.BeginEdit();
        // The first of these two is the late copy of the syllable that already counted and is
        // dropped. The second is new, which makes "별담담".
        Stage.Input.Type("담");
        Stage.Input.Type("담");
        Stage.RunFrame();
        Assert.Equal("별담담", field.Value);
    }

    [Fact]
    public void Enter_leaves_a_field_open_if_it_was_meant_for_what_the_screen_covers()
    {
        InputField field = MakeField(width: 280, maxLength: 8);
        field.BeginEdit();
        // After this call, an Enter must not end the editing, while typed text still goes into the
        // field. Both arrive before the same frame, so the field has to tell them apart by kind
        // and not by time.
        Stage.Input.TakeBySurprise();
        Stage.Input.Press(EditKey.Enter);
        Stage.Input.Type("Nora");
        Stage.RunFrame();
        Assert.Equal("Nora", field.Value);
    }

    [Fact]
    public void Space_that_goes_on_writes_nothing_into_the_field_that_comes()
    {
        InputField field = MakeField(width: 280, maxLength: 8);
        Node next = widgets.Add("next", new Vector2(0, 200), new Vector2(200, 60));
        next.Add<Picture>();
        Button button = next.Add<Button>();
        button.Keys = ButtonKeys.Space;
        // The key that presses the button also opens the field, so the space typed with it could
        // land there as its first letter.
        button.Click.Add(field.BeginEdit);
        Stage.Input.Press(EditKey.Space);
        // A real press of the space bar gives both a key and a typed sign, so the test sends both
        // each time.
        Stage.Input.Type(" ");
        Stage.RunSeconds(0.1f);

        // Another screen with a field comes up by itself, and the player presses once more.
        Stage.Input.TakeBySurprise();
        Stage.Input.Press(EditKey.Space);
        Stage.Input.Type(" ");
        // The name follows the second space at once, and must arrive whole although the space
        // before it is refused.
        Stage.Input.Type("Nora");
        Stage.RunSeconds(0.1f);
        Assert.Equal("Nora", field.Value);
    }

    [Fact]
    public void The_player_can_scroll_a_list_while_typing()
    {
        InputField field = MakeField(width: 280);
        Node list = widgets.Add("list", new Vector2(0, 200), new Vector2(280, 200));
        list.Add<Picture>();
        list.Add<ScrollView>();
        field.BeginEdit();
        // The list spans heights from 100 to 300, well clear of the field, which ends at 30. The
        // tap therefore hits the list alone, and the editing must go on.
        widgets.Tap(At(0, 200));
        Stage.Input.Type("on");
        Stage.RunFrame();
        Assert.Equal("on", field.Value);
    }

    /// <summary>The emoji takes the room of two letters, so only half of it would fit behind the first three.</summary>
    [Theory]
    [InlineData("abcde", "abcd")]
    [InlineData("abc😀", "abc")]
    public void A_field_with_room_for_four_letters_cuts_no_sign_in_two(string typed, string value)
    {
        InputField field = MakeField(width: 280, maxLength: 4);
        // The field is full at the start, so new text fits only because it replaces the marked
        // value.
        field.Value = "four";
        field.BeginEdit();
        Stage.Input.Press(EditKey.SelectAll);
        // In UTF-16 the emoji counts as two, so "abc😀" has a length of 5. Cutting at 4 would leave
        // half of the emoji, so it is left out whole.
        Stage.Input.Type(typed);
        Stage.RunFrame();
        Assert.Equal(value, field.Value);
    }

    [Fact]
    public void A_field_shows_the_end_of_a_long_value_while_somebody_types_and_otherwise_its_beginning()
    {
        const float Width = 280;
        InputField field = MakeField(Width);
        field.BeginEdit();
        // These 160 letters are far wider than the field, so the label can hold only a part of
        // them. The caret stands behind "end".
        Stage.Input.Type($"begin {new string('w', 150)} end");
        Stage.RunFrame();
        // The lower bound rules out an empty label, which would fit at any width.
        Assert.InRange(field.Label!.PreferredSize().X, 1, Width);
        Assert.Contains("end", field.Label.Value, StringComparison.Ordinal);

        field.FinishEdit();
        Stage.RunFrame();
        Assert.InRange(field.Label.PreferredSize().X, 1, Width);
        Assert.StartsWith("begin", field.Label.Value, StringComparison.Ordinal);
    }

    /// <summary>
    /// What the player does stands in a row: editing keys, where "word" moves by a whole word and "mark" marks on the way, clicks and drags at letters, counted
    /// from 0, and what is typed. A syllable may be composed before it is typed, or given up. In the result "|" is the caret, and "[" the other end of what is
    /// marked.
    /// </summary>
    [Theory]
    [InlineData("one two three", "word left", "one two |three")]
    [InlineData("one two three", "word left, word left, mark word right", "one [two |three")]
    [InlineData("one two three", "word backspace", "one two |")]
    [InlineData("one two three", "word backspace, undo, undo, undo", "one two three|")]
    [InlineData("one two three", "selectall, compose 가, type 가, undo", "one two three|")]
    [InlineData("one two three", "selectall, compose 가, give up, undo, type x, undo", "one two three|")]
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
        // The value is set after the editing begins, and the caret then stands at its end, where
        // each row starts.
        field.Value = value;
        string clipboard = "";
        foreach (string key in keys.Split(", "))
        {
            string[] words = key.Split(' ');
            switch (words[0])
            {
                // Two clicks at the same letter follow each other within a tenth of a second and
                // count as a double click, which marks the word together with the space behind it.
                case "click":
                    widgets.Tap(PointOf(words[1]));
                    break;
                case "drag":
                    Stage.Input.PointerDown(PointOf(words[1]));
                    // The press needs a frame of its own, so that the caret has moved to the first
                    // letter before the second point is measured.
                    Stage.RunFrame();
                    Stage.Input.PointerMove(PointOf(words[2]));
                    Stage.Input.PointerUp(PointOf(words[2]));
                    break;
                case "cut":
                    // The field hands the marked text to the callback, and the local variable
                    // plays the clipboard until "paste" types it.
                    Stage.Input.Copy(text => clipboard = text, cuts: true);
                    break;
                case "type":
                    // Takes the rest of the entry as it is, for the split words would lose any
                    // spaces in it. In the row with control signs the line break and the tab each
                    // become one space, and the last sign is dropped.
                    Stage.Input.Type(key["type ".Length..]);
                    break;
                case "compose":
                    Stage.Input.Compose(words[1]);
                    break;
                case "give":
                    // An empty composition means that the syllable is given up. What was marked
                    // before it must then come back with undo.
                    Stage.Input.Compose("");
                    break;
                case "paste":
                    Stage.Input.Type(clipboard);
                    break;
                default:
                    // The last word names the key and those before it are switches: "mark word
                    // right" is Right with both set. Case is ignored, so "selectall" finds
                    // SelectAll.
                    Stage.Input.Press(Enum.Parse<EditKey>(words[^1], ignoreCase: true), words.Contains("word"), words.Contains("mark"));
                    break;
            }

            // Lets the field take in each step before the next one, because PointOf and the
            // clipboard depend on its state.
            Stage.RunSeconds(0.1f);
        }

        Assert.Equal(expected, WithSigns(field));

        // Turns the gap before a letter into a point on the screen. With the caret at 2, the point
        // for 7 is measured with the caret's width added, while a place at or before the caret
        // needs none. Half the width is taken off because At counts from the middle of the screen.
        Vector2 PointOf(string letter)
        {
            // The text begins at the field's left edge. The caret takes some room in it.
            int place = int.Parse(letter, CultureInfo.InvariantCulture);
            return At(field.Label!.WidthOf(field.Value[..place] + (place > field.Caret ? "|" : "")) - (Width / 2), 0);
        }
    }

    /// <summary>The field's value with "|" at the caret, and with "[" at the other end of what is marked.</summary>
    private static string WithSigns(InputField field)
    {
        if (field.Marked.Length == 0)
        {
            return field.Value.Insert(field.Caret, "|");
        }

        // What stands farther to the right goes in first, so that it doesn't move the other place.
        int start = field.Value.IndexOf(field.Marked, StringComparison.Ordinal);
        int end = start + field.Marked.Length;
        // The caret is at one end of the marked text, and this finds out which. With "two " marked
        // in "one two three" and the caret at 8, "|" goes in at 8 and then "[" at 4, which gives
        // "one [two |three".
        return field.Caret == start
            ? field.Value.Insert(end, "[").Insert(start, "|")
            : field.Value.Insert(field.Caret, "|").Insert(start, "[");
    }

    [Fact]
    public void Dragging_beyond_the_edge_marks_what_has_no_room()
    {
        InputField field = MakeField(width: 400);
        // The numbers from 10 to 89 make 160 digits, more than the field can show at once.
        string value = field.Value = string.Concat(Enumerable.Range(10, 80));

        // The press counts for what shows there before the caret comes.
        Stage.Input.PointerDown(At(-140, 0));
        Stage.RunFrame();
        int start = field.Caret;
        Assert.InRange(start, 1, 15);

        // First beyond the right edge of the field, then beyond the left one.
        foreach ((float x, string marked) in new[] { (260, value[start..]), (-240f, value[..start]) })
        {
            Stage.Input.PointerMove(At(x, 0));
            // The pointer rests while time passes, so the text has to scroll on by itself until
            // its end is reached.
            Stage.RunSeconds(3);
            // The place of the press stays the fixed end of what is marked, also when the pointer
            // goes to the other side.
            Assert.Equal(marked, field.Marked);
        }
    }

    [Fact]
    public void What_is_marked_has_a_ground_behind_it()
    {
        InputField field = MakeField(width: 400);
        // The ground starts without any size, so the size checked below can only come from the
        // field.
        Node ground = field.MarkedGround = widgets.Add("ground", Vector2.Zero, Vector2.Zero, field.Node);
        field.BeginEdit();
        field.Value = "one two";
        Stage.Input.Press(EditKey.Left, byWord: true, marks: true);
        Stage.RunFrame();
        Assert.True(ground.IsActive);

        // The caret stands before the marked word.
        Assert.Equal((field.Label!.WidthOf("one |"), field.Label.WidthOf("two")), (ground.Place!.Position.X, ground.Place.Size.X));
        // Typing replaces the marked word, so nothing is marked and the ground must go.
        Stage.Input.Type("x");
        Stage.RunFrame();
        Assert.False(ground.IsActive);
    }

    [Fact]
    public void The_letters_stay_in_their_places_while_the_caret_blinks()
    {
        using var furnished = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        Node node = furnished.Create("field");
        InputField field = node.Add<InputField>();
        field.Label = node.Add<Text>();
        field.BeginEdit();
        field.Value = "one two";
        // The caret has to stand between letters. At the end of the text, nothing behind it could
        // move when it vanishes.
        furnished.Input.Press(EditKey.Left, byWord: true);
        HashSet<string> looks = [];
        HashSet<float> widths = [];
        for (int frame = 0; frame < 60; frame++)
        {
            furnished.RunFrame();
            looks.Add(field.Label.Value);
            widths.Add(field.Label.TextSize.X);
        }

        // One second of frames must show two texts, with the caret and without it, but just one
        // width. A single text would mean that it never blinked.
        Assert.Equal((2, 1), (looks.Count, widths.Count));
    }

    [Fact]
    public void Signs_that_no_typeface_has_are_refused()
    {
        using var furnished = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        Node node = furnished.Create("field");
        InputField field = node.Add<InputField>();
        field.Label = node.Add<Text>();
        field.BeginEdit();
        furnished.Input.Type("한🙂 שa 🙂 ♥");
        furnished.RunFrame();
        // The Hebrew letter and both emoji are gone, but the heart stays. Where an emoji stood
        // between two spaces, one space is left.
        Assert.Equal("한 a ♥", field.Value);
    }

    /// <summary>A field in the middle of the screen that notes its value when its editing ends.</summary>
    private InputField MakeField(float width, int maxLength = 0)
    {
        Node node = widgets.Add("field", Vector2.Zero, new Vector2(width, 60));
        node.Add<Picture>();
        InputField field = node.Add<InputField>();
        field.Label = widgets.Add("label", Vector2.Zero, new Vector2(width, 40), node).Add<Text>();
        field.MaxLength = maxLength;
        field.EndEdit.Add(() => Notes.Add(field.Value));
        return field;
    }

    /// <summary>Notes the back key when it reaches the screen.</summary>
    private sealed class Screen : Component
    {
        public List<string> Notes { get; set; } = [];

        protected internal override void OnUpdate()
        {
            // Update sees the key only in a frame in which no field has used it up.
            if (Stage.Input.Back)
            {
                Notes.Add("back");
            }
        }
    }
}
