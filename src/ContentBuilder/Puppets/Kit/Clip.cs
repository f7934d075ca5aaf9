namespace ContentBuilder.Puppets.Kit;

/// <summary>Something that happens at a moment of a clip: the game calls the method <paramref name="Name"/> on the unit.</summary>
/// <param name="Time">Seconds from the clip's start.</param>
/// <param name="Value">What the method is given: nothing, a number, or for one of several sounds the first one's number and how many there are.</param>
public readonly record struct ClipEvent(float Time, string Name, object? Value = null);

/// <summary>A movement.</summary>
/// <param name="Length">In seconds.</param>
/// <param name="Tracks">
/// What moves. "arm-front" is the turn of a joint in degrees clockwise, and "arm-front.x" and ".y" are its way in puppet units, all from its pose at rest.
/// "arm-front.sx" and ".sy" are factors on its size.
/// </param>
public sealed record Clip(string Name, float Length, bool Loops, IReadOnlyDictionary<string, Track> Tracks, IReadOnlyList<ClipEvent> Events)
{
    /// <summary>The turn or the way that a track has at a time, or 0 if the clip has no such track. For a size, 0 would be wrong.</summary>
    public float Value(string track, float time)
    {
        // In a loop, a time before the start lies near the end.
        float inClip = Loops ? ((time % Length) + Length) % Length : time;
        return Tracks.TryGetValue(track, out Track? keys) ? keys.At(inClip) : 0;
    }
}
