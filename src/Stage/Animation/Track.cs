namespace Stagecraft;

/// <summary>The way in which a value goes over from one key to the next.</summary>
public enum Ease
{
    /// <summary>Slow at both ends.</summary>
    Soft,

    /// <summary>At the same speed all the way.</summary>
    Line,

    /// <summary>Slow at the beginning.</summary>
    In,

    /// <summary>Slow at the end.</summary>
    Out,

    /// <summary>Goes a little too far and returns.</summary>
    Over,

    /// <summary>Stands still, then is there at once.</summary>
    Jump,
}

/// <summary>One value over time, given by keys.</summary>
/// <param name="channel">What it moves, as an index in <see cref="AnimationGraph.Channels"/>.</param>
/// <param name="times">The times of the keys in seconds, in their order.</param>
/// <param name="values">The values of the keys.</param>
/// <param name="eases">For each key, the way in which the value comes to it.</param>
internal sealed class Track(int channel, float[] times, float[] values, Ease[] eases)
{
    public int Channel => channel;

    public float At(float time)
    {
        if (time <= times[0])
        {
            return values[0];
        }

        int last = times.Length - 1;
        if (time >= times[last])
        {
            return values[last];
        }

        int i = 1;
        while (time > times[i])
        {
            i++;
        }

        float part = (time - times[i - 1]) / (times[i] - times[i - 1]);
        float from = values[i - 1];
        return from + ((values[i] - from) * Eased(part, eases[i]));
    }

    private static float Eased(float part, Ease ease)
    {
        // With this figure the value goes a tenth of the way too far.
        const float Overshoot = 1.7f;
        float left = part - 1;
        return ease switch
        {
            Ease.Line => part,
            Ease.In => part * part,
            Ease.Out => part * (2 - part),
            Ease.Over => 1 + ((Overshoot + 1) * left * left * left) + (Overshoot * left * left),
            Ease.Jump => part < 1 ? 0 : 1,
            _ => part * part * (3 - (2 * part)),
        };
    }
}
