using System.Numerics;
using System.Text;

namespace Stagecraft;

/// <summary>A piece of a line. Its baseline begins at a point that is measured from the upper left corner of the text, with y down.</summary>
internal readonly record struct TextRun(string Text, Colour? Colour, float Size, Vector2 Baseline);

/// <summary>The rectangle that a text is set into.</summary>
/// <param name="Size">Infinite where there is no limit.</param>
/// <param name="Align">The side to which the lines are set.</param>
/// <param name="Wraps">Whether lines that are too long are broken.</param>
/// <param name="ShrinkTo">A text that is too large gets smaller, down to this part of its size.</param>
internal readonly record struct TextFrame(Vector2 Size, Align Align, bool Wraps = false, float ShrinkTo = 1);

/// <summary>Places the letters of a text in lines. Sizes are in screen units.</summary>
internal sealed class TextLayout
{
    /// <summary>The distance between two lines, as a part of the size.</summary>
    private const float LineHeight = 1.3f;

    /// <summary>The middle of letters lies this much above the baseline.</summary>
    private const float Middle = 0.37f;

    /// <summary>A text that is too large is set smaller by this part of its size, again and again.</summary>
    private const float ShrinkStep = 0.05f;

    /// <summary>
    /// Texts of up to this many lines have lines of similar length. So have longer texts that are centred or set to the right. But a longer text that begins at
    /// the left fills one line after the other, as in a book.
    /// </summary>
    private const int MostEvenLines = 3;

    /// <summary>The size by which a text may be larger than its room.</summary>
    private const float Tolerance = 0.5f;

    private readonly List<TextRun> runs = [];
    private readonly List<float> widths = [];
    private readonly List<(int First, int Count)> lines = [];

    private TextLayout()
    {
    }

    public IReadOnlyList<TextRun> Runs => runs;

    public Vector2 Size { get; private set; }

    /// <summary>The factor by which the text was made smaller so that it fits.</summary>
    public float Scale { get; private set; } = 1;

    public static TextLayout Make(string text, TextStyle style, float size, TextFrame frame)
    {
        const float Rounding = 0.001f;
        List<TextSpan> spans = MarkedText.Read(text);
        float lineWidth = frame.Wraps ? frame.Size.X : float.PositiveInfinity;
        TextLayout layout = Set(spans, style, size, scale: 1, lineWidth);
        for (float scale = 1 - ShrinkStep; scale >= frame.ShrinkTo - Rounding && !layout.Fits(frame.Size); scale -= ShrinkStep)
        {
            layout = Set(spans, style, size, scale, lineWidth);
        }

        bool isParagraph = frame.Align == Align.Left && layout.lines.Count > MostEvenLines;
        if (frame.Wraps && layout.lines.Count > 1 && !isParagraph)
        {
            layout = Set(spans, style, size, layout.Scale, lineWidth, isEven: true);
        }

        layout.AlignLines(frame.Align);
        return layout;
    }

    private bool Fits(Vector2 room) => Size.X <= room.X + Tolerance && Size.Y <= room.Y + Tolerance;

    /// <summary>Sets the text, paragraph by paragraph, at a part of its size and in lines of at most that width.</summary>
    private static TextLayout Set(List<TextSpan> spans, TextStyle style, float size, float scale, float width, bool isEven = false)
    {
        var layout = new TextLayout { Scale = scale };
        spans = spans.ConvertAll(span => new TextSpan(WithPlainBreaks(span.Text), span.Colour, (span.Size > 0 ? span.Size : size) * scale));
        List<Sign> signs = Measure(spans, style);
        float y = 0;

        // Each paragraph ends before a line break or with the text.
        for (int first = 0, end; first <= signs.Count; first = end + 1)
        {
            end = signs.FindIndex(first, static sign => sign.Value == '\n');
            end = end < 0 ? signs.Count : end;
            List<(int First, int End)> lines = isEven
                ? LineBreaking.BreakEvenly(signs, first, end, width)
                : LineBreaking.Break(signs, first, end, width);
            foreach ((int from, int until) in lines)
            {
                PlaceLine(from, until);
            }
        }

        layout.Size = new Vector2(layout.widths.Max(), y);
        return layout;

        void PlaceLine(int first, int end)
        {
            // An empty line is as high as one of the text's usual letters.
            float largest = first == end ? size * scale : 0;
            for (int i = first; i < end; i++)
            {
                largest = Math.Max(largest, spans[signs[i].Span].Size);
            }

            float height = largest * LineHeight;
            layout.AddLine(spans, signs, first, end, baseline: y + (height / 2) + (largest * Middle));
            y += height;
        }
    }

    /// <summary>Adds a line, with a run for each span that it touches.</summary>
    private void AddLine(List<TextSpan> spans, List<Sign> signs, int first, int end, float baseline)
    {
        int firstRun = runs.Count;
        float x = 0;
        for (int i = first; i < end;)
        {
            Sign from = signs[i];
            TextSpan span = spans[from.Span];
            float left = x;
            for (; i < end && signs[i].Span == from.Span; i++)
            {
                x += signs[i].Advance;
            }

            bool goesOnInNextLine = i < signs.Count && signs[i].Span == from.Span;
            int until = goesOnInNextLine ? signs[i].Place : span.Text.Length;
            runs.Add(new TextRun(span.Text[from.Place..until], span.Colour, span.Size, new Vector2(left, baseline)));
        }

        lines.Add((firstRun, runs.Count - firstRun));
        widths.Add(x);
    }

    private static List<Sign> Measure(List<TextSpan> spans, TextStyle style)
    {
        var signs = new List<Sign>(spans.Sum(static span => span.Text.Length));
        for (int i = 0; i < spans.Count; i++)
        {
            int place = 0;
            foreach (Rune sign in spans[i].Text.EnumerateRunes())
            {
                signs.Add(new Sign(sign.Value, i, place, sign.Value == '\n' ? 0 : style.Advance(sign) * spans[i].Size));
                place += sign.Utf16SequenceLength;
            }
        }

        return signs;
    }

    /// <summary>Leaves out the first half of a Windows line break.</summary>
    private static string WithPlainBreaks(string text) => text.Replace("\r", "", StringComparison.Ordinal);

    private void AlignLines(Align align)
    {
        for (int i = 0; i < lines.Count; i++)
        {
            float shift = align.Shift(Size.X - widths[i]);
            for (int run = lines[i].First; run < lines[i].First + lines[i].Count; run++)
            {
                runs[run] = runs[run] with { Baseline = runs[run].Baseline + new Vector2(shift, 0) };
            }
        }
    }
}
