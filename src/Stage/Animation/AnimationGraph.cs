namespace Stagecraft;

/// <summary>Clips, states and the transitions between them, shared by all animators that play them. docs/content.md tells how one is written.</summary>
public sealed partial class AnimationGraph
{
    private AnimationGraph(
        string name, Channel[] channels, string[] paths, Dictionary<string, Clip> clips, AnimationState[] states, AnimationTransition[] transitions)
    {
        Name = name;
        Channels = channels;
        Paths = paths;
        Clips = clips;
        States = states;
        Transitions = transitions;
    }

    public string Name { get; }

    /// <summary>Names of all events that the clips raise; the content builder looks for their receivers.</summary>
    public IEnumerable<string> EventNames => Events.Select(static e => e.Method).Distinct();

    /// <summary>The events with what they carry.</summary>
    public IEnumerable<(string Method, object? Argument)> Events =>
        Clips.Values.SelectMany(static clip => clip.Events).Select(static e => (e.Method, e.Argument));

    /// <summary>The values that the clips move. One that several clips move is there once.</summary>
    internal Channel[] Channels { get; }

    /// <summary>The objects that the clips move, each as its path from the animator's own.</summary>
    internal string[] Paths { get; }

    internal Dictionary<string, Clip> Clips { get; }

    /// <summary>The states. The first one plays at the beginning.</summary>
    internal AnimationState[] States { get; }

    /// <summary>The transitions, in the order in which they are tried.</summary>
    internal AnimationTransition[] Transitions { get; }

    internal AnimationState? State(string name) => Array.Find(States, state => state.Name == name);
}
