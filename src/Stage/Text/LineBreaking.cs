namespace Stagecraft;

/// <summary>
/// Finds the places at which the lines of a paragraph end. Paragraphs and lines are stretches of one list of signs, from their first sign up to the one
/// before their end.
/// </summary>
internal static class LineBreaking
{
    /// <summary>The lines of a paragraph, each as long as the width allows.</summary>
    public static List<(int First, int End)> Break(List<Sign> signs, int first, int end, float width)
    {
        var lines = new List<(int, int)>();
        int lineEnd = EndOfLine(signs, first, end, width);
        while (lineEnd < end)
        {
            lines.Add((first, lineEnd));

            // The gap between two words belongs to neither line.
            first = signs[lineEnd].Value == ' ' ? lineEnd + 1 : lineEnd;
            lineEnd = EndOfLine(signs, first, end, width);
        }

        lines.Add((first, end));
        return lines;
    }

    /// <summary>
    /// Breaks into lines of much the same width, so that no single word is left for the last one. If that takes no more lines, each sentence begins a new one.
    /// </summary>
    public static List<(int First, int End)> BreakEvenly(List<Sign> signs, int first, int end, float width)
    {
        List<(int First, int End)> lines = BreakNarrowly(signs, first, end, width);
        if (lines.Count == 1)
        {
            return lines;
        }

        List<(int First, int End)> bySentence =
            [.. Sentences(signs, first, end).SelectMany(sentence => BreakNarrowly(signs, sentence.First, sentence.End, width))];
        return bySentence.Count == lines.Count ? bySentence : lines;
    }

    /// <summary>The sentences of a paragraph, without the gaps between them.</summary>
    private static IEnumerable<(int First, int End)> Sentences(List<Sign> signs, int first, int end)
    {
        for (int i = first + 1; i < end - 1; i++)
        {
            // A number may follow an abbreviation, as in "No. 5".
            bool isEnd = signs[i].Value == ' ' && signs[i - 1].Value is ('.' or '!' or '?') && signs[i + 1].Value is not (>= '0' and <= '9');
            if (isEnd)
            {
                yield return (first, i);
                first = i + 1;
            }
        }

        yield return (first, end);
    }

    /// <summary>Breaks at the narrowest width that takes no more lines.</summary>
    private static List<(int First, int End)> BreakNarrowly(List<Sign> signs, int first, int end, float width)
    {
        List<(int First, int End)> lines = Break(signs, first, end, width);
        if (lines.Count == 1)
        {
            return lines;
        }

        // That width lies between the longest word's and the given one. This halves the range until the width is known to a unit.
        float narrowest = LongestWord(signs, first, end);
        float wideEnough = width;
        while (wideEnough - narrowest > 1)
        {
            float middle = (narrowest + wideEnough) / 2;
            List<(int First, int End)> tried = Break(signs, first, end, middle);
            if (tried.Count > lines.Count)
            {
                narrowest = middle;
            }
            else
            {
                wideEnough = middle;
                lines = tried;
            }
        }

        return lines;
    }

    /// <summary>
    /// Where the line that begins with a sign ends: at the last gap before the width is used up, or within a word that is too long for a line. If all fits,
    /// that is the paragraph's end.
    /// </summary>
    private static int EndOfLine(List<Sign> signs, int first, int end, float width)
    {
        int lastGap = first;
        float lineWidth = 0;
        for (int i = first; i < end; i++)
        {
            // A gap may hang over the edge, and a line has at least one sign.
            bool isGap = IsGap(signs, i);
            if (lineWidth + signs[i].Advance > width && !isGap && i > first)
            {
                return lastGap > first ? lastGap : i;
            }

            lastGap = isGap ? i : lastGap;
            lineWidth += signs[i].Advance;
        }

        return end;
    }

    /// <summary>Whether a line may end at a sign. A number in brackets, as in "more health (+8%)", stays with the word that it belongs to.</summary>
    private static bool IsGap(List<Sign> signs, int i)
    {
        bool isBeforeNumber = i + 2 < signs.Count && signs[i + 1].Value == '(' && signs[i + 2].Value is ('+' or '−' or (>= '0' and <= '9'));
        return signs[i].Value == ' ' && !isBeforeNumber;
    }

    private static float LongestWord(List<Sign> signs, int first, int end)
    {
        float longest = 0;
        float word = 0;
        for (int i = first; i < end; i++)
        {
            word = IsGap(signs, i) ? 0 : word + signs[i].Advance;
            longest = Math.Max(longest, word);
        }

        return longest;
    }
}

/// <summary>A character, with the span that it comes from, its place there and its width.</summary>
internal readonly record struct Sign(int Value, int Span, int Place, float Advance);
