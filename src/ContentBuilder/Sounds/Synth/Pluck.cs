using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>A plucked string: a burst of noise runs round a delay line as long as the string and loses its edge on the way.</summary>
internal static class Pluck
{
    /// <summary>Where the finger sits, as a share of the string.</summary>
    private const double Place = 0.17;

    /// <summary>Fills the wave with the sound of a string whose pitch at each sample is given in hertz.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(double[] wave, double[] hertz, Layer layer, Dice dice)
    {
        // The samples of one round. The line has room for a string that sinks by an octave.
        double round = Samples.Rate / hertz[0];
        var line = new double[(int)(2 * round) + 8];
        double[] burst = Burst((int)round, layer.Bright, dice);

        // How much duller the string gets in each round, and how much of its loudness it keeps. When the envelope's fall is over, a thousandth of the loudness
        // is left.
        double damp = 0.5 - (0.4 * layer.Bright);
        double fallSeconds = layer.Env[^1];
        double kept = Math.Pow(10, -3 * round / (fallSeconds * Samples.Rate));
        double last = 0.0;
        for (int i = 0; i < wave.Length; i++)
        {
            // Damping delays the sound by that part of a sample. So its way through the line is made shorter by as much, which keeps the string in tune.
            double back = Read(line, i - (Samples.Rate / hertz[i]) + damp);
            double turned = kept * (((1 - damp) * back) + (damp * last));
            last = back;
            wave[i] = line[i % line.Length] = turned + (i < burst.Length ? burst[i] : 0);
        }

        // The line also keeps what no string would: a standing offset.
        Filter.Run(wave, Pass.High, Filter.Smooth, _ => hertz[0] / 2);
    }

    /// <summary>The noise of one round with which the string begins.</summary>
    private static double[] Burst(int length, double bright, Dice dice)
    {
        // A hard pick leaves more of the treble than a soft thumb.
        var raw = new double[length];
        double soft = 0.0;
        for (int i = 0; i < length; i++)
        {
            soft += (0.15 + (0.8 * bright)) * (dice.Both() - soft);
            raw[i] = soft;
        }

        // A string can't swing where the finger sits. Taking the same noise away, shifted by that place, leaves out the waves that would.
        int shift = Math.Max(1, (int)(Place * length));
        double[] burst = raw.Select((value, i) => value - raw[(i + length - shift) % length]).ToArray();
        double mean = burst.Average();
        return [.. burst.Select(value => value - mean)];
    }

    /// <summary>Reads between two samples by a Catmull-Rom spline through their neighbours. That keeps high strings in tune.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static double Read(double[] line, double place)
    {
        int first = (int)Math.Floor(place);
        if (first < 1)
        {
            return 0;
        }

        double x = place - first;
        (double a, double b, double c, double d) = (At(first - 1), At(first), At(first + 1), At(first + 2));

        // The curve is b + (linear · x + square · x² + cube · x³) / 2.
        double linear = c - a;
        double square = (2 * a) - (5 * b) + (4 * c) - d;
        double cube = (3 * (b - c)) + d - a;
        return b + (0.5 * x * (linear + (x * (square + (x * cube)))));

        double At(int i) => line[i % line.Length];
    }
}
