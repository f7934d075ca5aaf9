namespace ContentBuilder.Effects;

/// <summary>
/// The path of one copy of a part as tracks of a clip, which are lists of keys for each animated value. Where a copy stands in its ring, fan or row is worked
/// into the values, so that each copy is one object.
/// </summary>
internal sealed class EffectTracks
{
    /// <summary>The seconds between two keys where a value jumps.</summary>
    private const double Blink = 0.001;

    private readonly Effect effect;
    private readonly EffectPart part;

    /// <summary>The degrees clockwise by which this copy's path is turned around the effect's place.</summary>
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
        double inRing = part.Ring > 0 ? 360.0 * copy / part.Ring : 0;
        double inFan = part.Fan is { } fan ? Between(fan) : 0;
        angle = inRing + inFan;
        aside = part.Row is { } row ? Between(row) : 0;
        late = part.Late * copy;
    }

    /// <summary>Whether the copy's path goes over the end of the loop, so that its last part plays at the beginning.</summary>
    private bool IsShifted => effect.Loop && late > 0;

    /// <summary>Names of the animated values with their keys.</summary>
    public IEnumerable<(string What, GraphKey[] Keys)> All()
    {
        (double sin, double cos) = Math.SinCos(angle * Math.PI / 180);
        yield return ("x", Keys(key => (key.X * cos) + (key.Y * sin) + aside));
        yield return ("y", Keys(key => (key.Y * cos) - (key.X * sin)));
        yield return ("turn", Keys(key => -key.Turn - angle));

        // The keys have factors on the piece's size. The sprite was made for the largest factor, so it has to shrink for all others.
        yield return ("scaleX", Keys(key => key.Width / part.Largest));
        yield return ("scaleY", Keys(key => key.Height / part.Largest));
        yield return ("alpha", Visibility());
    }

    /// <summary>
    /// The keys of the alpha. Before its first and after its last key a part is invisible: one that is to be seen from 0.5 to 0.8 seconds has the alpha 0 at
    /// 0, 1 at 0.5, 1 at 0.8 and 0 at 0.801. In an effect that doesn't end by itself, the part stays as it is after its last key. A late copy
    /// may end after the effect's time. It should then fade out by itself, or it stays until the last copy has ended.
    /// </summary>
    private GraphKey[] Visibility()
    {
        GraphKey[] keys = Keys(static key => key.Alpha);
        if (IsShifted)
        {
            // Such a copy is on its path all the time.
            return keys;
        }

        GraphKey first = keys[0];
        GraphKey last = keys[^1];
        List<GraphKey> all = [.. keys];
        if (first.Time > 0 && first.Value > 0)
        {
            all[0] = first with { Ease = "jump" };
            all.Insert(0, new GraphKey(time: 0, value: 0));
        }

        if (last.Time < effect.Time - Blink && last.Value > 0 && effect.Ends)
        {
            all.Add(new GraphKey(last.Time + Blink, value: 0, "jump"));
        }

        return [.. all];
    }

    /// <summary>The track of a value that is worked out from each of the part's keys.</summary>
    private GraphKey[] Keys(Func<EffectKey, double> value) => IsShifted
        ? Shifted(value)
        : [.. part.Keys.Select((key, i) => new GraphKey(key.Time + late, value(key), i == 0 ? null : part.ClipEase))];

    /// <summary>
    /// The track of a late copy in a loop, which begins in the midst of its path and comes back to it. In a loop of 2 seconds, a copy that is 0.5 seconds late
    /// begins where the first copy is after 1.5 seconds. At 0.5 seconds it has come to the end of its path, and jumps to the beginning. It goes evenly from
    /// key to key, since an easing can't be cut in two.
    /// </summary>
    private GraphKey[] Shifted(Func<EffectKey, double> value)
    {
        double shift = late % effect.Time;

        // The moment of the path at which the loop begins and ends.
        double cut = effect.Time - shift;
        double valueAtCut = ValueAt(cut, value);
        IEnumerable<GraphKey> afterCut = part.Keys.Where(key => key.Time > cut).Select(key => new GraphKey(key.Time - cut, value(key), "line"));
        IEnumerable<GraphKey> beforeCut =
            part.Keys.Where(key => key.Time > Blink && key.Time < cut).Select(key => new GraphKey(key.Time + shift, value(key), "line"));
        return
        [
            new(0, valueAtCut),
            .. afterCut,
            new(shift + Blink, value(part.Keys[0]), "jump"),
            .. beforeCut,
            new(effect.Time, valueAtCut, "line"),
        ];
    }

    /// <summary>The value at a moment of the path, evenly between the two keys around it. After the last key it stays.</summary>
    private double ValueAt(double time, Func<EffectKey, double> value)
    {
        int found = Array.FindIndex(part.Keys, startIndex: 1, key => key.Time >= time);
        int next = found < 0 ? part.Keys.Length - 1 : found;
        EffectKey from = part.Keys[next - 1];
        EffectKey to = part.Keys[next];
        double share = Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1);
        return value(from) + ((value(to) - value(from)) * share);
    }
}

/// <summary>A value at a moment of a clip. Both are rounded to thousandths.</summary>
/// <param name="time">In seconds.</param>
/// <param name="value">The value that is reached then.</param>
/// <param name="ease">How it is reached from the key before, the name of an <see cref="Stagecraft.Ease"/>. Null is the usual way.</param>
internal readonly struct GraphKey(double time, double value, string? ease = null)
{
    public double Time { get; } = Math.Round(time, 3);

    public double Value { get; } = Math.Round(value, 3);

    public string? Ease { get; init; } = ease;

    /// <summary>The key as an animation graph has it.</summary>
    public object[] Written => Ease == null ? [Time, Value] : [Time, Value, Ease];
}
