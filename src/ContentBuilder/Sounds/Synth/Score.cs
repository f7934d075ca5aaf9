namespace ContentBuilder.Sounds.Synth;

/// <summary>A tune as its file describes it.</summary>
internal sealed record Score
{
    public string Title { get; init; } = "";
    public string Key { get; init; } = "C major";

    /// <summary>The beats in a minute.</summary>
    public double Tempo { get; init; } = 100;

    /// <summary>The beats in a bar.</summary>
    public int Beats { get; init; } = 4;

    /// <summary>How late every second half-beat comes, as a share of it.</summary>
    public double Swing { get; init; }

    /// <summary>Decibels, as <see cref="Meter.Loudness"/> measures them.</summary>
    public double Loudness { get; init; } = -22;
    public bool Loop { get; init; } = true;
    public Dictionary<string, Part> Parts { get; init; } = [];

    /// <summary>
    /// For each section its chords and a line for each part that plays, bars between "|". With "like" a section names another one, whose lines it takes over
    /// where it has none of its own.
    /// </summary>
    public Dictionary<string, Dictionary<string, string>> Sections { get; init; } = [];

    /// <summary>The sections in playing order.</summary>
    public string Song { get; init; } = "";

    public double BarSeconds => Beats * 60 / Tempo;

    /// <summary>Whether a part has written steps or a theme ("@NAME") somewhere. All others are drums or follow the chords.</summary>
    public bool IsMelody(string part) =>
        Sections.Values.Any(section => section.TryGetValue(part, out string? line) && (line.StartsWith('@') || line.Any(char.IsDigit)));
}

/// <summary>
/// Who plays a line and in which octave, its gain in decibels, its place on the stage from -1 at the left to 1 at the right, and the part of it that the room gives
/// back.
/// </summary>
internal sealed record Part
{
    public string Play { get; init; } = "";
    public int Octave { get; init; } = 4;
    public double Gain { get; init; }
    public double Pan { get; init; }
    public double Room { get; init; } = 0.25;
}

/// <summary>One note to play; times in bars from the start.</summary>
internal readonly record struct Note(string Part, int Midi, double At, double Length, double Strength);
