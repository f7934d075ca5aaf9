using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>Plays layers: source, filters, envelope, and the repeated strokes, added up in one wave. <see cref="Layer"/> tells what its values mean.</summary>
internal static class Player
{
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static double[] Play(IEnumerable<Layer> layers, Take take, Dice dice)
    {
        var strokes = new List<(int At, double[] Wave)>();
        foreach (Layer layer in layers)
        {
            for (int n = 0; n < layer.Steps.Length; n++)
            {
                double sinceFirst = (n * layer.Every) + (layer.Loose * layer.Every * dice.Next());
                int at = (int)((layer.At + sinceFirst) / take.Pace * Samples.Rate);
                double tune = Pitch.Ratio(layer.Steps[n]);
                double gain = Samples.Gain(layer.Gain + (n * layer.Fade));
                strokes.Add((at, PlayStroke(layer, take with { Pitch = take.Pitch * tune }, gain, dice)));
            }
        }

        var sum = new double[strokes.Max(static stroke => stroke.At + stroke.Wave.Length)];
        foreach ((int at, double[] wave) in strokes)
        {
            for (int i = 0; i < wave.Length; i++)
            {
                sum[at + i] += wave[i];
            }
        }

        return sum;
    }

    /// <summary>Plays one stroke of a layer.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static double[] PlayStroke(Layer layer, Take take, double gain, Dice dice)
    {
        var envelope = new Envelope(layer, take);
        var wave = new double[envelope.Length];

        // The samples for which the pitch and the filters glide.
        double glideLength = layer.Over > 0 ? layer.Over / take.Pace * Samples.Rate : wave.Length;
        Sources.Fill(wave, Hertz(layer, take, wave.Length, glideLength), layer, take, dice);

        double filterFactor = layer.Follow ? take.Pitch : take.FilterFactor;
        Cut(layer.High, Pass.High);
        Cut(layer.Band, Pass.Band);
        Cut(layer.Low, Pass.Low);

        double peak = 1e-9;
        for (int i = 0; i < wave.Length; i++)
        {
            wave[i] *= envelope.At(i);
            peak = Math.Max(peak, Math.Abs(wave[i]));
        }

        for (int i = 0; i < wave.Length; i++)
        {
            // Every layer counts from the same peak, so that gains compare.
            double value = wave[i] / peak;
            wave[i] = gain * (layer.Drive > 0 ? Math.Tanh(layer.Drive * value) / Math.Tanh(layer.Drive) : value);
        }

        return wave;

        void Cut(Glide? glide, Pass pass)
        {
            if (glide != null)
            {
                Filter.Run(wave, pass, layer.Q, i => filterFactor * glide.At(i / glideLength));
            }
        }
    }

    /// <summary>The pitch at each sample: the glide, and the vibrato.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static double[] Hertz(Layer layer, Take take, int length, double glideLength)
    {
        var hertz = new double[length];
        for (int i = 0; i < length; i++)
        {
            hertz[i] = take.Pitch * layer.Pitch.At(i / glideLength);
            if (layer.Vibrato is [var timesASecond, var semitones])
            {
                // It comes up within the first quarter of a second.
                double sway = Math.Min(1, 4.0 * i / Samples.Rate) * Math.Sin(Math.Tau * timesASecond * i / Samples.Rate);
                hertz[i] *= Pitch.Ratio(semitones * sway);
            }
        }

        return hertz;
    }
}
