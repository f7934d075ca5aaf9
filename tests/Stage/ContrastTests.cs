/*
 * Checks that ContrastCheck reports words too pale for a white background, with a stricter limit
 * for small words than for large ones. Each case puts one text on a canvas, looks for faults, then
 * covers the text and looks again.
 */
using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class ContrastTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly Node canvas;

    public ContrastTests()
    {
        canvas = stage.Create("canvas");
        canvas.Add<Canvas>();
    }

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData("#767676", 16, "")]
    [InlineData("#808080", 16, "\"words\" has a contrast of 3.9 to 1, below 4.5")]
    [InlineData("#808080", 20, "")]
    [InlineData("#A0A0A0", 20, "\"words\" has a contrast of 2.6 to 1, below 3")]
    public void Words_must_stand_out_from_white_paper_and_large_ones_less(string ink, float size, string fault)
    {
        Text text = stage.Create("text", canvas).Add<Text>();
        text.Node.UsePlace().Size = new Vector2(200, 40);
        (text.Value, text.FontSize, text.Colour) = ("words", size, Colour.Parse(ink));
        // The same #808080 has a contrast of 3.9, which fails the limit of 4.5 at size 16 but
        // passes the limit of 3 at size 20.
        Assert.Equal(fault.Length == 0 ? [] : [$"canvas/text: {fault}"], Look());

        // Whatever a popup shades is not to be read.
        Node shade = stage.Create("shade", canvas);
        // The shade has to cover the whole text, or the faulty inks would still be reported.
        shade.UsePlace().Stretch();
        shade.Add<Picture>();
        Assert.Empty(Look());
    }

    private List<string> Look() => new ContrastCheck(stage, static _ => Colour.White).Look();
}
