using System.Text.RegularExpressions;

namespace ContentBuilder.Sounds.Synth;

/// <summary>A key such as "D dorian": turns steps and chords into MIDI notes.</summary>
internal sealed partial class Scale
{
    /// <summary>Semitones from the tonic to each of the seven steps.</summary>
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
    };

    /// <summary>Semitones from C up to the tonic.</summary>
    private readonly int tonic;
    private readonly int[] steps;

    public Scale(string key)
    {
        string[] words = key.Split(' ');

        // The octave in which C has the number 0.
        tonic = Pitch.Midi(words[0] + "-1");
        steps = Modes[words[1]];
    }

    /// <summary>The first step in an octave; octave 4 holds middle C.</summary>
    public int Tonic(int octave) => tonic + (12 * (octave + 1));

    /// <summary>Semitones above the tonic of "5", "#4", "3'" (an octave up) or "7," (down).</summary>
    public int Step(string text)
    {
        if (!WrittenStep().IsMatch(text))
        {
            throw new InvalidDataException($"'{text}' is no note. A step of the key is written like 5, #4, b3, 3' (an octave up) or 7, (an octave down)");
        }

        int sign = Pitch.Accidental(text[0]);
        int step = text[sign == 0 ? 0 : 1] - '1';
        int octaves = text.Count(mark => mark == '\'') - text.Count(mark => mark == ',');
        return steps[step] + sign + (12 * octaves);
    }

    /// <summary>A chord in semitones above the tonic: "4", "57" with seventh, "5M" major, "2m" minor, "1s" with fourth, "1/3" over another bass.</summary>
    public Chord Chord(string text)
    {
        if (!WrittenChord().IsMatch(text))
        {
            throw new InvalidDataException($"'{text}' is no chord. One is written like 4, 57, 5M, 2m, 1s or 1/3");
        }

        string[] halves = text.Split('/');

        // Where the step's number stands.
        int digit = text[0] is '#' or 'b' ? 1 : 0;
        int root = Step(halves[0][..(digit + 1)]);
        int step = halves[0][digit] - '1';
        string kind = halves[0][(digit + 1)..];

        // A major third has 4 semitones, a minor one 3, a fourth 5, a fifth 7 and a minor seventh 10. Where the text names none, the key gives them.
        (bool isMajor, bool isMinor, bool hasFourth) = (kind.Contains('M'), kind.Contains('m'), kind.Contains('s'));
        int third = (isMajor, isMinor, hasFourth) switch
        {
            (true, _, _) => 4,
            (_, true, _) => 3,
            (_, _, true) => 5,
            _ => Above(step, count: 2),
        };
        int fifth = isMajor || isMinor ? 7 : Above(step, count: 4);
        List<int> notes = [root, root + third, root + fifth];
        if (kind.Contains('7'))
        {
            notes.Add(root + (isMajor ? 10 : Above(step, count: 6)));
        }

        return new Chord([.. notes], halves.Length > 1 ? Step(halves[1]) : root);
    }

    [GeneratedRegex("^[#b]?[1-7][',]*$")]
    private static partial Regex WrittenStep();

    [GeneratedRegex("^[#b]?[1-7][Mms]?7?(/[^/]+)?$")]
    private static partial Regex WrittenChord();

    /// <summary>Semitones from a step up to another one that lies so many steps above it.</summary>
    private int Above(int step, int count) => steps[(step + count) % 7] + (12 * ((step + count) / 7)) - steps[step];
}

/// <summary>Notes from the root up, and the bass, in semitones above the tonic.</summary>
internal sealed record Chord(int[] Notes, int Bass)
{
    /// <summary>Three notes of the chord, low to high, in the position that moves least from the last hand and stays near the tonic.</summary>
    public int[] Near(int[] last)
    {
        // Semitones above the tonic near which the hand stays, and how much the distance from there counts against the way that the fingers move.
        const double Home = 3.5, Pull = 0.6;

        // Of a seventh chord the fifth is what nobody misses.
        int[] three = Notes.Length == 4 ? [Notes[0], Notes[1], Notes[3]] : Notes;

        // The notes in five octaves. Any three that follow each other are a hand.
        int[] rising = Enumerable.Range(-2, 5).SelectMany(octave => three.Order().Select(note => note + (12 * octave))).Order().ToArray();
        return Enumerable.Range(0, rising.Length - 2).Select(start => rising[start..(start + 3)]).MinBy(Effort)!;

        double Effort(int[] hand)
        {
            int movement = hand.Zip(last, (note, before) => Math.Abs(note - before)).Sum();
            return movement + (Pull * Math.Abs(hand.Average() - Home));
        }
    }
}
