namespace ContentBuilder.Effects;

/// <summary>
/// The way of one copy of a part as tracks of a clip. Where a copy stands in its ring, fan or row is worked into the values, so that each
/// copy is one object. See <see cref="EffectPart.Keys"/> for the numbers of a key.
/// </summary>
internal sealed class EffectTracks
{
    /// <summary>The seconds between two keys where a value jumps.</summary>
    private const double Blink = 0.001;

    private readonly Effect effect;
    private readonly EffectPart part;
    private readonly double angle;
    private readonly double aside;
    private readonly double late;

    public EffectTracks(Effect effect, EffectPart part, int copy)
    {
        this.effect = effect;
        this.part = part;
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
        yield return ("x", Keys(key => (key[1] * cos) + (key[2] * sin) + aside));
        yield return ("y", Keys(key => (key[2] * cos) - (key[1] * sin)));
        yield return ("turn", Keys(key => -key[3] - angle));
        yield return ("scaleX", Keys(key => key[4] / part.Largest));
        yield return ("scaleY", Keys(key => key[5] / part.Largest));
        yield return ("alpha", Alpha());
    }

    /// <summary>Before its first and after its last key a part is invisible.</summary>
    private object[][] Alpha()
    {
        object[][] keys = Keys(static key => Math.Min(1, key[6]));
        if (effect.Loop && late > 0)
        {
            return keys;
        }

        double first = part.Keys[0][0] + late;
        double last = part.Keys[^1][0] + late;
        bool appears = first > 0 && part.Keys[0][6] > 0;
        bool vanishes = last < effect.Time - Blink && part.Keys[^1][6] > 0 && effect.Ends;
        return
        [
            .. appears ? [[0.0, 0.0], [Round(first), Round(Math.Min(1, part.Keys[0][6])), "jump"]] : keys[..1],
            .. keys[1..],
            .. vanishes ? new object[][] { [Round(last + Blink), 0.0, "jump"] } : [],
        ];
    }

    private object[][] Keys(Func<double[], double> value)
    {
        if (effect.Loop && late > 0)
        {
            return Turned(value);
        }

        return [.. part.Keys.Select((key, i) => Key(key[0] + late, value(key), i == 0 ? null : part.Way))];
    }

    /// <summary>In a loop, a late copy begins in the midst of its way and comes back to it.</summary>
    private object[][] Turned(Func<double[], double> value)
    {
        double shift = late % effect.Time;
        double At(double time)
        {
            int next = Math.Clamp(Array.FindIndex(part.Keys, key => key[0] >= time), 1, part.Keys.Length - 1);
            double[] from = part.Keys[next - 1];
            double[] to = part.Keys[next];
            return value(from) + ((value(to) - value(from)) * Math.Clamp((time - from[0]) / (to[0] - from[0]), 0, 1));
        }

        double cut = effect.Time - shift;
        return
        [
            Key(0, At(cut), null),
            .. part.Keys.Where(key => key[0] > cut).Select(key => Key(key[0] - cut, value(key), "line")),
            Key(shift + Blink, value(part.Keys[0]), "jump"),
            .. part.Keys.Where(key => key[0] > Blink && key[0] < cut).Select(key => Key(key[0] + shift, value(key), "line")),
            Key(effect.Time, At(cut), "line"),
        ];
    }

    private static object[] Key(double time, double value, string? way) => way == null ? [Round(time), Round(value)] : [Round(time), Round(value), way];

    private static double Round(double value) => Math.Round(value, 3);
}
