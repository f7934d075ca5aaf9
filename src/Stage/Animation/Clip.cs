namespace Stagecraft;

/// <summary>A movement: tracks, and events that are raised on the animator's own object.</summary>
internal sealed class Clip(string name, float length, bool loops, Track[] tracks, ClipEvent[] events)
{
    public string Name => name;

    public float Length => length;

    public bool Loops => loops;

    public Track[] Tracks => tracks;

    /// <summary>The events of the clip, in the order of their times.</summary>
    public ClipEvent[] Events => events;
}

/// <summary>A call by name at a moment of a clip.</summary>
internal readonly record struct ClipEvent(float Time, string Method, object? Argument);

/// <summary>The values of an event that needs more than one.</summary>
public sealed record EventValues(float Number = 0, int Whole = 0, string Text = "");
