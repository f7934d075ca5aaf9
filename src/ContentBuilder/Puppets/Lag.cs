using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>
/// Lets capes and long hair come a little later than what they hang on. Their swing is written into the clips, so the game needs no simulation.
/// </summary>
internal static class Lag
{
    /// <summary>Loose pieces swing no farther than this, in degrees.</summary>
    private const float MostSwing = 28;

    /// <summary>How far the written track may be off the true movement, in degrees. So few keys are enough.</summary>
    private const float Tolerance = 0.4f;

    private const int SamplesASecond = 60;

    /// <summary>The degrees of sway for each unit by which a parent moves to the side and up or down.</summary>
    private const float SwayAside = 0.35f, SwayUp = 0.25f;

    /// <summary>The joint's own track with its swing added; null when nothing moves it.</summary>
    public static Track? Of(Clip clip, Joint joint)
    {
        int last = (int)MathF.Ceiling(clip.Length * SamplesASecond);
        TrackKey[] samples = [.. Enumerable.Range(0, last + 1)
            .Select(i => clip.Length * i / last)
            .Select(time => new TrackKey(time, clip.Value(joint.Name, time) + Swing(clip, joint, time), "line"))];
        var keys = new List<TrackKey> { samples[0] };
        Keep(samples, 0, last, keys);
        return keys.All(static key => Math.Abs(key.Value) < Tolerance) ? null : new Track(keys);
    }

    /// <summary>The degrees by which a joint hangs behind: its parents' sway of a moment ago, less that of now.</summary>
    private static float Swing(Clip clip, Joint joint, float time) => Math.Clamp(
        joint.LagAmount * (Sway(clip, joint, time - joint.LagTime) - Sway(clip, joint, time)), -MostSwing, MostSwing);

    /// <summary>How much all parents together lean and move.</summary>
    private static float Sway(Clip clip, Joint joint, float time)
    {
        time = clip.Loops ? time : Math.Max(0, time);
        float Of(string track) => clip.Value(track, time);
        return joint.Chain.SkipLast(1).Sum(parent => Of(parent.Name) + (SwayAside * Of(parent.Name + ".x")) + (SwayUp * Of(parent.Name + ".y")));
    }

    /// <summary>
    /// Adds the keys after the first that straight lines need to follow the samples. Where the line from the first to the last is too far off, it gets a
    /// corner at the sample that it misses most.
    /// </summary>
    private static void Keep(TrackKey[] samples, int first, int last, List<TrackKey> keys)
    {
        int farthest = first;
        float most = Tolerance;
        for (int i = first + 1; i < last; i++)
        {
            float part = (samples[i].Time - samples[first].Time) / (samples[last].Time - samples[first].Time);
            float miss = Math.Abs(samples[first].Value + ((samples[last].Value - samples[first].Value) * part) - samples[i].Value);
            if (miss > most)
            {
                (farthest, most) = (i, miss);
            }
        }

        if (farthest > first)
        {
            Keep(samples, first, farthest, keys);
            Keep(samples, farthest, last, keys);
        }
        else
        {
            keys.Add(samples[last]);
        }
    }
}
