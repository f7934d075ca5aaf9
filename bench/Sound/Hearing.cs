using ContentBuilder.Sounds.Synth;

namespace Bench.Sound;

/// <summary>How loud a part of a recording is, and how long it is silent.</summary>
/// <param name="Loudness">The loudness in LUFS.</param>
/// <param name="Peak">The highest true peak in dB. It may lie between two samples.</param>
/// <param name="Late">The seconds until the first sound.</param>
/// <param name="Gap">The longest silence after the first sound, in seconds.</param>
internal sealed record Hearing(double Loudness, double Peak, double Late, double Gap)
{
    /// <summary>The level in dB below which a block is silent, and the length of a block in seconds.</summary>
    private const double Silence = -55, Block = 0.05;

    /// <summary>The parts into which the time between two samples is divided to find a peak there.</summary>
    private const int Between = 4;

    /// <summary>The number of samples on each side from which the wave between two samples is worked out.</summary>
    private const int Reach = 12;

    public static Hearing Of(Wave heard)
    {
        int size = (int)(Block * Samples.Rate);
        double Level(double[] channel, int block) =>
            Samples.Decibel(Math.Sqrt(channel.AsSpan(block * size, size).ToArray().Average(static value => value * value)));
        bool[] silent =
        [
            .. Enumerable.Range(0, heard.Length / size).Select(block => heard.Channels.All(channel => Level(channel, block) < Silence)),
        ];
        int first = Array.IndexOf(silent, false);
        (int gap, int longest) = (0, 0);
        foreach (bool isSilent in silent.Skip(Math.Max(0, first)))
        {
            gap = isSilent ? gap + 1 : 0;
            longest = Math.Max(longest, gap);
        }

        int late = first < 0 ? silent.Length : first;
        return new Hearing(Meter.Loudness(heard), Samples.Decibel(heard.Channels.Max(TruePeak)), late * Block, longest * Block);
    }

    /// <summary>The highest value of the wave, also between the samples. It looks there only where they are loud enough to matter.</summary>
    private static double TruePeak(double[] channel)
    {
        double peak = channel.Max(Math.Abs);
        double worth = peak / 2;
        for (int i = Reach; i < channel.Length - Reach; i++)
        {
            for (int part = 1; part < Between && Math.Max(Math.Abs(channel[i]), Math.Abs(channel[i + 1])) > worth; part++)
            {
                // The usual way to rebuild a wave from its samples: each one adds a sine that fades with its distance (a windowed sinc).
                double sum = 0;
                for (int n = 1 - Reach; n <= Reach; n++)
                {
                    double x = Math.PI * (n - ((double)part / Between));
                    double fading = 0.5 + (0.5 * Math.Cos(x / Reach));
                    sum += channel[i + n] * Math.Sin(x) / x * fading;
                }

                peak = Math.Max(peak, Math.Abs(sum));
            }
        }

        return peak;
    }
}
