using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>How loud a layer is over time: a soft rise, perhaps a hold, which a long note lengthens, and a fall to silence.</summary>
internal sealed class Envelope
{
    private readonly Layer layer;

    /// <summary>In samples: the three stretches of the envelope, the end of the note, and how long the sound takes to stop there.</summary>
    private readonly double rise, hold, fall, noteEnd, stop;

    /// <summary>Whether the layer falls by itself. Then the hold and the fall only say how long it sounds.</summary>
    private readonly bool rings;

    /// <summary>The number of samples until silence.</summary>
    public int Length { get; }

    public Envelope(Layer layer, Take take)
    {
        this.layer = layer;
        rings = layer.Play is "pluck" or "struck";

        // The times of the rise and the fall, and perhaps of a hold between them.
        double[] env = layer.Env;
        rise = env[0] / take.Pace * Samples.Rate;
        fall = env[^1] / take.Pace * Samples.Rate;
        hold = env.Length == 3 ? Math.Max(take.Length, env[1] / take.Pace) * Samples.Rate : 0;
        double length = rise + hold + fall;
        if (layer.Stop > 0 && take.Length > 0)
        {
            noteEnd = take.Length * Samples.Rate;
            stop = layer.Stop * Samples.Rate;
            length = Math.Min(length, noteEnd + stop);
        }

        Length = Math.Max(1, (int)length);
    }

    /// <summary>The level of a sample, from 0 to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public double At(int i)
    {
        double level = i < rise ? 0.5 - (0.5 * Math.Cos(Math.PI * i / rise)) : 1;
        if (rings)
        {
            // Only the last eighth fades.
            level *= Math.Min(1, 8.0 * (Length - i) / Length);
        }
        else if (i > rise + hold)
        {
            // The exponential comes down to Exp(-6.9), a thousandth. Subtracting that lets the fall end at 0.
            level *= (Math.Exp(-6.9 * (i - rise - hold) / fall) - 0.001) / 0.999;
        }

        if (stop > 0 && i > noteEnd)
        {
            level *= 0.5 + (0.5 * Math.Cos(Math.PI * Math.Min(1, (i - noteEnd) / stop)));
        }

        if (layer.Tremolo is [var timesASecond, var depth])
        {
            level *= 1 - (depth * (0.5 - (0.5 * Math.Cos(Math.Tau * timesASecond * i / Samples.Rate))));
        }

        return level;
    }
}
