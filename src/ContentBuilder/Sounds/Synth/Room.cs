using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>A small wooden room: eight delay lines that feed one another and grow duller with each round.</summary>
internal static class Room
{
    /// <summary>How many delay lines there are.</summary>
    private const int Count = 8;

    /// <summary>The lengths of the delay lines in samples. No two have a common factor, or their echoes would fall together.</summary>
    private static readonly int[] Lengths = [1031, 1187, 1361, 1511, 1693, 1871, 2063, 2251];

    /// <summary>Adds the answer of the room to a sound sent into it.</summary>
    /// <param name="send">What is heard in the room.</param>
    /// <param name="left">Gets the echo of the left side.</param>
    /// <param name="right">Gets that of the right side.</param>
    /// <param name="seconds">After this time an echo has lost 60 dB.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Add(double[] send, double[] left, double[] right, double seconds)
    {
        // The part of a change that a line lets through in one sample: the lower it is, the duller the room sounds.
        const double Brightness = 0.45;
        const double Loudness = 0.35;
        double[][] lines = Lengths.Select(length => new double[length]).ToArray();

        // How much of its loudness an echo keeps on its way through each line.
        double[] kept = Lengths.Select(length => Math.Pow(10, -3 * length / (seconds * Samples.Rate))).ToArray();
        (double[] dull, int[] place) = (new double[Count], new int[Count]);
        for (int i = 0; i < send.Length; i++)
        {
            (double sum, double toLeft, double toRight) = (0.0, 0.0, 0.0);
            for (int n = 0; n < Count; n++)
            {
                dull[n] += Brightness * (lines[n][place[n]] - dull[n]);
                sum += dull[n];
                toLeft += n % 2 == 0 ? dull[n] : 0;
                toRight += n % 2 == 1 ? dull[n] : 0;
            }

            for (int n = 0; n < Count; n++)
            {
                // With a quarter of the sum taken away, eight lines feed one another without growing louder.
                lines[n][place[n]] = send[i] + (kept[n] * (dull[n] - (sum / 4)));
                place[n] = place[n] + 1 == Lengths[n] ? 0 : place[n] + 1;
            }

            left[i] += Loudness * toLeft;
            right[i] += Loudness * toRight;
        }
    }
}
