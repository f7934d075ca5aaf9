namespace Stagecraft;

/// <summary>
/// Finds the places at which the lines of a paragraph end. Paragraphs and lines are stretches of one list of signs, from their first sign up to the one
/// before their end.
/// </summary>
internal static class LineBreaking
{
    /// <summary>The lines of a paragraph: each ends at its last gap, or within a word that is too long for a line.</summary>
    public static List<(int First, int End)> Break(List<Sign> signs, int first, int end, float width)
    {
        var lines = new List<(int, int)>();
        int gap = -1;
        float lineWidth = 0;
        for (int i = first; i < end; i++)
        {
            Sign sign = signs[i];
            while (lineWidth + sign.Advance > width && sign.Value != ' ' && i > first)
            {
                // At the last gap if there is one, else right here.
                (int last, int next) = gap > first ? (gap, gap + 1) : (i, i);
                lines.Add((first, last));
                (first, gap, lineWidth) = (next, -1, 0);
                for (int moved = next; moved < i; moved++)
                {
                    lineWidth += signs[moved].Advance;
                }
            }

            gap = sign.Value == ' ' ? i : gap;
            lineWidth += sign.Advance;
        }

        lines.Add((first, end));
        return lines;
    }

    /// <summary>Breaks at the narrowest width that takes no more lines, so that no single word is left for the last one.</summary>
    public static List<(int First, int End)> BreakEvenly(List<Sign> signs, int first, int end, float width)
    {
        List<(int First, int End)> lines = Break(signs, first, end, width);
        float least = LongestWord(signs, first, end);
        for (float most = width; lines.Count > 1 && most - least > 1;)
        {
            float middle = (least + most) / 2;
            List<(int First, int End)> tried = Break(signs, first, end, middle);
            (least, most, lines) = tried.Count > lines.Count ? (middle, most, lines) : (least, middle, tried);
        }

        return lines;
    }

    private static float LongestWord(List<Sign> signs, int first, int end)
    {
        float longest = 0;
        float word = 0;
        for (int i = first; i < end; i++)
        {
            word = signs[i].Value == ' ' ? 0 : word + signs[i].Advance;
            longest = Math.Max(longest, word);
        }

        return longest;
    }
}

/// <summary>A character, with the span that it comes from, its place there and its width.</summary>
internal readonly record struct Sign(int Value, int Span, int Place, float Advance);
