namespace Hollin.TovRPG;

/// <summary>What the colour of single words means. A text takes it as <c>&lt;color=…&gt;</c> or by <see cref="Tov_Language.STR_C(string, string, string)"/>.</summary>
public static class Ink
{
    /// <summary>The letters' usual colour, for a text whose marks want one.</summary>
    public const string Plain = "#3A2A26";

    /// <summary>On paper: what the player gets.</summary>
    public const string Gain = "#33693A";

    /// <summary>On paper: what is lost, or missing.</summary>
    public const string Loss = "#A93A35";

    /// <summary>On paper: names, levels and ranks.</summary>
    public const string Name = "#275F8C";

    /// <summary>Whatever stands out on wood, curtains and other dark grounds.</summary>
    public const string OnDark = "#FFDF8E";
}
