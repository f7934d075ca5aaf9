namespace Stagecraft.Synth;

/// <summary>
/// Reads the lines of a score into notes. A bar is parted evenly among its signs: a step of the key ("5"), "." for silence, "-" to hold the last note,
/// "x", "X" and "o" for drums, "*" for the whole chord, and letters for single notes of the chord. These follow the harmony, so that an accompaniment is
/// written once.
/// </summary>
internal sealed class Arranger(Score score, IReadOnlyDictionary<string, string> themes)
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
                if (tokens[i] != "-" || (FollowsChord(held) && Changes(at)))
                {
                    // A held chord is struck again where the harmony moves.
                    held = tokens[i] == "-" ? held : tokens[i];
                    first = Notes.Count;
                    Notes.AddRange(Pitches(score.Parts[part], held, at).Select(midi => new Note(part, midi, at, length, Strength(held, at))));
                    continue;
                }

                for (int n = first; n < Notes.Count; n++)
                {
                    Notes[n] = Notes[n] with { Length = at + length - Notes[n].At };
                }
            }
        }
    }

    /// <summary>Whether a sign stands for notes of the chord: see <see cref="Finger"/> and <see cref="Bass"/>.</summary>
    private static bool FollowsChord(string token) => token == "*" || token.All(letter => letter is (>= 'a' and <= 'd') or (>= 'r' and <= 'v'));

    /// <summary>The notes that a sign stands for, as MIDI numbers.</summary>
    private IEnumerable<int> Pitches(Part part, string token, double at)
    {
        int tonic = scale.Tonic(part.Octave);
        return token switch
        {
            "." => [],
            "x" or "X" or "o" => [tonic], // drums are tuned to the key
            "*" => ChordAt(at).Hand.Select(note => tonic + note),
            _ when !FollowsChord(token) => [tonic + scale.Step(token)],
            _ => token.Select(letter => tonic + (letter < 'r' ? Finger(letter, ChordAt(at).Hand) : Bass(letter, at))),
        };
    }

    private (double At, Chord Chord, int[] Hand) ChordAt(double at) => Chords.Last(chord => chord.At <= at + Rounding);

    /// <summary>Whether a new chord begins at a time.</summary>
    private bool Changes(double at) => Math.Abs(ChordAt(at).At - at) < Rounding;

    /// <summary>A note of the hand: "a", "b" and "c" from below, and "d" is "a" an octave up.</summary>
    private static int Finger(char letter, int[] hand) => letter == 'd' ? hand[0] + 12 : hand[letter - 'a'];

    /// <summary>
    /// A low note: "r" the bass, "s" the fifth, "t" the third, "u" the octave, "v" the fifth below. A new chord always starts on its bass.
    /// </summary>
    private int Bass(char letter, double at)
    {
        Chord chord = ChordAt(at).Chord;

        // Its octave is the one in which it lies at most 5 semitones below the tonic or 6 above it.
        int bass = ((chord.Bass + 24 + 5) % 12) - 5;

        // Semitones from the bass up to the third and the fifth, whose places in the chord are 1 and 2.
        int third = (chord.Notes[1] - chord.Bass + 24) % 12, fifth = (chord.Notes[2] - chord.Bass + 24) % 12;
        return Changes(at) ? bass : letter switch { 's' => bass + fifth, 't' => bass + third, 'u' => bass + 12, 'v' => bass + fifth - 12, _ => bass };
    }

    /// <summary>How hard a note is struck: as its sign says, else by its place in the bar, the first beat hardest.</summary>
    private double Strength(string token, double at)
    {
        const double Nearly = 0.01;
        bool isFirstBeat = at % 1 < Nearly, isOnBeat = at * score.Beats % 1 < Nearly;
        double place = isFirstBeat ? 1 : isOnBeat ? 0.88 : 0.78;
        return token switch { "X" => 1.15, "o" => 0.45, "x" => 0.8, _ => place };
    }
}
