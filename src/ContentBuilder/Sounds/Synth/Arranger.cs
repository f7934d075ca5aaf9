namespace ContentBuilder.Sounds.Synth;

/// <summary>
/// Reads the lines of a score into notes. A bar is parted evenly among its signs: a step of the key ("5", "#4", "b3", or "3'" an octave up and "7," an octave
/// down), "." for silence, "-" to hold the last note, "x", "X" and "o" for drums, "*" for the whole chord, and letters for single notes of the chord. These
/// follow the harmony, so that an accompaniment is written once: "a", "b" and "c" are its notes from below and "d" is "a" an octave up; for basses, "r" is the
/// lowest note, "s" the fifth above it, "t" the third, "u" the octave, and "v" the fifth below. Where a new chord begins, each of these five plays the lowest
/// note. A "-" at the beginning of a section holds nothing, and is silent.
/// <para>
/// In C major and over the chord of C, "5 - 6 5 | a - c ." is a bar with a G for two beats, an A and a G, and then one with the chord's lowest note for two
/// beats, its highest for one, and a rest.
/// </para>
/// </summary>
internal sealed partial class Arranger(Score score, IReadOnlyDictionary<string, string> themes)
{
    /// <summary>The difference in bars up to which two times count as equal, since they are sums of fractions.</summary>
    private const double Rounding = 1e-6;

    private readonly Scale scale = new(score.Key);

    /// <summary>The notes of the last chord, as a hand plays them, in semitones above the tonic. Before the first one, these are the tonic's.</summary>
    private int[] hand = [0, 4, 7];

    /// <summary>The bars that have been read so far, and in the end those of the whole song.</summary>
    public int Bars { get; private set; }

    /// <summary>Each chord with its start in bars, and the three notes that a hand plays of it.</summary>
    public List<(double At, Chord Chord, int[] Hand)> Chords { get; } = [];

    public List<Note> Notes { get; } = [];

    /// <summary>Reads the song section by section: first the chords, and then the lines of all parts, which may follow them.</summary>
    public Arranger Read()
    {
        foreach (string name in score.Song.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Dictionary<string, string> section = Section(name);
            string[] chords = BarsOf(section["chords"]);
            ReadChords(chords);
            foreach ((string part, string line) in section.Where(entry => entry.Key is not ("chords" or "like")))
            {
                ReadLine(part, BarsOf(line), chords.Length);
            }

            Bars += chords.Length;
        }

        return this;
    }

    /// <summary>The lines of a section. It may be "like" another one and change some of its lines; an empty line silences the part.</summary>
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

    private void ReadChords(string[] bars)
    {
        foreach ((string name, double at, _) in Signs(bars, bars.Length))
        {
            // Each chord is played near the last one, so that the fingers move little.
            Chord chord = scale.Chord(name);
            hand = chord.Near(hand);
            Chords.Add((at, chord, hand));
        }
    }

    /// <summary>Turns the line of a part into notes.</summary>
    /// <param name="bars">The bars of the line.</param>
    /// <param name="count">The number of bars in the section.</param>
    private void ReadLine(string part, string[] bars, int count)
    {
        // The last sign other than "-", and where its notes begin in the list.
        string last = ".";
        int firstNote = Notes.Count;
        foreach ((string sign, double at, double length) in Signs(bars, count))
        {
            bool isHeld = sign == "-";
            last = isHeld ? last : sign;

            // A held chord is struck again where the harmony moves.
            bool isStruckAgain = isHeld && FollowsChord(last) && ChordChanges(at);
            if (!isHeld || isStruckAgain)
            {
                firstNote = Notes.Count;
                Notes.AddRange(Pitches(score.Parts[part], last, at).Select(midi => new Note(part, midi, at, length, Strength(last, at))));
                continue;
            }

            // The notes of the last sign go on until the end of this one.
            for (int i = firstNote; i < Notes.Count; i++)
            {
                Notes[i] = Notes[i] with { Length = at + length - Notes[i].At };
            }
        }
    }

    /// <summary>The signs of a line, each with its start and its length in bars. A line that is shorter than its section begins again.</summary>
    private IEnumerable<(string Sign, double At, double Length)> Signs(string[] bars, int count)
    {
        for (int bar = 0; bar < count; bar++)
        {
            string[] signs = SignsOf(bars[bar % bars.Length]);
            for (int i = 0; i < signs.Length; i++)
            {
                yield return (signs[i], Bars + bar + ((double)i / signs.Length), 1.0 / signs.Length);
            }
        }
    }

    /// <summary>The bars of a line, which may be the name of a theme after "@".</summary>
    private string[] BarsOf(string line) => (line.StartsWith('@') ? themes[line[1..]] : line).Split('|');

    /// <summary>The signs of a bar. Those of a drum need no spaces between them: "x.x." has four.</summary>
    private static string[] SignsOf(string bar)
    {
        bool isForDrum = bar.All("xXo.- ".Contains);
        return isForDrum
            ? [.. bar.Replace(" ", "").Select(static stroke => stroke.ToString())]
            : bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }
}
