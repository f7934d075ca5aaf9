using System.Numerics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class TextTests
{
    /// <summary>Without a typeface a Latin letter is 5 wide at this size, and a Korean one 9.</summary>
    private static readonly TextStyle Style = new(null, 10, new TextMaterial("plain", Colour.Black));

    /// <summary>In the result "|" stands between two spans. A colour follows after ":", and a size after "@".</summary>
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("a <color=#ff0000>red</color> word", "a |red:ff0000| word")]
    [InlineData("<size=30>big <color=#00ff00>green</size></color>", "big @30|green:00ff00@30")]
    [InlineData("1 < 2 <b>x</b> <color=red>", "1 < 2 <b>x</b> <color=red>")]
    [InlineData("</color></size>x", "x")]
    public void Marks_are_read_and_everything_else_is_text(string text, string spans)
    {
        Assert.Equal(spans, string.Join('|', MarkedText.Read(text).Select(Write)));

        static string Write(TextSpan span)
        {
            string colour = span.Colour is { } c ? $":{(int)(c.R * 255):x2}{(int)(c.G * 255):x2}{(int)(c.B * 255):x2}" : "";
            return span.Text + colour + (span.Size > 0 ? $"@{span.Size}" : "");
        }
    }

    [Fact]
    public void An_outline_is_round_and_stays_inside_its_picture()
    {
        // The dot lies in the second column and the third row. In the result "#" is covered, and "+" in part.
        const int Width = 7, Height = 5, Covered = 255;
        byte[] dot = new byte[Width * Height];
        dot[(2 * Width) + 1] = Covered;
        IEnumerable<string> rows = GlyphOutline.Widen(dot, Width, Height, radius: 2)
            .Select(static cover => cover switch { Covered => '#', 0 => '.', _ => '+' })
            .Chunk(Width)
            .Select(static row => new string(row));
        Assert.Equal(["+#++...", "###+...", "####...", "###+...", "+#++..."], rows);
    }

    [Fact]
    public void What_players_typed_shows_as_typed_inside_marked_text()
    {
        string typed = "<color=#ff0000>boo</color>";
        Assert.Equal(["name: ", typed], MarkedText.Read($"name: <color=#00ff00>{Text.Escape(typed)}</color>").Select(static span => span.Text));
    }

    [Theory]
    [InlineData("one two three", 45, "one two|three")]
    [InlineData("onetwothree", 27, "onetw|othre|e")]
    [InlineData("a\nb", 100, "a|b")]
    [InlineData("one two three four", 75, "one two|three four")]
    [InlineData("one two three four\nfive", 75, "one two|three four|five")]
    [InlineData("One. Two three", 60, "One.|Two three")]
    [InlineData("One two three four. Five", 75, "One two three|four. Five")]
    [InlineData("one two three (+5%)", 75, "one two|three (+5%)")]
    [InlineData("종이 인형극", 45, "종이|인형극")]
    [InlineData("one <color=#ff0000>two</color>. <color=#ff0000>three</color>", 38, "one|two|.|three")]
    public void Lines_break_at_gaps_and_evenly_and_only_then_in_words(string text, float width, string lines)
    {
        TextLayout layout = TextLayout.Make(text, Style, 10, new TextFrame(new Vector2(width, 1000), Align.Left, Wraps: true));
        Assert.Equal(lines, string.Join('|', layout.Runs.Select(static run => run.Text)));
    }

    /// <summary>The height of a line includes some room above and below most letters. A third of the letters' size may hang over, but not more.</summary>
    [Theory]
    [InlineData(15)]
    [InlineData(60)]
    public void A_text_overflows_by_its_own_size_whatever_its_style_says(float size)
    {
        using var stage = new Stage(new StageSetup());
        Text text = stage.Create("text").Add<Text>();
        (text.Value, text.FontSize, text.ShrinkTo) = ("x", size, 1);
        float line = text.TextSize.Y;
        Place place = text.Node.UsePlace();
        place.SetActualSize(new Vector2(1000, line - (0.3f * size)));
        Assert.False(text.Overflows);
        place.SetActualSize(new Vector2(1000, line - (0.4f * size)));
        Assert.True(text.Overflows);
    }

    [Fact]
    public void A_long_text_shrinks_only_as_far_as_allowed()
    {
        // The text is 100 wide and has room for 50.
        const float Least = 0.8f;
        TextLayout layout = TextLayout.Make(new string('x', 20), Style, 10, new TextFrame(new Vector2(50, 20), Align.Left, ShrinkTo: Least));
        Assert.Equal(Least, layout.Scale, 0.01f);
        Assert.Equal(100 * Least, layout.Size.X, 0.5f);
    }
}
