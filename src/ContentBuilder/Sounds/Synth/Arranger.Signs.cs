namespace ContentBuilder.Sounds.Synth;

// What each sign of a line means: its notes, and how hard they are struck. The class's summary lists the signs.
internal sealed partial class Arranger
{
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
            _ => token.Select(letter => tonic + (letter is >= 'a' and <= 'd' ? Finger(letter, ChordAt(at).Hand) : Bass(letter, at))),
        };
    }

    private (double At, Chord Chord, int[] Hand) ChordAt(double at) => Chords.Last(chord => chord.At <= at + Rounding);

    /// <summary>Whether a new chord begins at a time.</summary>
    private bool ChordChanges(double at) => Math.Abs(ChordAt(at).At - at) < Rounding;

    /// <summary>A note of the hand: "a", "b" and "c" from below, and "d" is "a" an octave up.</summary>
    private static int Finger(char letter, int[] hand) => letter == 'd' ? hand[0] + 12 : hand[letter - 'a'];

    /// <summary>
    /// A low note: "r" the bass, "s" the fifth, "t" the third, "u" the octave, "v" the fifth below. A new chord always starts on its bass.
    /// </summary>
    private int Bass(char letter, double at)
    {
        Chord chord = ChordAt(at).Chord;

        // Its octave is the one in which it lies at most 5 semitones below the tonic or 6 above it.
        int bass = WithinOctave(chord.Bass + 5) - 5;

        // Semitones from the bass up to the third and the fifth, whose places in the chord are 1 and 2.
        int third = WithinOctave(chord.Notes[1] - chord.Bass);
        int fifth = WithinOctave(chord.Notes[2] - chord.Bass);
        return letter switch
        {
            _ when ChordChanges(at) => bass,
            's' => bass + fifth,
            't' => bass + third,
            'u' => bass + 12,
            'v' => bass + fifth - 12,
            _ => bass,
        };
    }

    /// <summary>A distance without its whole octaves: from 0 to 11 semitones, also if it leads down.</summary>
    private static int WithinOctave(int semitones) => ((semitones % 12) + 12) % 12;

    /// <summary>How hard a note is struck: as its sign says, else by its place in the bar, the first beat hardest.</summary>
    private double Strength(string token, double at)
    {
        bool isFirstBeat = IsWhole(at), isOnBeat = IsWhole(at * score.Beats);
        return token switch
        {
            "X" => 1.15,
            "x" => 0.8,
            "o" => 0.45,
            _ when isFirstBeat => 1,
            _ when isOnBeat => 0.88,
            _ => 0.78,
        };
    }

    /// <summary>Whether a sum of fractions is a whole number. It may come out a hair below or above it.</summary>
    private static bool IsWhole(double number) => Math.Abs(number - Math.Round(number)) < Rounding;
}
