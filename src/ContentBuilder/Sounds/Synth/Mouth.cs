using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>Voice-like syllables: a buzzing throat and some breath behind six resonances, of which three move from vowel to vowel.</summary>
internal static class Mouth
{
    /// <summary>The samples between two settings of the resonances.</summary>
    private const int Block = 32;

    /// <summary>How many resonances there are, and how many of them move from vowel to vowel: the lowest ones.</summary>
    private const int Count = 6, Moving = 3;

    /// <summary>The three resonances that move, in hertz for a grown man.</summary>
    private static readonly Dictionary<char, double[]> Vowels = new()
    {
        ['a'] = [750, 1200, 2500],
        ['e'] = [530, 1800, 2500],
        ['i'] = [290, 2250, 3000],
        ['o'] = [500, 880, 2450],
        ['u'] = [320, 800, 2250],
        ['x'] = [560, 1400, 2450], // the vowel of "up" and "the"
        ['m'] = [250, 1050, 2200], // lips closed
    };

    /// <summary>The three resonances that stay, in hertz.</summary>
    private static readonly double[] Upper = [3500, 4500, 5600];

    /// <summary>The widths of all six resonances, in hertz.</summary>
    private static readonly double[] Widths = [80, 100, 150, 220, 320, 450];

    /// <summary>Speaks the vowels of a layer.</summary>
    /// <param name="size">What the resonances are multiplied by: 1 for a grown man, and more for a smaller mouth.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(double[] wave, double[] hertz, Layer layer, double size, Dice dice)
    {
        Throat(wave, hertz, layer.Breath, dice);

        // Each resonance is fed by the one before it, and by its own last two samples. The shares a, b and c of these three say where it lies.
        Span<double> a = stackalloc double[Count], b = stackalloc double[Count], c = stackalloc double[Count];
        Span<double> before = stackalloc double[Count], beforeThat = stackalloc double[Count];
        double dull = 0.0;
        for (int i = 0; i < wave.Length; i++)
        {
            if (i % Block == 0)
            {
                for (int n = 0; n < Count; n++)
                {
                    double usual = n < Moving ? Resonance(layer.Say, n, (double)i / wave.Length) : Upper[n - Moving];
                    double place = size * usual;

                    // This is the usual digital resonator: c lets a wide resonance die away sooner, b makes it ring at its place, and a leaves the
                    // lowest tones as loud as they were.
                    c[n] = -Math.Exp(-Math.Tau * Widths[n] * size / Samples.Rate);
                    b[n] = 2 * Math.Sqrt(-c[n]) * Math.Cos(Math.Tau * place / Samples.Rate);
                    a[n] = 1 - b[n] - c[n];
                }
            }

            for (int n = 0; n < Count; n++)
            {
                double value = (a[n] * wave[i]) + (b[n] * before[n]) + (c[n] * beforeThat[n]);
                (beforeThat[n], before[n], wave[i]) = (before[n], value, value);
            }

            // A real throat has more resonances further up. Instead, everything from 1.5 kHz on is made six times as loud.
            dull += 0.19 * (wave[i] - dull);
            wave[i] += 5 * (wave[i] - dull);
        }
    }

    /// <summary>Where one of the moving resonances lies on the way through the vowels, in hertz.</summary>
    private static double Resonance(string vowels, int number, double share)
    {
        double place = share * (vowels.Length - 1);
        int index = (int)place;
        double from = Vowels[vowels[index]][number];
        double to = Vowels[vowels[Math.Min(index + 1, vowels.Length - 1)]][number];
        return from + ((to - from) * (place - index));
    }

    /// <summary>The change of the air stream through the vocal folds, which open slowly and shut fast.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Throat(double[] wave, double[] hertz, double breath, Dice dice)
    {
        // Parts of a wave. The folds stay shut for the rest of it.
        const double Opening = 0.4, Shutting = 0.09;
        (double phase, double last, double drift) = (0.0, 0.0, 0.0);
        for (int i = 0; i < wave.Length; i++)
        {
            double flow = 0;
            if (phase < Opening)
            {
                flow = 0.5 - (0.5 * Math.Cos(Math.PI * phase / Opening));
            }
            else if (phase < Opening + Shutting)
            {
                flow = Math.Cos(Math.PI / 2 * (phase - Opening) / Shutting);
            }

            // The eighth makes the buzz about as loud as the breath. Some breath also passes while the folds are shut.
            double buzz = (1 - breath) * (flow - last) * Samples.Rate / hertz[i] / 8;
            double air = breath * (0.3 + (0.7 * flow)) * dice.Both();
            wave[i] = buzz + air;
            last = flow;

            // No voice holds its pitch quite still.
            drift += 0.002 * (dice.Both() - drift);
            phase += hertz[i] * (1 + (0.6 * drift)) / Samples.Rate;
            phase -= Math.Floor(phase);
        }
    }
}
