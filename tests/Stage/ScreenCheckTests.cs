/*
 * Builds small canvases in memory and compares the faults that ScreenCheck.Look finds on them with
 * the expected ones. The tests cover letters that are too small or too wide for their box, press
 * areas that are too small for a finger, and words that lie over other words. Each test compares
 * the whole list, so an extra fault fails it as much as a missing one. A fault begins with the
 * path of its node, such as canvas/text. xUnit makes a new instance for each case, so no case sees
 * the nodes of another.
 */
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class ScreenCheckTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Letters must be at least 15 high. Words shrink to fit their box, but never below that. Without a typeface each letter is half as wide as it is high, so
    /// the five letters of "words" are 50 wide at a size of 20, and 38 at the least size.
    /// </summary>
    [Theory]
    [InlineData(20, 40, 1, null, Label = "shrunk to fit")]
    [InlineData(16, 34, 1, "\"words\" is 38 by 20 and doesn't fit 34 by 40", Label = "too long at the least size")]
    [InlineData(14, 60, 1, "the letters of \"words\" are 14.0 high, below 15", Label = "too small from the start")]
    [InlineData(16, 60, 0.5f, "the letters of \"words\" are 8.0 high, below 15", Label = "too small by its object's scale")]
    public void Words_shrink_into_their_box_only_while_everybody_can_read_them(float size, float width, float scale, string? fault)
    {
        Node canvas = stage.Create("canvas");
        canvas.Add<Canvas>();
        Text text = stage.Create("text", canvas).Add<Text>();
        text.Node.UsePlace().Size = new Vector2(width, 40);
        // The height that counts includes the scale of the node: a size of 16 at a scale of 0.5
        // gives letters 8 high, although 16 alone would do.
        text.Node.LocalScale = new Vector2(scale);
        (text.Value, text.FontSize) = ("words", size);
        // At a size of 20 the word is 50 wide, so a box of 40 needs it to shrink to about 16,
        // which is still above 15.
        Assert.Equal(fault == null ? [] : [$"canvas/text: {fault}"], ScreenCheck.Look(stage));
    }

    [Theory]
    [InlineData(40, "its press area is 40 by 40, below 44")]
    [InlineData(44, null)]
    public void A_small_button_needs_an_area_around_it_that_a_finger_can_press(float around, string? fault)
    {
        Node canvas = stage.Create("canvas");
        canvas.Add<Canvas>();
        Node button = stage.Create("button", canvas);
        // At 30 the button itself is below the limit of 44, so it passes only if the check counts
        // the clear area that is its child.
        button.UsePlace().Size = new Vector2(30);
        button.Add<Button>().Click.Add(static () => { });
        Node area = stage.Create("area", button);
        area.UsePlace().Size = new Vector2(around);
        area.Add<ClearArea>();
        Assert.Equal(fault == null ? [] : [$"canvas/button: {fault}"], ScreenCheck.Look(stage));
    }

    [Theory]
    [InlineData(0, false, true, Label = "on the same place")]
    [InlineData(0, true, false, Label = "with a panel between them")]
    [InlineData(15, false, true, Label = "touching")]
    [InlineData(20, false, false, Label = "one below the other")]
    public void Letters_dont_lie_over_others_that_can_be_seen(float down, bool hasPanel, bool isFault)
    {
        Node canvas = stage.Create("canvas");
        canvas.Add<Canvas>();
        Write("first", 0);
        if (hasPanel)
        {
            Node panel = stage.Create("panel", canvas);
            // The panel covers the whole box of the first word. It has to be created between the
            // two words, because later siblings lie above earlier ones.
            panel.UsePlace().Size = new Vector2(200, 100);
            panel.Add<Picture>().Colour = Colour.Black;
        }

        Write("second", down);
        Assert.Equal(isFault ? ["canvas/second: \"second\" lies over \"first\""] : [], ScreenCheck.Look(stage));

        void Write(string words, float down)
        {
            Text text = stage.Create(words, canvas).Add<Text>();
            // The boxes are 40 high and still overlap when one is 20 further down, yet that case
            // has no fault: what counts is the letters, which are 20 high.
            text.Node.UsePlace().Size = new Vector2(200, 40);
            text.Node.UsePlace().Position = new Vector2(0, -down);
            (text.Value, text.FontSize) = (words, 20);
        }
    }
}
