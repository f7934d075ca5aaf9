namespace ContentBuilder.Sounds.Synth;

/// <summary>Pitches as hertz, semitones and names of notes.</summary>
internal static class Pitch
{
    public static double Ratio(double semitones) => Math.Pow(2, semitones / 12);

    /// <summary>The frequency of a MIDI number. Number 69 is the A that orchestras tune to, at 440 hertz.</summary>
    public static double Hertz(double midi) => 440 * Ratio(midi - 69);

    /// <summary>"C5", "F#4" or "Bb3" as a MIDI number; C4 is 60.</summary>
    public static int Midi(string name)
    {
        int sign = Accidental(name[1]);
        int octave = int.Parse(name[(sign == 0 ? 1 : 2)..]);
        return (12 * (octave + 1)) + Class(name[0]) + sign;
    }

    /// <summary>Semitones by which a sharp raises a note, or a flat lowers it. Any other sign gives 0.</summary>
    public static int Accidental(char sign) => sign switch
    {
        '#' => 1,
        'b' => -1,
        _ => 0,
    };

    /// <summary>Semitones from C up to a white key. In the text each key has the place of its number, and the black ones are blanks.</summary>
    private static int Class(char letter) =>
        letter is >= 'A' and <= 'G' ? "C D EF G A B".IndexOf(letter) : throw new FormatException($"'{letter}' is no note.");
}
