using System.Text.RegularExpressions;

namespace ContentBuilder.Templates;

/// <summary>A value put together from what a piece says and what its user fills in: each part's ids count where the part was written.</summary>
internal readonly record struct ScopedText(IReadOnlyList<(string Text, PieceScope Scope)> Parts)
{
    public string Text => Parts.Count == 1 ? Parts[0].Text : string.Concat(Parts.Select(static part => part.Text));

    /// <summary>Replaces what a pattern finds; the scope is that in which the find begins.</summary>
    public string Replace(Regex pattern, Func<Match, PieceScope, string> by)
    {
        ScopedText whole = this;
        return pattern.Replace(Text, match => by(match, whole.ScopeAt(match.Index)));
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
