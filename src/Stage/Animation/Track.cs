namespace Stagecraft;

/// <summary>One value over time, given by keys.</summary>
/// <param name="channel">What it moves, as an index in <see cref="AnimationGraph.Channels"/>.</param>
/// <param name="times">The times of the keys in seconds, in their order.</param>
/// <param name="values">The values of the keys.</param>
/// <param name="eases">For each key, the way in which the value comes to it.</param>
internal sealed class Track(int channel, float[] times, float[] values, Ease[] eases)
{
    public int Channel => channel;

    /// <summary>The value at a time. Before the first key it is that of the first, and after the last that of the last.</summary>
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
        return from + ((values[i] - from) * eases[i].Apply(part));
    }
}
