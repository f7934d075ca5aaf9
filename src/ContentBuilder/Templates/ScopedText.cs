using System.Text.RegularExpressions;

namespace ContentBuilder.Templates;

/// <summary>
/// An attribute's value whose {attributes} are filled in. It remembers which template each part comes from, because an id means an object of the template
/// in which it is written: if a popup fills "#title" into a button's "{target}", that is the popup's title, even if the button has a title, too.
/// </summary>
/// <param name="Parts">The parts from left to right, each with the use of the template in which it is written.</param>
internal readonly record struct ScopedText(IReadOnlyList<(string Text, PieceScope Scope)> Parts)
{
    /// <summary>The whole value.</summary>
    public string Text => Parts.Count == 1 ? Parts[0].Text : string.Concat(Parts.Select(static part => part.Text));

    /// <summary>Replaces all that a pattern finds, such as ids.</summary>
    /// <param name="replacement">Gives the new text for a match, from the match and the scope in which it is written.</param>
    public string Replace(Regex pattern, Func<Match, PieceScope, string> replacement)
    {
        ScopedText whole = this;
        return pattern.Replace(Text, match => replacement(match, whole.ScopeAt(match.Index)));
    }

    /// <summary>The scope of the part in which a letter of the text stands.</summary>
    private PieceScope ScopeAt(int letter)
    {
        int end = 0;
        foreach ((string text, PieceScope scope) in Parts)
        {
            end += text.Length;
            if (letter < end)
            {
                return scope;
            }
        }

        throw new ArgumentOutOfRangeException(nameof(letter));
    }
}
