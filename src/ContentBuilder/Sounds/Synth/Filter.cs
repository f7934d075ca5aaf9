using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

internal enum Pass { Low, Band, High }

/// <summary>A two-pole filter. Its form, a state variable filter, stays stable even while the frequency moves.</summary>
/// <param name="pass">What it lets through.</param>
/// <param name="q">How sharply it cuts.</param>
internal sealed class Filter(Pass pass, double q)
{
    /// <summary>The sharpest cut that doesn't make what lies near the frequency louder.</summary>
    public const double Smooth = 0.7;

    /// <summary>Samples between two settings of a frequency that moves.</summary>
    private const int TuneEvery = 32;

    /// <summary>What the two poles keep of the samples before.</summary>
    private double first, second;

    /// <summary>The factors that follow from the frequency.</summary>
    private double a1, a2, a3;

    /// <summary>Sets the frequency.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Tune(double hertz)
    {
        // The tangent makes up for the bend that sampling gives to high frequencies.
        double g = Math.Tan(Math.PI * Math.Clamp(hertz, 10, 0.45 * Samples.Rate) / Samples.Rate);
        a1 = 1 / (1 + (g * (g + (1 / q))));
        a2 = g * a1;
        a3 = g * a2;
    }

    /// <summary>Takes a sample and gives what passes of it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private double Next(double value)
    {
        double rest = value - second;
        double band = (a1 * first) + (a2 * rest);
        double low = second + (a2 * first) + (a3 * rest);
        first = Samples.OrSilence((2 * band) - first);
        second = Samples.OrSilence((2 * low) - second);
        return pass switch { Pass.Low => low, Pass.Band => band / q, _ => value - (band / q) - low };
    }

    /// <summary>Filters a whole wave. The frequency may move: it is set anew every few samples.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Run(double[] wave, Pass pass, double q, Func<int, double> hertz)
    {
        var filter = new Filter(pass, q);
        for (int i = 0; i < wave.Length; i++)
        {
            if (i % TuneEvery == 0)
            {
                filter.Tune(hertz(i));
            }

            wave[i] = filter.Next(wave[i]);
        }
    }
}
