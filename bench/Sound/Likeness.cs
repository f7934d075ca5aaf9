using ContentBuilder.Sounds;
using ContentBuilder.Sounds.Synth;

namespace Bench.Sound;

/// <summary>
/// The notes of a tune's melody, to compare it with another tune whatever their keys, tempos and instruments are. Two tunes that
/// never have the same note at the same moment have a likeness of 0, and equal ones have 1.
/// </summary>
internal sealed class Likeness
{
    /// <summary>The number of bars that are compared. They last between 27 seconds in the quickest tune and 76 in the slowest.</summary>
    private const int Bars = 24;

    /// <summary>The number of moments in a bar at which notes are compared.</summary>
    private const int Slots = 8;

    /// <summary>The number of notes in an octave.</summary>
    private const int Octave = 12;

    /// <summary>For each moment and each note of an octave above the tonic, whether it sounds. The whole has the length 1.</summary>
    private readonly double[] notes = new double[Bars * Slots * Octave];

    public Likeness(TuneSource tune)
    {
        Arranger read = new Arranger(tune.Score, tune.Themes).Read();
        Seconds = read.Bars * tune.Score.BarSeconds;
        int tonic = new Scale(tune.Score.Key).Tonic(0);
        foreach (Note note in read.Notes.Where(note => tune.Score.IsMelody(note.Part)))
        {
            int first = (int)Math.Round(note.At * Slots);
            int end = (int)Math.Round((note.At + note.Length) * Slots);

            // Even the shortest note sounds at one moment.
            end = Math.Max(first + 1, end);
            for (int slot = first; slot < Math.Min(end, Bars * Slots); slot++)
            {
                int aboveTonic = (((note.Midi - tonic) % Octave) + Octave) % Octave;
                notes[(slot * Octave) + aboveTonic] = 1;
            }
        }

        double size = Math.Sqrt(notes.Sum());
        notes = [.. notes.Select(value => value / Math.Max(1, size))];
    }

    /// <summary>The length of the tune.</summary>
    public double Seconds { get; }

    public double To(Likeness other) => notes.Zip(other.notes, static (a, b) => a * b).Sum();
}
