namespace Stagecraft.Synth;

/// <summary>The three tracks on which a tune is mixed. They take tens of megabytes, so one set serves tune after tune.</summary>
internal sealed class Tracks
{
    /// <summary>Room for two minutes. The system hands out only the part that is written to.</summary>
    private const int LeastLength = 120 * Pitch.Rate;

    private readonly double[][] tracks = [[], [], []];

    /// <summary>Silent tracks of a number of samples. What was mixed on them before is gone.</summary>
    public (ArraySegment<double> Left, ArraySegment<double> Right, ArraySegment<double> Send) Take(int length) => (Take(0, length), Take(1, length), Take(2, length));

    private ArraySegment<double> Take(int track, int length)
    {
        if (tracks[track].Length < length)
        {
            tracks[track] = GC.AllocateUninitializedArray<double>(Math.Max(length, LeastLength));
        }

        Array.Clear(tracks[track], 0, length);
        return new ArraySegment<double>(tracks[track], 0, length);
    }
}
