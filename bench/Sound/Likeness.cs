using Stagecraft;
using Stagecraft.Synth;

namespace Bench.Sound;

/// <summary>How much of two tunes' notes agree, whatever their key, tempo and instruments: from 0 to 1, the same tune.</summary>
internal sealed class Likeness
{
    /// <summary>The bars that are compared: a battle is over before more of a tune is heard.</summary>
    private const int Bars = 24;

    private const int Slots = 8; // in a bar

    private readonly double[] notes = new double[Bars * Slots * 12];

    public Likeness(TuneSource tune)
    {
        Arranger read = new Arranger(tune.Score, tune.Themes).Read();
        int tonic = new Scale(tune.Score.Key).Tonic(0);
        foreach (Note note in read.Notes.Where(note => IsMelody(tune.Score, note.Part)))
        {
            int first = (int)Math.Round(note.At * Slots), last = Math.Max(first + 1, (int)Math.Round((note.At + note.Length) * Slots));
            for (int slot = first; slot < Math.Min(last, Bars * Slots); slot++)
            {
                notes[(slot * 12) + ((((note.Midi - tonic) % 12) + 12) % 12)] = 1;
            }
        }

        double size = Math.Sqrt(notes.Sum());
        notes = [.. notes.Select(value => value / Math.Max(1, size))];
    }

    public double To(Likeness other) => notes.Zip(other.notes, static (a, b) => a * b).Sum();

    /// <summary>A part with written steps, not one that follows the chords.</summary>
    private static bool IsMelody(Score score, string part) =>
        score.Sections.Values.Any(section => section.TryGetValue(part, out string? line) && (line.StartsWith('@') || line.Any(char.IsDigit)));
}
