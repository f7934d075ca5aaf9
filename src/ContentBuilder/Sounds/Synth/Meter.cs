using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>Measures what a listener would notice. Loudness follows ITU-R BS.1770: a filter like the ear, then the mean power.</summary>
internal static class Meter
{
    /// <summary>Loudness of a long sound: blocks of 0.4 s, the quiet ones left out.</summary>
    public static double Loudness(Wave wave)
    {
        // The standard leaves out silence, and then whatever is 10 dB softer than the mean of the rest.
        const double Silence = -70;
        double[] loud = Blocks(wave, seconds: 0.4, step: 0.1).Where(static power => Level(power) > Silence).ToArray();
        if (loud.Length == 0)
        {
            return Silence;
        }

        double gate = Level(loud.Average()) - 10;
        return Level(loud.Where(power => Level(power) > gate).Average());
    }

    /// <summary>Loudness of a short sound: its loudest 0.2 s. That is about the time over which the ear adds up what it hears.</summary>
    public static double ShortLoudness(Wave wave) => Level(Blocks(wave, seconds: 0.2, step: 0.02).Max());

    /// <summary>The height of the loudest sample in decibels, 0 at most.</summary>
    public static double Peak(Wave wave) => Samples.Decibel(wave.Channels.Max(channel => channel.Max(Math.Abs)));

    /// <summary>How far the middle of the wave lies off 0, which nobody hears, but which clicks at both ends.</summary>
    public static double Offset(Wave wave) => wave.Channels.Max(channel => Math.Abs(channel.Average()));

    /// <summary>
    /// How loudly a wave clicks when it is repeated: the jump from its last sample to its first one, as a multiple of the usual step between two samples.
    /// </summary>
    public static double Seam(Wave wave) => wave.Channels.Max(channel =>
    {
        double near = Enumerable.Range(1, 400).Select(i => Math.Abs(channel[i] - channel[i - 1])).Average();
        return Math.Abs(channel[0] - channel[^1]) / Math.Max(near, 1e-5);
    });

    /// <summary>Decibels of a power, as the standard counts them.</summary>
    private static double Level(double power) => -0.691 + (10 * Math.Log10(Math.Max(power, 1e-12)));

    /// <summary>The mean power of overlapping blocks. Only the sum of each step is kept in memory, and not another copy of the whole tune.</summary>
    private static double[] Blocks(Wave wave, double seconds, double step)
    {
        int samplesInStep = (int)(step * Samples.Rate);
        int stepsInBlock = (int)Math.Round(seconds / step);
        int stepCount = Math.Max(wave.Length / samplesInStep, stepsInBlock);
        var powers = new double[wave.Channels.Length][];
        Parallel.For(0, powers.Length, channel => powers[channel] = Powers(wave.Channels[channel], samplesInStep, stepCount));
        double[] sums = powers.Aggregate(static (one, other) => [.. one.Zip(other, static (a, b) => a + b)]);
        return [.. Enumerable.Range(0, sums.Length - stepsInBlock + 1).Select(n => sums.Skip(n).Take(stepsInBlock).Sum() / (stepsInBlock * samplesInStep))];
    }

    /// <summary>For each step of so many samples, the sum of their powers as the ear hears them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static double[] Powers(double[] channel, int samplesInStep, int count)
    {
        var sums = new double[count];
        (Biquad shelf, Biquad pass) = (TrebleShelf(), HighPass());
        for (int step = 0; step < count; step++)
        {
            double sum = 0.0;
            for (int i = step * samplesInStep; i < Math.Min(channel.Length, (step + 1) * samplesInStep); i++)
            {
                double heard = pass.Next(shelf.Next(channel[i]));
                sum += heard * heard;
            }

            sums[step] = sum;
        }

        return sums;
    }

    /// <summary>The first half of the standard's K filter, which lifts the treble by 4 dB as the head does. All figures are those of the standard.</summary>
    private static Biquad TrebleShelf()
    {
        const double Corner = 1681.974, Gain = 3.99984, Q = 0.7071752;
        double k = Math.Tan(Math.PI * Corner / Samples.Rate);
        double high = Math.Pow(10, Gain / 20);
        double band = Math.Pow(10, Gain / 20 * 0.4996667741545416);
        double whole = 1 + (k / Q) + (k * k);
        return new Biquad(
            b0: (high + (band * k / Q) + (k * k)) / whole,
            b1: 2 * ((k * k) - high) / whole,
            b2: (high - (band * k / Q) + (k * k)) / whole,
            a1: 2 * ((k * k) - 1) / whole,
            a2: (1 - (k / Q) + (k * k)) / whole);
    }

    /// <summary>The second half of the K filter, which takes away the deep bass.</summary>
    private static Biquad HighPass()
    {
        const double Corner = 38.13547, Q = 0.5003270;
        double k = Math.Tan(Math.PI * Corner / Samples.Rate);
        double whole = 1 + (k / Q) + (k * k);
        return new Biquad(b0: 1, b1: -2, b2: 1, a1: 2 * ((k * k) - 1) / whole, a2: (1 - (k / Q) + (k * k)) / whole);
    }

    /// <summary>A filter of second order. The factors b weigh the samples that go in, and a those that have come out.</summary>
    private sealed class Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double x1, x2, y1, y2;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public double Next(double x)
        {
            double y = (b0 * x) + (b1 * x1) + (b2 * x2) - (a1 * y1) - (a2 * y2);
            y = Samples.OrSilence(y);
            (x2, x1, y2, y1) = (x1, x, y1, y);
            return y;
        }
    }
}
