namespace ContentBuilder.Puppets.Kit;

/// <summary>A value that a track has at a time, in seconds.</summary>
/// <param name="Ease">
/// How the value is reached: "" begins and ends softly, "in" only begins so and "out" only ends so, "over" goes beyond the value and comes back, "line" is
/// even, and "jump" changes it all at once.
/// </param>
public readonly record struct TrackKey(float Time, float Value, string Ease = "");

/// <summary>One value of a joint over time.</summary>
public sealed class Track(IReadOnlyList<TrackKey> keys)
{
    public IReadOnlyList<TrackKey> Keys => keys;

    /// <summary>The value at a time. Before the first key it is that of the first, and after the last that of the last.</summary>
    public float At(float time)
    {
        if (time <= keys[0].Time)
        {
            return keys[0].Value;
        }

        for (int i = 1; i < keys.Count; i++)
        {
            if (time <= keys[i].Time)
            {
                float part = (time - keys[i - 1].Time) / Math.Max(0.001f, keys[i].Time - keys[i - 1].Time);
                return keys[i - 1].Value + ((keys[i].Value - keys[i - 1].Value) * Eased(part, keys[i].Ease));
            }
        }

        return keys[^1].Value;
    }

    /// <summary>The part of the way to the next value that is done after a part of the time.</summary>
    private static float Eased(float part, string ease)
    {
        // With this figure the value goes a tenth of the way too far.
        const float Overshoot = 1.7f;
        return ease switch
        {
            "line" => part,
            "in" => part * part,
            "out" => part * (2 - part),
            "over" => 1 + ((Overshoot + 1) * MathF.Pow(part - 1, 3)) + (Overshoot * MathF.Pow(part - 1, 2)),
            "jump" => part < 1 ? 0 : 1,
            _ => part * part * (3 - (2 * part)),
        };
    }
}
