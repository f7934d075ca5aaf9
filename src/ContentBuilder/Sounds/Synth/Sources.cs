using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>The raw waves, before filter and envelope. Each fills the samples along a line of pitches in hertz.</summary>
internal static class Sources
{
    private enum Shape { Sine, Triangle, Saw, Pulse }

    /// <summary>Fills the wave with the source that the layer names in <see cref="Layer.Play"/>.</summary>
    public static void Fill(double[] wave, double[] hertz, Layer layer, Take take, Dice dice)
    {
        switch (layer.Play)
        {
            case "sine": Repeat(wave, hertz, Shape.Sine, layer.Width); break;
            case "triangle": Repeat(wave, hertz, Shape.Triangle, layer.Width); break;
            case "saw": Repeat(wave, hertz, Shape.Saw, layer.Width); break;
            case "pulse": Repeat(wave, hertz, Shape.Pulse, layer.Width); break;
            case "fm": Modulate(wave, hertz, layer); break;
            case "noise": Noise(wave, layer, dice); break;
            case "pluck": Pluck.Fill(wave, hertz, layer, dice); break;
            case "struck": Struck.Fill(wave, hertz, layer); break;
            case "voice": Mouth.Fill(wave, hertz, layer, size: take.FilterFactor, dice); break;
            default: throw new InvalidDataException($"nothing plays \"{layer.Play}\"");
        }
    }

    /// <summary>Repeats a wave of one shape at the given pitches. The width is that of <see cref="Layer.Width"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Repeat(double[] wave, double[] hertz, Shape shape, double width)
    {
        double phase = 0.0;
        for (int i = 0; i < wave.Length; i++)
        {
            double step = hertz[i] / Samples.Rate;
            wave[i] = shape switch
            {
                Shape.Sine => Math.Sin(Math.Tau * phase),
                Shape.Triangle => (4 * Math.Abs(phase - 0.5)) - 1,
                Shape.Saw => (2 * phase) - 1 - Edge(phase, step),
                _ => Pulse(phase, step, width),
            };
            phase += step;
            phase -= Math.Floor(phase);
        }
    }

    /// <summary>Up, then down. The last two terms keep the middle of the wave at 0.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static double Pulse(double phase, double step, double width)
    {
        double sinceFall = phase + 1 - width;
        sinceFall -= Math.Floor(sinceFall);
        double level = phase < width ? 1 : -1;
        return level + Edge(phase, step) - Edge(sinceFall, step) + 1 - (2 * width);
    }

    /// <summary>Rounds the corner of a jump (polyBLEP). Otherwise false tones would be heard below high notes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static double Edge(double phase, double step)
    {
        if (phase < step)
        {
            double x = phase / step;
            return x + x - (x * x) - 1;
        }

        if (phase > 1 - step)
        {
            double x = (phase - 1) / step;
            return (x * x) + x + x + 1;
        }

        return 0;
    }

    /// <summary>A sine that a second one bends.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Modulate(double[] wave, double[] hertz, Layer layer)
    {
        (double carrier, double modulator) = (0.0, 0.0);
        for (int i = 0; i < wave.Length; i++)
        {
            wave[i] = Math.Sin((Math.Tau * carrier) + (layer.Index.At((double)i / wave.Length) * Math.Sin(Math.Tau * modulator)));
            carrier += hertz[i] / Samples.Rate;
            modulator += layer.Ratio * hertz[i] / Samples.Rate;
        }
    }

    /// <summary>An even hiss, or single specks of it, of which most are soft.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Noise(double[] wave, Layer layer, Dice dice)
    {
        for (int i = 0; i < wave.Length; i++)
        {
            double grain = layer.Grain.At((double)i / wave.Length);
            double loud = 1;
            if (grain > 0)
            {
                bool isSpeck = dice.Next() < grain / Samples.Rate;
                loud = isSpeck ? Math.Pow(dice.Next(), 2) : 0;
            }

            wave[i] = loud == 0 ? 0 : loud * dice.Both();
        }
    }
}
