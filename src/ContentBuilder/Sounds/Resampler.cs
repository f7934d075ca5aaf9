using System.Numerics;

namespace ContentBuilder.Sounds;

/// <summary>
/// Brings waves from the rate at which they are made to the one at which they are packed. That is the higher one. For a lower one, the tones that it can't hold
/// would have to be taken out first.
/// </summary>
internal static class Resampler
{
    /// <summary>The samples from which a new one is worked out, half of them on each side.</summary>
    private const int Taps = 32;

    /// <summary>The places between two samples for which the weights are known.</summary>
    private const int Phases = 4096;

    /// <summary>The weights of the samples around each place, from left to right: first all those of place 0, then those of place 1, and so on.</summary>
    private static readonly float[] Weights =
        [.. Enumerable.Range(0, Phases * Taps).Select(static i => Weight((i % Taps) - (Taps / 2) + 1 - ((i / Taps) / (double)Phases)))];

    /// <summary>Gives a channel so many samples. The end of a repeating wave still goes over into its start.</summary>
    public static float[] Convert(double[] samples, int length, bool loops)
    {
        // Around the wave lies silence, or its other end if it repeats.
        float[] around = [.. Enumerable.Range(-Taps / 2, samples.Length + Taps).Select(At)];
        var converted = new float[length];
        for (int i = 0; i < length; i++)
        {
            long place = (((long)i * samples.Length * Phases) + (length / 2)) / length;
            int first = (int)(place / Phases) + 1;
            int weights = (int)(place % Phases) * Taps;
            Vector<float> sum = default;
            for (int tap = 0; tap < Taps; tap += Vector<float>.Count)
            {
                sum += new Vector<float>(around, first + tap) * new Vector<float>(Weights, weights + tap);
            }

            converted[i] = Vector.Sum(sum);
        }

        return converted;

        float At(int i) =>
            loops ? (float)samples[((i % samples.Length) + samples.Length) % samples.Length]
            : i >= 0 && i < samples.Length ? (float)samples[i]
            : 0;
    }

    /// <summary>How much a sample counts at this distance: a sine that fades (a windowed sinc).</summary>
    private static float Weight(double distance)
    {
        double x = Math.PI * distance;
        double fading = 0.5 + (0.5 * Math.Cos(x * 2 / Taps));
        return (float)(distance == 0 ? 1 : Math.Sin(x) / x * fading);
    }
}
