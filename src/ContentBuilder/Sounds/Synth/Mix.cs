using System.Runtime.CompilerServices;
using NoteKind = (string Play, int Midi, int Length);

namespace ContentBuilder.Sounds.Synth;

/// <summary>The stereo picture of a tune while its notes are laid into it, and what they send into the room.</summary>
internal sealed class Mix(int length)
{
    /// <summary>How many samples of the tune one core fills.</summary>
    private const int Slice = 1 << 17;

    private readonly double[] left = new double[length], right = new double[length], send = new double[length];

    /// <summary>Lays notes into the tune. Each core fills its own slices, so that no sum depends on who comes first.</summary>
    public void Add(PlacedNote[] notes) => Parallel.For(0, (length / Slice) + 1, slice =>
    {
        (int start, int end) = (slice * Slice, Math.Min(length, (slice + 1) * Slice));
        foreach (PlacedNote note in notes)
        {
            Add(note, Math.Max(start, note.At), Math.Min(end, note.At + note.Wave.Length));
        }
    });

    /// <summary>Adds the answer of the room, when all notes are in, and gives both sides.</summary>
    public double[][] InRoom()
    {
        Room.Add(send, left, right, seconds: 1.1);
        return [left, right];
    }

    /// <summary>Adds the part of a note that lies between two samples of the tune.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Add(PlacedNote note, int start, int end)
    {
        // A quarter turn from left to right. Its sine and cosine keep the note equally loud wherever it stands.
        double place = (note.Part.Pan + 1) * Math.PI / 4;
        (double toLeft, double toRight, double toRoom) = (note.Gain * Math.Cos(place), note.Gain * Math.Sin(place), note.Gain * note.Part.Room);
        for (int i = start; i < end; i++)
        {
            double value = note.Wave[i - note.At];
            left[i] += toLeft * value;
            right[i] += toRight * value;
            send[i] += toRoom * value;
        }
    }
}

/// <summary>A note at its place in the tune, in samples.</summary>
/// <param name="Kind">Instrument, pitch and milliseconds: notes that agree in them sound alike.</param>
internal sealed record PlacedNote(NoteKind Kind, int At, double Gain, Part Part)
{
    public double[] Wave { get; init; } = [];
}
