using System.Text.Json;

namespace Stagecraft;

/// <summary>Clips, states and the ways between them, shared by all animators that play them. docs/content.md tells how one is written.</summary>
public sealed class AnimationGraph
{
    private AnimationGraph(string name, Channel[] channels, string[] paths, Dictionary<string, Clip> clips, AnimationState[] states, AnimationMove[] moves)
    {
        Name = name;
        Channels = channels;
        Paths = paths;
        Clips = clips;
        States = states;
        Moves = moves;
    }

    public string Name { get; }

    /// <summary>Names of all events that the clips raise; the content builder looks for their receivers.</summary>
    public IEnumerable<string> EventNames => Events.Select(static e => e.Method).Distinct();

    /// <summary>The events with what they carry.</summary>
    public IEnumerable<(string Method, object? Argument)> Events =>
        Clips.Values.SelectMany(static clip => clip.Events).Select(static e => (e.Method, e.Argument));

    internal Channel[] Channels { get; }

    /// <summary>The objects that the clips move, from the animator's own.</summary>
    internal string[] Paths { get; }

    internal Dictionary<string, Clip> Clips { get; }

    /// <summary>The states. The first one plays at the beginning.</summary>
    internal AnimationState[] States { get; }

    internal AnimationMove[] Moves { get; }

    internal AnimationState? State(string name) => Array.Find(States, state => state.Name == name);

    /// <summary>Reads a graph. A text that doesn't describe one fails with InvalidDataException or JsonException.</summary>
    public static AnimationGraph FromJson(string name, string json)
    {
        GraphData data = JsonSerializer.Deserialize<GraphData>(json, PackageFile.Json)!;
        var channels = new List<Channel>();
        var paths = new List<string>();
        var clips = data.Clips.ToDictionary(static pair => pair.Key, pair => ReadClip(pair.Key, pair.Value, channels, paths));
        Clip Find(string clip) => clips.GetValueOrDefault(clip) ?? throw new InvalidDataException($"{name} has no clip '{clip}'.");

        // Without states, the clips are states of their own.
        AnimationState[] states = data.States is { Count: > 0 }
            ? [.. data.States.Select(state => new AnimationState(state.Name, Find(state.Clip ?? state.Name), state.Speed))]
            : [.. clips.Values.Select(static clip => new AnimationState(clip.Name, clip, 1))];
        AnimationMove[] moves = [.. (data.Moves ?? []).Select(move => new AnimationMove(
            move.From is null or "*" ? null : move.From,
            Array.Find(states, state => state.Name == move.To) ?? throw new InvalidDataException($"{name} has no state '{move.To}'."),
            AnimationCondition.Parse(move.When ?? ""),
            move.AtEnd,
            move.Blend))];
        return new AnimationGraph(name, [.. channels], [.. paths], clips, states, moves);
    }

    /// <summary>Reads a clip, and adds to the graph's channels and paths what no clip before it has moved.</summary>
    private static Clip ReadClip(string name, ClipData data, List<Channel> channels, List<string> paths)
    {
        Track[] tracks = [.. (data.Tracks ?? []).Select(track => ReadTrack(track.Key, track.Value, channels, paths))];
        ClipEvent[] events = [.. (data.Events ?? [])
            .Select(static e => new ClipEvent(e[0].GetSingle(), e[1].GetString()!, e.Length > 2 ? ReadArgument(e[2]) : null))
            .OrderBy(static e => e.Time)];

        // Times are divided by the length, so a clip that only holds a pose lasts for a frame.
        return new Clip(name, Math.Max(data.Length, Clock.FrameTime), data.Loop, tracks, events);
    }

    /// <summary>Reads a track, which stands under "path:what" and has keys of time, value and ease.</summary>
    private static Track ReadTrack(string target, JsonElement[][] keys, List<Channel> channels, List<string> paths)
    {
        int colon = target.LastIndexOf(':');
        if (colon < 0 || keys.Length == 0)
        {
            throw new InvalidDataException($"The track '{target}' is not written as path:what with keys.");
        }

        string path = target[..colon];
        string what = target[(colon + 1)..];
        if (!paths.Contains(path))
        {
            paths.Add(path);
        }

        Property property = what.Contains('.') ? Property.Field : Enum.Parse<Property>(what, ignoreCase: true);
        var channel = new Channel(paths.IndexOf(path), property, property == Property.Field ? what : null);
        if (!channels.Contains(channel))
        {
            channels.Add(channel);
        }

        return new Track(
            channels.IndexOf(channel),
            [.. keys.Select(static key => key[0].GetSingle())],
            [.. keys.Select(static key => key[1].GetSingle())],
            [.. keys.Select(static key => key.Length > 2 ? Enum.Parse<Ease>(key[2].GetString()!, ignoreCase: true) : Ease.Soft)]);
    }

    private static object? ReadArgument(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.TryGetInt32(out int whole) ? whole : value.GetSingle(),
        JsonValueKind.Object => value.Deserialize<EventValues>(PackageFile.Json),
        _ => null,
    };
}

/// <summary>What a track moves. The five that place an object come first, since <see cref="AnimationPose"/> uses their numbers as indices.</summary>
internal enum Property
{
    X,
    Y,
    Turn,
    ScaleX,
    ScaleY,

    /// <summary>The turn about the upright axis, of which 180 degrees mirror the object.</summary>
    Flip,
    Red,
    Green,
    Blue,
    Alpha,

    /// <summary>Whether the object is active. It is while the value is above a half.</summary>
    Active,
    Order,

    /// <summary>"Component.field" of the object.</summary>
    Field,
}

/// <summary>One value that clips move.</summary>
/// <param name="Path">The object, as its place in <see cref="AnimationGraph.Paths"/>.</param>
/// <param name="Property">What changes there.</param>
/// <param name="Field">"Component.field" where that is a field, else null.</param>
internal readonly record struct Channel(int Path, Property Property, string? Field);

internal sealed record AnimationState(string Name, Clip Clip, float Speed);

/// <summary>A way from one state to another.</summary>
/// <param name="From">Null for any state but the target itself.</param>
/// <param name="To">The next state.</param>
/// <param name="When">The conditions, which must all hold.</param>
/// <param name="AtEnd">Whether it waits until the clip has played to its end.</param>
/// <param name="Blend">Seconds over which the old pose fades.</param>
internal sealed record AnimationMove(string? From, AnimationState To, AnimationCondition[] When, bool AtEnd, float Blend);

/// <summary>What a parameter must be: "walk" is anything but 0, "!walk" is 0, and "attackNum=2" is 2.</summary>
/// <param name="Parameter">Its name.</param>
/// <param name="Value">The number to compare with.</param>
/// <param name="Equal">True if it must have that value, false if it must have another.</param>
internal readonly record struct AnimationCondition(string Parameter, int Value, bool Equal)
{
    /// <summary>Reads conditions that are joined by "&amp;". An empty text has none.</summary>
    public static AnimationCondition[] Parse(string text) => [.. text
        .Split('&', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        .Select(static part => part.Split('=', StringSplitOptions.TrimEntries) is [var name, var value]
            ? new AnimationCondition(name, int.Parse(value, System.Globalization.CultureInfo.InvariantCulture), Equal: true)
            : part.StartsWith('!') ? new AnimationCondition(part[1..], 0, Equal: true) : new AnimationCondition(part, 0, Equal: false))];
}

/// <summary>A graph as its file has it. docs/content.md tells what the lists of tracks and events hold.</summary>
internal sealed record GraphData(Dictionary<string, ClipData> Clips, List<StateData>? States = null, List<MoveData>? Moves = null);

internal sealed record ClipData(float Length, bool Loop = false, Dictionary<string, JsonElement[][]>? Tracks = null, JsonElement[][]? Events = null);

internal sealed record StateData(string Name, string? Clip = null, float Speed = 1);

internal sealed record MoveData(string To, string? From = null, string? When = null, bool AtEnd = false, float Blend = 0.08f);
