using System.Text.Json;

namespace Stagecraft;

// How a graph is read from its file. docs/content.md tells how one is written.
public sealed partial class AnimationGraph
{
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
        if (data.Events?.FirstOrDefault(static e => e.Length < 2) != null)
        {
            throw new InvalidDataException($"An event of the clip '{name}' is not written as time and call.");
        }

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
        if (colon < 0 || keys.Length == 0 || Array.Exists(keys, static key => key.Length < 2))
        {
            throw new InvalidDataException($"The track '{target}' is not written as path:what with keys of time and value.");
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

/// <summary>A graph as its file has it. docs/content.md tells what the lists of tracks and events hold.</summary>
internal sealed record GraphData(Dictionary<string, ClipData> Clips, List<StateData>? States = null, List<MoveData>? Moves = null);

internal sealed record ClipData(float Length, bool Loop = false, Dictionary<string, JsonElement[][]>? Tracks = null, JsonElement[][]? Events = null);

internal sealed record StateData(string Name, string? Clip = null, float Speed = 1);

internal sealed record MoveData(string To, string? From = null, string? When = null, bool AtEnd = false, float Blend = 0.08f);
