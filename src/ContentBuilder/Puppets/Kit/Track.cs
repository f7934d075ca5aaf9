using Stagecraft;

namespace ContentBuilder.Puppets.Kit;

/// <summary>A value that a track has at a time, in seconds.</summary>
/// <param name="Ease">How the value is reached from the key before.</param>
public readonly record struct TrackKey(float Time, float Value, Ease Ease = Ease.Soft);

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
                return keys[i - 1].Value + ((keys[i].Value - keys[i - 1].Value) * keys[i].Ease.Apply(part));
            }
        }

        return keys[^1].Value;
    }
}
