namespace Hollin.TovRPG;

/// <summary>What players may call themselves, for the screen that asks and the server that takes the name.</summary>
public static class NameRule
{
    public const int Shortest = 3;
    public const int Longest = 8;

    /// <summary>
    /// Whether a name may have this letter. Latin letters, digits and whole Hangul syllables are allowed, in the names of guilds too. The very last
    /// syllable, U+D7A3, is refused on purpose, since the rule for names ends before it.
    /// </summary>
    public static bool IsAllowed(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is >= '\uAC00' and <= '\uD7A2';
}
