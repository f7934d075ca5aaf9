using ContentBuilder.Puppets.Kit;
using Ease = Stagecraft.Ease;

namespace ContentBuilder.Puppets;

/// <summary>
/// Lets capes and long hair come a little later than what they hang on. Their swing is written into the clips, so the game needs no simulation. A clip has
/// a track for the turn of each joint, named like the joint, and others for its movement, such as "head.x" and "head.y".
/// </summary>
internal static class Lag
{
    /// <summary>Loose pieces swing no farther than this, in degrees.</summary>
    private const float MostSwing = 28;

    /// <summary>How far the written track may be off the true movement, in degrees, so that it gets along with few keys.</summary>
    private const float Tolerance = 0.4f;

    private const int SamplesASecond = 60;

    /// <summary>The degrees of sway for each unit by which a parent moves to the side and up or down.</summary>
    private const float SwayAside = 0.35f, SwayUp = 0.25f;

    /// <summary>The track of a joint's turn with its swing added; null when nothing turns it.</summary>
    public static Track? TurnOf(Clip clip, Joint joint)
    {
        int last = (int)MathF.Ceiling(clip.Length * SamplesASecond);
        var samples = new TrackKey[last + 1];
        for (int i = 0; i <= last; i++)
        {
            float time = clip.Length * i / last;
            samples[i] = new TrackKey(time, clip.Value(joint.Name, time) + Swing(clip, joint, time), Ease.Line);
        }

        // Most samples lie on straight lines between others, and aren't needed.
        var keys = new List<TrackKey> { samples[0] };
        Keep(samples, first: 0, last, keys);
        return keys.All(static key => Math.Abs(key.Value) < Tolerance) ? null : new Track(keys);
    }

    /// <summary>The degrees by which a joint hangs behind: its parents' sway of a moment ago, less that of now.</summary>
    private static float Swing(Clip clip, Joint joint, float time)
    {
        float swayBefore = Sway(clip, joint, time - joint.LagTime);
        float swayNow = Sway(clip, joint, time);
        return Math.Clamp(joint.LagAmount * (swayBefore - swayNow), -MostSwing, MostSwing);
    }

    /// <summary>How much all parents of a joint together lean and move, in degrees.</summary>
    private static float Sway(Clip clip, Joint joint, float time)
    {
        // Before a clip that doesn't loop, everything is as at its start.
        time = clip.Loops ? time : Math.Max(0, time);
        return joint.Chain.SkipLast(1).Sum(parent =>
        {
            float turn = clip.Value(parent.Name, time);
            float aside = clip.Value($"{parent.Name}.x", time);
            float up = clip.Value($"{parent.Name}.y", time);
            return turn + (SwayAside * aside) + (SwayUp * up);
        });
    }

    /// <summary>
    /// Adds the keys after the first sample that are needed to follow all samples up to the last one with straight lines. A single line will do if it comes
    /// near enough to all. Otherwise it gets a corner at the sample that it misses most, and both halves are looked at in the same way.
    /// </summary>
    private static void Keep(TrackKey[] samples, int first, int last, List<TrackKey> keys)
    {
        TrackKey start = samples[first], end = samples[last];
        int farthest = first;
        float most = Tolerance;
        for (int i = first + 1; i < last; i++)
        {
            float part = (samples[i].Time - start.Time) / (end.Time - start.Time);
            float onLine = start.Value + ((end.Value - start.Value) * part);
            float miss = Math.Abs(onLine - samples[i].Value);
            if (miss > most)
            {
                farthest = i;
                most = miss;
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
