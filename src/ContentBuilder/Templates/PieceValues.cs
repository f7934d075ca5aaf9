using System.Text.RegularExpressions;

namespace ContentBuilder.Templates;

/// <summary>What a use fills in for an {attribute} of its piece, and where that is written.</summary>
internal readonly record struct GivenValue(ScopedText Value, SourcePlace Origin);

/// <summary>What stands for the {attributes} of a piece: the defaults in its root, and what a use fills in.</summary>
internal sealed partial class PieceValues
{
    private readonly PieceScope scope;
    private readonly Dictionary<string, ScopedText> values = [];

    /// <param name="scope">The use of the piece.</param>
    /// <param name="given">What is filled in, by the names of the attributes.</param>
    public PieceValues(PieceScope scope, Dictionary<string, GivenValue> given)
    {
        this.scope = scope;
        string defaults = (string?)scope.Source.Root.Attribute("defaults") ?? "";
        foreach (string pair in defaults.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            // A default may be left out, as in "title; colour=red", and is then empty.
            string[] words = pair.Split('=', 2, StringSplitOptions.TrimEntries);
            (string name, string text) = (words[0], words.ElementAtOrDefault(1) ?? "");
            values[name] = given.TryGetValue(name, out GivenValue filled) ? filled.Value : new ScopedText([(text, scope)]);
        }

        Unknown = given.Where(entry => !values.ContainsKey(entry.Key)).ToDictionary();
    }

    /// <summary>What was filled in although the piece has no default for it, and so doesn't know it.</summary>
    public IReadOnlyDictionary<string, GivenValue> Unknown { get; }

    /// <summary>Puts the values in the places of the {attributes} in a text.</summary>
    /// <param name="tellMissing">Is told each {attribute} that has no value.</param>
    public ScopedText Fill(string text, Action<string> tellMissing)
    {
        var parts = new List<(string, PieceScope)>();
        int end = 0;
        foreach (Match match in Placeholder().Matches(text))
        {
            parts.Add((text[end..match.Index], scope));
            end = match.Index + match.Length;
            if (values.TryGetValue(match.Groups[1].Value, out ScopedText value))
            {
                parts.AddRange(value.Parts);
            }
            else
            {
                tellMissing(match.Value);
            }
        }

        parts.Add((text[end..], scope));
        return new ScopedText(parts);
    }

    [GeneratedRegex(@"\{([A-Za-z][\w-]*)\}")]
    private static partial Regex Placeholder();
}
