namespace ContentBuilder.Puppets.Kit;

/// <summary>Something that happens at a moment of a clip: the game calls the method <paramref name="Name"/> on the unit.</summary>
/// <param name="Time">Seconds from the clip's start.</param>
/// <param name="Value">What the receiver is given: a number, or a number and a range.</param>
public readonly record struct ClipEvent(float Time, string Name, object? Value = null);

/// <summary>A movement: tracks by name ("arm-front", "root.y") and events.</summary>
public sealed record Clip(string Name, float Length, bool Loops, IReadOnlyDictionary<string, Track> Tracks, IReadOnlyList<ClipEvent> Events)
{
    /// <summary>A track at a time; <paramref name="rest"/> if the clip has no such track.</summary>
    public float Value(string track, float time, float rest = 0)
    {
        float inClip = Loops ? ((time % Length) + Length) % Length : time;
        return Tracks.TryGetValue(track, out Track? keys) ? keys.At(inClip) : rest;
    }
}
