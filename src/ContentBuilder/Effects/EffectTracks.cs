using static ContentBuilder.Effects.EffectKey;

namespace ContentBuilder.Effects;

/// <summary>
/// The way of one copy of a part as tracks of a clip. Where a copy stands in its ring, fan or row is worked into the values, so that each
/// copy is one object.
/// </summary>
internal sealed class EffectTracks
{
    /// <summary>The seconds between two keys where a value jumps.</summary>
    private const double Blink = 0.001;

    private readonly Effect effect;
    private readonly EffectPart part;

    /// <summary>The degrees clockwise by which this copy's way is turned around the effect's place.</summary>
    private readonly double angle;

    /// <summary>How far the copy stands to the right, in world units.</summary>
    private readonly double aside;

    /// <summary>The seconds by which the copy comes later than the first one.</summary>
    private readonly double late;

    public EffectTracks(Effect effect, EffectPart part, int copy)
    {
        this.effect = effect;
        this.part = part;

        // A single copy stands in the middle of its fan or row.
        double share = part.Copies > 1 ? copy / (part.Copies - 1.0) : 0.5;
        double Between(double[] ends) => ends[0] + ((ends[1] - ends[0]) * share);
        angle = (part.Ring > 0 ? 360.0 * copy / part.Ring : 0) + (part.Fan is { } fan ? Between(fan) : 0);
        aside = part.Row is { } row ? Between(row) : 0;
        late = part.Late * copy;
    }

    /// <summary>Names of the animated values with their keys, in the form of a graph.</summary>
    public IEnumerable<(string What, object[][] Keys)> All()
    {
        (double sin, double cos) = Math.SinCos(angle * Math.PI / 180);
        yield return ("x", Keys(key => (key[X] * cos) + (key[Y] * sin) + aside));
        yield return ("y", Keys(key => (key[Y] * cos) - (key[X] * sin)));
        yield return ("turn", Keys(key => -key[Turn] - angle));
        yield return ("scaleX", Keys(key => key[Width] / part.Largest));
        yield return ("scaleY", Keys(key => key[Height] / part.Largest));
        yield return ("alpha", Visibility());
    }

    /// <summary>The keys of the alpha. Before its first and after its last key a part is invisible.</summary>
    private object[][] Visibility()
    {
        object[][] keys = Keys(static key => Math.Min(1, key[Alpha]));
        if (effect.Loop && late > 0)
        {
            return keys;
        }

        double first = part.Keys[0][Time] + late;
        double last = part.Keys[^1][Time] + late;
        bool appears = first > 0 && part.Keys[0][Alpha] > 0;
        bool vanishes = last < effect.Time - Blink && part.Keys[^1][Alpha] > 0 && effect.Ends;
        return
        [
            .. appears ? [[0.0, 0.0], [Round(first), Round(Math.Min(1, part.Keys[0][Alpha])), "jump"]] : keys[..1],
            .. keys[1..],
            .. vanishes ? new object[][] { [Round(last + Blink), 0.0, "jump"] } : [],
        ];
    }

    /// <summary>The track of a value that is worked out from each of the part's keys.</summary>
    private object[][] Keys(Func<double[], double> value)
    {
        if (effect.Loop && late > 0)
        {
            return Shifted(value);
        }

        return [.. part.Keys.Select((key, i) => Key(key[Time] + late, value(key), i == 0 ? null : part.Way))];
    }

    /// <summary>
    /// The track of a late copy in a loop, which begins in the midst of its way and comes back to it. It goes evenly from key to key, since a way that is cut
    /// in two has no easing of its own for either part.
    /// </summary>
    private object[][] Shifted(Func<double[], double> value)
    {
        double shift = late % effect.Time;
        double At(double time)
        {
            int next = Math.Clamp(Array.FindIndex(part.Keys, key => key[Time] >= time), 1, part.Keys.Length - 1);
            double[] from = part.Keys[next - 1];
            double[] to = part.Keys[next];
            return value(from) + ((value(to) - value(from)) * Math.Clamp((time - from[Time]) / (to[Time] - from[Time]), 0, 1));
        }

        // The moment of the way at which the loop begins.
        double cut = effect.Time - shift;
        return
        [
            Key(0, At(cut), null),
            .. part.Keys.Where(key => key[Time] > cut).Select(key => Key(key[Time] - cut, value(key), "line")),
            Key(shift + Blink, value(part.Keys[0]), "jump"),
            .. part.Keys.Where(key => key[Time] > Blink && key[Time] < cut).Select(key => Key(key[Time] + shift, value(key), "line")),
            Key(effect.Time, At(cut), "line"),
        ];
    }

    /// <param name="way">The easing, or null for the usual one.</param>
    private static object[] Key(double time, double value, string? way) => way == null ? [Round(time), Round(value)] : [Round(time), Round(value), way];

    private static double Round(double value) => Math.Round(value, 3);
}
