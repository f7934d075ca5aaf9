using System.Numerics;
using System.Text;

namespace Stagecraft;

/// <summary>A piece of a line: where its baseline begins, from the upper left corner of the text, y down.</summary>
internal readonly record struct TextRun(string Text, Colour? Colour, float Size, Vector2 Baseline);

/// <summary>Breaks a text into lines and places them. Sizes are in screen units.</summary>
internal sealed class TextLayout
{
    /// <summary>From line to line, as a part of the size.</summary>
    private const float LineHeight = 1.3f;

    /// <summary>The middle of letters lies this much above the baseline.</summary>
    private const float Middle = 0.37f;

    private readonly List<TextRun> runs = [];
    private readonly List<float> widths = [];
    private readonly List<(int First, int Count)> lines = [];

    private TextLayout()
    {
    }

    public IReadOnlyList<TextRun> Runs => runs;

    public Vector2 Size { get; private set; }

    /// <summary>How much smaller than asked the text was set.</summary>
    public float Scale { get; private set; } = 1;

    public static TextLayout Make(string text, TextStyle style, float size, Align align, float width, float height, bool wrap, float shrinkTo)
    {
        List<TextSpan> spans = MarkedText.Read(text);
        TextLayout layout = Set(spans, style, size, 1, wrap ? width : float.PositiveInfinity);
        for (float scale = 0.95f; scale >= shrinkTo - 0.001f && (layout.Size.X > width + 0.5f || layout.Size.Y > height + 0.5f); scale -= 0.05f)
        {
            layout = Set(spans, style, size, scale, wrap ? width : float.PositiveInfinity);
        }

        layout.AlignLines(align);
        return layout;
    }

    private static TextLayout Set(List<TextSpan> spans, TextStyle style, float size, float scale, float width)
    {
        var layout = new TextLayout { Scale = scale };
        var line = new List<(TextSpan Span, float Width)>();
        float lineWidth = 0;
        float y = 0;
        foreach (TextSpan span in spans)
        {
            float spanSize = (span.Size > 0 ? span.Size : size) * scale;
            var piece = new StringBuilder();
            float pieceWidth = 0;
            int breakAt = -1;
            foreach (Rune sign in span.Text.EnumerateRunes())
            {
                if (sign.Value == '\n')
                {
                    Close();
                    EndLine();
                    continue;
                }

                if (sign.Value is '\r' or MarkedText.Literal)
                {
                    continue;
                }

                float advance = style.Advance(sign) * spanSize;
                if (lineWidth + pieceWidth + advance > width && sign.Value != ' ' && (piece.Length > 0 || line.Count > 0))
                {
                    // At the last gap if there is one, else right here.
                    string rest = "";
                    if (breakAt >= 0)
                    {
                        rest = piece.ToString(breakAt + 1, piece.Length - breakAt - 1);
                        piece.Length = breakAt;
                    }

                    pieceWidth = Measure(piece.ToString(), style, spanSize);
                    Close();
                    EndLine();
                    piece.Append(rest);
                    pieceWidth = Measure(rest, style, spanSize);
                }

                if (sign.Value == ' ')
                {
                    breakAt = piece.Length;
                }

                piece.Append(sign.ToString());
                pieceWidth += advance;
            }

            Close();

            void Close()
            {
                if (piece.Length > 0)
                {
                    line.Add((span with { Text = piece.ToString(), Size = spanSize }, pieceWidth));
                    lineWidth += pieceWidth;
                }

                piece.Clear();
                pieceWidth = 0;
                breakAt = -1;
            }
        }

        EndLine();
        layout.Size = new Vector2(layout.widths.Count == 0 ? 0 : layout.widths.Max(), y);
        return layout;

        void EndLine()
        {
            float largest = line.Count == 0 ? size * scale : line.Max(static part => part.Span.Size);
            float height = largest * LineHeight;
            float baseline = y + (height / 2) + (largest * Middle);
            float x = 0;
            layout.lines.Add((layout.runs.Count, line.Count));
            foreach ((TextSpan span, float spanWidth) in line)
            {
                layout.runs.Add(new TextRun(span.Text, span.Colour, span.Size, new Vector2(x, baseline)));
                x += spanWidth;
            }

            layout.widths.Add(x);
            y += height;
            line.Clear();
            lineWidth = 0;
        }
    }

    private void AlignLines(Align align)
    {
        for (int i = 0; i < lines.Count; i++)
        {
            float room = Size.X - widths[i];
            float shift = align == Align.Centre ? room / 2 : align == Align.Right ? room : 0;
            for (int run = lines[i].First; run < lines[i].First + lines[i].Count; run++)
            {
                runs[run] = runs[run] with { Baseline = runs[run].Baseline + new Vector2(shift, 0) };
            }
        }
    }

    private static float Measure(string text, TextStyle style, float size)
    {
        float width = 0;
        foreach (Rune sign in text.EnumerateRunes())
        {
            width += style.Advance(sign) * size;
        }

        return width;
    }
}
