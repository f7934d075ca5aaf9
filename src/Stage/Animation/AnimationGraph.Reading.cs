using System.Text.Json;

namespace Stagecraft;

// How a graph is read from its file. docs/content.md tells how one is written.
public sealed partial class AnimationGraph
{
    /// <summary>Reads a graph. A text that doesn't describe one fails with InvalidDataException or JsonException.</summary>
    public static AnimationGraph FromJson(string name, string json)
    {
        GraphData data = JsonSerializer.Deserialize<GraphData>(json, PackageFile.Json) ?? throw new InvalidDataException($"{name} is empty.");
        try
        {
            return Read(name, data);
        }
        catch (Exception fault) when (fault is ArgumentException or FormatException or InvalidOperationException)
        {
            // An unknown word, or a text where a number belongs.
            throw new InvalidDataException(fault.Message, fault);
        }
    }

    private static AnimationGraph Read(string name, GraphData data)
    {
        // What the clips move. Each track that is read adds its own, unless another clip has moved the same.
        var channels = new List<Channel>();
        var paths = new List<string>();
        var clips = data.Clips.ToDictionary(static pair => pair.Key, pair => ReadClip(pair.Key, pair.Value, channels, paths));
        Clip Find(string clip) => clips.GetValueOrDefault(clip) ?? throw new InvalidDataException($"{name} has no clip '{clip}'.");

        // Without states, the clips are states of their own.
        AnimationState[] states = data.States is { Count: > 0 }
            ? [.. data.States.Select(state => new AnimationState(state.Name, Find(state.Clip ?? state.Name), state.Speed))]
            : [.. clips.Values.Select(static clip => new AnimationState(clip.Name, clip, Speed: 1))];
        AnimationTransition[] transitions = [.. (data.Moves ?? []).Select(ReadTransition)];
        return new AnimationGraph(name, [.. channels], [.. paths], clips, states, transitions);

        AnimationTransition ReadTransition(MoveData move)
        {
            string? from = move.From == null ? null : FindState(move.From).Name;
            return new AnimationTransition(from, FindState(move.To), AnimationCondition.Parse(move.When ?? ""), move.AtEnd, move.Blend);
        }

        AnimationState FindState(string state) =>
            Array.Find(states, known => known.Name == state) ?? throw new InvalidDataException($"{name} has no state '{state}'.");
    }

    private static Clip ReadClip(string name, ClipData data, List<Channel> channels, List<string> paths)
    {
        ClipEvent[] events = [.. (data.Events ?? []).Select(parts => ReadEvent(name, parts)).OrderBy(static e => e.Time)];
        Track[] tracks = [.. (data.Tracks ?? []).Select(track => ReadTrack(track.Key, track.Value, channels, paths))];

        // Times are divided by the length, so a clip that only holds a pose lasts for a frame.
        return new Clip(name, Math.Max(data.Length, Clock.FrameTime), data.Loop, tracks, events);
    }

    private static ClipEvent ReadEvent(string clip, JsonElement[] parts) => parts switch
    {
        [var time, var method] => new ClipEvent(time.GetSingle(), method.GetString()!, Argument: null),
        [var time, var method, var argument, ..] => new ClipEvent(time.GetSingle(), method.GetString()!, ReadArgument(argument)),
        _ => throw new InvalidDataException($"An event of the clip '{clip}' is not written as time and call."),
    };

    /// <summary>Reads a track, which stands under "path:what" and has keys of time, value and ease. The ease may be missing.</summary>
    private static Track ReadTrack(string target, JsonElement[][] keys, List<Channel> channels, List<string> paths)
    {
        int colon = target.LastIndexOf(':');
        if (colon < 0 || keys.Length == 0 || Array.Exists(keys, static key => key.Length < 2))
        {
            throw new InvalidDataException($"The track '{target}' is not written as path:what with keys of time and value.");
        }

        int path = IndexIn(paths, target[..colon]);
        string what = target[(colon + 1)..];
        Channel channel = what.Contains('.')
            ? new Channel(path, Property.Field, Field: what)
            : new Channel(path, Enum.Parse<Property>(what, ignoreCase: true), Field: null);
        return new Track(
            IndexIn(channels, channel),
            [.. keys.Select(static key => key[0].GetSingle())],
            [.. keys.Select(static key => key[1].GetSingle())],
            [.. keys.Select(static key => key.Length > 2 ? Enum.Parse<Ease>(key[2].GetString()!, ignoreCase: true) : Ease.Soft)]);
    }

    /// <summary>The index of an item in a list, to which it is added if it isn't there yet.</summary>
    private static int IndexIn<T>(List<T> list, T item)
    {
        int index = list.IndexOf(item);
        if (index < 0)
        {
            index = list.Count;
            list.Add(item);
        }

        return index;
    }

    private static object? ReadArgument(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.TryGetInt32(out int whole) ? whole : value.GetSingle(),
        JsonValueKind.Object => value.Deserialize<EventValues>(PackageFile.Json),
        _ => null,
    };
}

/// <summary>A graph as its file has it. docs/content.md tells what the lists of tracks and events hold.</summary>
internal sealed record GraphData(Dictionary<string, ClipData> Clips, List<StateData>? States = null, List<MoveData>? Moves = null);

internal sealed record ClipData(float Length, bool Loop = false, Dictionary<string, JsonElement[][]>? Tracks = null, JsonElement[][]? Events = null);

internal sealed record StateData(string Name, string? Clip = null, float Speed = 1);

/// <summary>A transition, which files call a move. Without <c>From</c> it leads from any other state.</summary>
internal sealed record MoveData(string To, string? From = null, string? When = null, bool AtEnd = false, float Blend = 0.08f);
