using System.Text.RegularExpressions;

namespace Hollin.TovRPG;

/// <summary>Keeps keys, tokens and secrets out of the log.</summary>
public static partial class Secrets
{
    /// <summary>The same text with stars for the value of every JSON member that names a secret, also where the text breaks off.</summary>
    public static string Mask(string text) => SecretMember().Replace(text, "$1***");

    [GeneratedRegex("""("\w*(?:token|secret|session_id|password|(?:app|auth|unique)_key)\w*"\s*:\s*")(?:[^"\\]|\\.)+""", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex SecretMember();
}
