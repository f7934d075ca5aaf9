namespace ContentBuilder.Puppets.Kit;

/// <summary>Something that happens at a moment of a clip: the game calls the method <paramref name="Name"/> on the unit.</summary>
/// <param name="Time">Seconds from the clip's start.</param>
/// <param name="Value">What the receiver is given: a number, or a number and a range.</param>
public readonly record struct ClipEvent(float Time, string Name, object? Value = null);

/// <summary>A movement.</summary>
/// <param name="Length">In seconds.</param>
/// <param name="Tracks">What moves: "arm-front" is the turn of a joint, and "root.x", ".y", ".sx" and ".sy" are its place and its size.</param>
public sealed record Clip(string Name, float Length, bool Loops, IReadOnlyDictionary<string, Track> Tracks, IReadOnlyList<ClipEvent> Events)
{
    /// <summary>The value of a track at a time, or 0 if the clip has no such track.</summary>
    public float Value(string track, float time)
    {
        // In a loop, a time before the start lies near the end.
        float inClip = Loops ? ((time % Length) + Length) % Length : time;
        return Tracks.TryGetValue(track, out Track? keys) ? keys.At(inClip) : 0;
    }
}
