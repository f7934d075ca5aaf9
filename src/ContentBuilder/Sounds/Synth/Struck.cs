using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>Struck things: each body rings in a few modes, whose numbers multiply the pitch, the loudness and the length.</summary>
internal static class Struck
{
    private static readonly Dictionary<string, (double Ratio, double Loud, double Long)[]> Bodies = new()
    {
        ["tine"] = [(1, 1, 1), (2.01, 0.16, 0.5), (6.27, 0.22, 0.16), (17.5, 0.08, 0.05)],
        ["bar"] = [(1, 1, 1), (2.756, 0.35, 0.45), (5.404, 0.2, 0.22), (8.93, 0.08, 0.1)],
        ["wood"] = [(1, 1, 1), (3.93, 0.3, 0.35), (9.24, 0.12, 0.15)],
        ["block"] = [(1, 1, 1), (1.51, 0.55, 0.7), (2.63, 0.3, 0.4), (4.1, 0.12, 0.2)],
        ["skin"] = [(1, 1, 1), (1.59, 0.5, 0.6), (2.14, 0.32, 0.45), (2.3, 0.22, 0.4), (2.65, 0.18, 0.32), (3.5, 0.1, 0.2)],
        ["bell"] = [(0.5, 0.35, 1.2), (1, 1, 1), (1.19, 0.4, 0.8), (1.5, 0.25, 0.7), (2, 0.5, 0.6), (2.67, 0.25, 0.4), (4.1, 0.15, 0.25)],
        ["coin"] = [(1, 1, 1), (1.53, 0.6, 0.8), (2.41, 0.45, 0.6), (3.36, 0.3, 0.4), (4.7, 0.2, 0.3)],
        ["plate"] =
        [
            (1, 0.8, 1), (1.41, 0.9, 0.9), (1.93, 0.8, 0.85), (2.39, 0.7, 0.7), (2.81, 0.6, 0.6), (3.47, 0.6, 0.5), (4.33, 0.5, 0.4), (5.21, 0.4, 0.3),
            (6.67, 0.3, 0.25),
        ],
        ["glass"] = [(1, 1, 1), (2.32, 0.45, 0.7), (4.25, 0.3, 0.45), (6.63, 0.18, 0.3)],
    };

    /// <summary>Lets the body of a layer ring. When the time of a mode is over, a thousandth of it is left.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(double[] wave, double[] hertz, Layer layer)
    {
        double fallSeconds = layer.Env[^1];
        foreach ((double ratio, double loud, double time) in Bodies[layer.Body])
        {
            double kept = Math.Pow(0.001, 1 / (fallSeconds * time * Samples.Rate));
            (double phase, double level) = (0.0, loud);
            for (int i = 0; i < wave.Length && level > 1e-5; i++)
            {
                double step = ratio * hertz[i] / Samples.Rate;
                if (step > 0.45)
                {
                    // The sample rate can't hold anything higher. The mode is silent from here on, even if the pitch falls again.
                    break;
                }

                wave[i] += level * Math.Sin(Math.Tau * phase);
                phase += step;
                level *= kept;
            }
        }
    }
}
