namespace Hollin.TovRPG;

/// <summary>
/// The colours of single words, by their meaning. A text uses them in <c>&lt;color=…&gt;</c> or through <see cref="Tov_Language.STR_C(string, string,
/// string)"/>.
/// </summary>
public static class Ink
{
    /// <summary>The usual colour of letters, for a text that has to name one.</summary>
    public const string Plain = "#3A2A26";

    /// <summary>The colour on paper of what the player gets.</summary>
    public const string Gain = "#33693A";

    /// <summary>The colour on paper of what is lost or missing.</summary>
    public const string Loss = "#A93A35";

    /// <summary>The colour on paper of names, levels and ranks.</summary>
    public const string Name = "#275F8C";

    /// <summary>The colour of whatever stands out on wood, curtains and other dark backgrounds.</summary>
    public const string OnDark = "#FFDF8E";
}
