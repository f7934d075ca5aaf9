using System.Globalization;

namespace Stagecraft;

/// <summary>A piece of text in one colour and size.</summary>
/// <param name="Colour">The colour, or null for the text's own.</param>
/// <param name="Size">The size, or 0 for the text's own.</param>
internal readonly record struct TextSpan(string Text, Colour? Colour, float Size);

/// <summary>Reads the marks &lt;color=#rrggbb&gt; and &lt;size=n&gt;. Whatever is no such mark is text.</summary>
internal static class MarkedText
{
    /// <summary>The letter without width that <see cref="Text.Escape"/> puts behind a "&lt;", so that it begins no mark.</summary>
    public const char Literal = '\u200B';

    public static List<TextSpan> Read(string text)
    {
        var spans = new List<TextSpan>();
        if (!text.Contains('<'))
        {
            spans.Add(new TextSpan(text, null, 0));
            return spans;
        }

        var colours = new Stack<Colour>();
        var sizes = new Stack<float>();
        var plain = new System.Text.StringBuilder();
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] != '<')
            {
                plain.Append(text[i]);
                continue;
            }

            if (i + 1 < text.Length && text[i + 1] == Literal)
            {
                plain.Append('<');
                i++;
                continue;
            }

            int end = text.IndexOf('>', i);
            if (end < 0 || !Apply(text[(i + 1)..end], colours, sizes, Flush))
            {
                plain.Append('<');
                continue;
            }

            i = end;
        }

        Flush();
        return spans;

        void Flush()
        {
            if (plain.Length > 0)
            {
                Colour? colour = colours.TryPeek(out Colour innermost) ? innermost : null;
                float size = sizes.TryPeek(out float innerSize) ? innerSize : 0;
                spans.Add(new TextSpan(plain.ToString(), colour, size));
                plain.Clear();
            }
        }
    }

    /// <summary>Changes the colour or the size of what follows. Returns false, and does nothing, if the text between the brackets is no mark.</summary>
    private static bool Apply(string mark, Stack<Colour> colours, Stack<float> sizes, Action flush)
    {
        if (mark.StartsWith("color=", StringComparison.Ordinal) && Colour.TryParse(mark["color=".Length..], out Colour colour))
        {
            flush();
            colours.Push(colour);
        }
        else if (mark.StartsWith("size=", StringComparison.Ordinal)
            && float.TryParse(mark["size=".Length..], NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size > 0)
        {
            flush();
            sizes.Push(size);
        }
        else if (mark == "/color")
        {
            flush();
            colours.TryPop(out _);
        }
        else if (mark == "/size")
        {
            flush();
            sizes.TryPop(out _);
        }
        else
        {
            return false;
        }

        return true;
    }
}
