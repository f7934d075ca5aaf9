using Stagecraft.Synth;

namespace Bench.Sound;

/// <summary>How loud a part of a recording is, and where it is silent.</summary>
/// <param name="Loudness">In LUFS.</param>
/// <param name="Peak">The highest true peak, between the samples too, in dB.</param>
/// <param name="Late">Seconds until the first sound.</param>
/// <param name="Gap">The longest silence after it, in seconds.</param>
internal sealed record Hearing(double Loudness, double Peak, double Late, double Gap)
{
    /// <summary>A block of so many seconds is silent below this level, in dB.</summary>
    private const double Silence = -55, Block = 0.05;

    /// <summary>The wave is worked out at some points between two samples, from so many samples on each side, since peaks may lie there.</summary>
    private const int Between = 4, Reach = 12;

    public static Hearing Of(Wave heard)
    {
        int size = (int)(Block * Pitch.Rate);
        bool[] silent = [.. Enumerable.Range(0, heard.Length / size).Select(block => heard.Channels
            .All(channel => Pitch.Decibel(Math.Sqrt(channel.AsSpan(block * size, size).ToArray().Average(static value => value * value))) < Silence))];
        int first = Array.IndexOf(silent, false);
        (int gap, int longest) = (0, 0);
        foreach (bool isSilent in silent.Skip(Math.Max(0, first)))
        {
            gap = isSilent ? gap + 1 : 0;
            longest = Math.Max(longest, gap);
        }

        return new Hearing(Meter.Loudness(heard), Pitch.Decibel(heard.Channels.Max(TruePeak)), (first < 0 ? silent.Length : first) * Block, longest * Block);
    }

    /// <summary>Looks between the samples only where they are loud enough to matter.</summary>
    private static double TruePeak(double[] channel)
    {
        double peak = channel.Max(Math.Abs);
        double worth = peak / 2;
        for (int i = Reach; i < channel.Length - Reach; i++)
        {
            for (int part = 1; part < Between && Math.Max(Math.Abs(channel[i]), Math.Abs(channel[i + 1])) > worth; part++)
            {
                double sum = 0;
                for (int n = 1 - Reach; n <= Reach; n++)
                {
                    double x = Math.PI * (n - ((double)part / Between));
                    sum += channel[i + n] * Math.Sin(x) / x * (0.5 + (0.5 * Math.Cos(x / Reach)));
                }

                peak = Math.Max(peak, Math.Abs(sum));
            }
        }

        return peak;
    }
}
