namespace Stagecraft.Synth;

/// <summary>
/// Reads the lines of a score into notes. A bar is parted evenly among its signs: a step of the key ("5"), "." for silence, "-" to hold the last note,
/// "x", "X" and "o" for drums, "*" for the whole chord, and letters for single notes of the chord. These follow the harmony, so that an accompaniment is
/// written once.
/// <para>In C major and over the chord of C, "5 - 6 5 | a - c ." is a bar with a G for two beats, an A and a G, and then one with the chord's lowest note for two
/// beats, its highest for one, and a rest.</para>
/// </summary>
internal sealed partial class Arranger(Score score, IReadOnlyDictionary<string, string> themes)
{
    /// <summary>The difference in bars up to which two times count as equal, since they are sums of fractions.</summary>
    private const double Rounding = 1e-6;

    private readonly Scale scale = new(score.Key);

    /// <summary>Bars in the whole song.</summary>
    public int Bars { get; private set; }

    /// <summary>Each chord with its start in bars, and the three notes that a hand plays of it.</summary>
    public List<(double At, Chord Chord, int[] Hand)> Chords { get; } = [];

    public List<Note> Notes { get; } = [];

    public Arranger Read()
    {
        // Each chord is played near the last one, and the first near that of the tonic.
        int[] hand = [0, 4, 7];
        foreach (string name in score.Song.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Dictionary<string, string> section = Section(name);
            string[] bars = Split(section["chords"]);
            for (int bar = 0; bar < bars.Length; bar++)
            {
                string[] tokens = Words(bars[bar]);
                for (int i = 0; i < tokens.Length; i++)
                {
                    Chord chord = scale.Chord(tokens[i]);
                    hand = chord.Near(hand);
                    Chords.Add((Bars + bar + ((double)i / tokens.Length), chord, hand));
                }
            }

            foreach ((string part, string line) in section.Where(entry => entry.Key is not ("chords" or "like")))
            {
                Line(part, Split(line), bars.Length);
            }

            Bars += bars.Length;
        }

        return this;
    }

    /// <summary>The lines of a section. It may stand on another one and change some of them; an empty line silences the part.</summary>
    private Dictionary<string, string> Section(string name)
    {
        Dictionary<string, string> own = score.Sections[name];
        if (!own.TryGetValue("like", out string? like))
        {
            return own;
        }

        var joined = new Dictionary<string, string>(Section(like));
        foreach ((string part, string line) in own)
        {
            joined[part] = line;
        }

        return joined;
    }

    /// <summary>The bars of a line, which may be the name of a theme after "@".</summary>
    private string[] Split(string line) => (line.StartsWith('@') ? themes[line[1..]] : line).Split('|');

    private static string[] Words(string bar) =>
        bar.All("xXo.- ".Contains) // drum strokes need no spaces
            ? [.. bar.Replace(" ", "").Select(static stroke => stroke.ToString())]
            : bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Plays a line over a section, from its start again where it is shorter.</summary>
    private void Line(string part, string[] bars, int count)
    {
        // The sign that "-" holds, and the index of its first note.
        (int first, string held) = (Notes.Count, ".");
        for (int bar = 0; bar < count; bar++)
        {
            string[] tokens = Words(bars[bar % bars.Length]);
            for (int i = 0; i < tokens.Length; i++)
            {
                (double at, double length) = (Bars + bar + ((double)i / tokens.Length), 1.0 / tokens.Length);
                bool isNew = tokens[i] != "-";
                held = isNew ? tokens[i] : held;

                // A held chord is struck again where the harmony moves.
                if (isNew || (FollowsChord(held) && Changes(at)))
                {
                    first = Notes.Count;
                    Notes.AddRange(Pitches(score.Parts[part], held, at).Select(midi => new Note(part, midi, at, length, Strength(held, at))));
                    continue;
                }

                // The notes of the last sign go on.
                for (int n = first; n < Notes.Count; n++)
                {
                    Notes[n] = Notes[n] with { Length = at + length - Notes[n].At };
                }
            }
        }
    }
}
