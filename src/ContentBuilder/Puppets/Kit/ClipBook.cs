using System.Text.Json;
using Stagecraft;

namespace ContentBuilder.Puppets.Kit;

/// <summary>All movements of clips.json.</summary>
public sealed class ClipBook
{
    private readonly Dictionary<string, Clip> clips = [];

    private readonly Dictionary<string, (int First, int Count)> sounds;

    public ClipBook(JsonElement file)
    {
        States = file.GetProperty("states");
        Moves = file.GetProperty("moves");
        sounds = file.GetProperty("sounds").EnumerateObject().ToDictionary(
            static sound => sound.Name,
            static sound => (sound.Value[0].GetInt32(), sound.Value[1].GetInt32()));
        static bool IsVariant(JsonProperty entry) => entry.Value.TryGetProperty("same", out _);
        JsonProperty[] entries = [.. file.GetProperty("clips").EnumerateObject()];
        foreach (JsonProperty entry in entries.Where(static entry => !IsVariant(entry)))
        {
            clips[entry.Name] = ReadWhole(entry);
        }

        // Variants come last, since each of them is made from a whole clip.
        foreach (JsonProperty entry in entries.Where(IsVariant))
        {
            clips[entry.Name] = ReadVariant(entry, clips[entry.Value.GetProperty("same").GetString()!]);
        }
    }

    public IReadOnlyCollection<Clip> All => clips.Values;

    /// <summary>States and moves of the animation graph, as the game reads them.</summary>
    public JsonElement States { get; }

    /// <inheritdoc cref="States"/>
    public JsonElement Moves { get; }

    /// <summary>What a blow sounds like, by stance or weapon: the first sound and how many there are.</summary>
    public (int First, int Count)? Sound(string stance, string weapon) =>
        sounds.TryGetValue(stance, out (int First, int Count) sound) || sounds.TryGetValue(weapon, out sound) ? sound : null;

    /// <summary>The clip of a build ("die.giant") or a stance ("attack1.bow") if there is one, else the common clip.</summary>
    public Clip Find(string name, string stance, string? build) =>
        clips.GetValueOrDefault($"{name}.{build}") ?? clips.GetValueOrDefault($"{name}.{stance}") ?? clips[name];

    private static Clip ReadWhole(JsonProperty entry) => new(
        entry.Name,
        entry.Value.GetProperty("length").GetSingle(),
        entry.Value.TryGetProperty("loop", out JsonElement loop) && loop.GetBoolean(),
        Tracks(entry.Value),
        Events(entry.Value));

    /// <summary>A clip that is the same as another one, but for some tracks or events. It always lasts as long, and repeats if the other one does.</summary>
    private static Clip ReadVariant(JsonProperty entry, Clip model)
    {
        var tracks = new Dictionary<string, Track>(model.Tracks);
        foreach ((string name, Track track) in Tracks(entry.Value))
        {
            tracks[name] = track;
        }

        ClipEvent[] events = Events(entry.Value);
        return model with { Name = entry.Name, Tracks = tracks, Events = events.Length > 0 ? events : model.Events };
    }

    private static Dictionary<string, Track> Tracks(JsonElement clip) => clip.TryGetProperty("tracks", out JsonElement tracks)
        ? tracks.EnumerateObject().ToDictionary(static t => t.Name, static t => new Track([.. t.Value.EnumerateArray().Select(Key)]))
        : [];

    private static TrackKey Key(JsonElement key) =>
        new(key[0].GetSingle(), key[1].GetSingle(), key.GetArrayLength() > 2 ? Enum.Parse<Ease>(key[2].GetString()!, ignoreCase: true) : Ease.Soft);

    private static ClipEvent[] Events(JsonElement clip) => clip.TryGetProperty("events", out JsonElement events)
        ? [.. events.EnumerateArray().Select(Event)]
        : [];

    private static ClipEvent Event(JsonElement entry) =>
        new(entry[0].GetSingle(), entry[1].GetString()!, entry.GetArrayLength() > 2 ? entry[2].GetInt32() : null);
}
