using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using ContentBuilder.Sounds.Synth;

namespace ContentBuilder.Sounds;

/// <summary>An effect or a tune, as text with all that it needs.</summary>
/// <param name="WrittenIn">The file in which it was written, from the repository's root on.</param>
/// <param name="Name">Its name in the package "sound".</param>
/// <param name="IsTune">Whether <paramref name="Text"/> describes a <see cref="TuneSource"/>, and not an <see cref="EffectGroup"/> with a single sound.</param>
/// <param name="Text">The description, as JSON.</param>
internal sealed record SoundSource(string WrittenIn, string Name, bool IsTune, string Text)
{
    public const string Folder = "content/sounds";

    private static readonly JsonSerializerOptions Describing = new()
    {
        PropertyNameCaseInsensitive = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private static readonly JsonDocumentOptions Reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The notes of a tune and who plays them, or null for an effect.</summary>
    public TuneSource? Tune => IsTune ? JsonSerializer.Deserialize<TuneSource>(Text, Describing) : null;

    /// <summary>Works out the sound. A tune takes about a second.</summary>
    public Wave Render()
    {
        if (Tune is not { } tune)
        {
            return JsonSerializer.Deserialize<EffectGroup>(Text, Describing)!.Sounds().Single().Render();
        }

        string? missing = tune.Instruments.FirstOrDefault(static player => player.Value == null).Key;
        return missing == null
            ? new Band(tune.Instruments, tune.Themes).Play(Name, tune.Score)
            : throw new InvalidDataException($"there is no instrument '{missing}'");
    }

    /// <summary>All tunes, each with the instruments that it needs and the melodies that tunes share.</summary>
    public static IEnumerable<SoundSource> ReadTunes(string root)
    {
        string music = Path.Combine(root, Folder, "music");
        JsonObject instruments = Read(root, Path.Combine(music, "instruments.json"));
        JsonObject themes = Read(root, Path.Combine(music, "themes.json"));
        foreach (string file in Directory.GetFiles(music, "*.json").Order())
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name is "instruments" or "themes")
            {
                continue;
            }

            JsonObject score = Read(root, file);
            var band = new JsonObject();
            foreach ((_, JsonNode? part) in score["parts"]!.AsObject())
            {
                string player = part!["play"]!.GetValue<string>();
                band[player] = instruments[player]?.DeepClone();
            }

            string text = score.ToJsonString();
            IEnumerable<KeyValuePair<string, JsonNode?>> used = themes.Where(theme => text.Contains($"\"@{theme.Key}\"", StringComparison.Ordinal));
            var source = new JsonObject
            {
                ["Score"] = score,
                ["Instruments"] = band,
                ["Themes"] = new JsonObject(used.Select(static theme => KeyValuePair.Create(theme.Key, theme.Value?.DeepClone()))),
            };
            yield return new SoundSource(Path.GetRelativePath(root, file), name, IsTune: true, source.ToJsonString());
        }
    }

    /// <summary>The single effects of all files. An effect that voices speak becomes one for each voice, as far as the sound list has it.</summary>
    public static IEnumerable<SoundSource> ReadEffects(string root)
    {
        string folder = Path.Combine(root, Folder);
        string list = Path.Combine(folder, "soundlist.csv");
        HashSet<string> listed = File.Exists(list) ? [.. File.ReadLines(list).Select(static line => line.Split(',')[1])] : [];
        foreach (string file in Directory.GetFiles(Path.Combine(folder, "effects"), "*.json").Order())
        {
            JsonObject group = Read(root, file);
            JsonObject effects = group["effects"]!.AsObject();
            JsonObject? speakers = group["voices"]?.AsObject();
            foreach (string name in effects.Select(static effect => effect.Key))
            {
                JsonObject alone = Complete(effects, name);

                // What no voice speaks comes once, under its plain name.
                IEnumerable<string> voices = speakers == null
                    ? [""]
                    : speakers.Select(static speaker => speaker.Key).Where(voice => listed.Contains(voice + name));
                foreach (string voice in voices)
                {
                    var source = new JsonObject
                    {
                        ["loudness"] = group["loudness"]!.DeepClone(),
                        ["effects"] = new JsonObject { [name] = alone.DeepClone() },
                    };
                    if (speakers != null)
                    {
                        source["voices"] = new JsonObject { [voice] = speakers[voice]!.DeepClone() };
                    }

                    yield return new SoundSource(Path.GetRelativePath(root, file), voice + name, IsTune: false, source.ToJsonString());
                }
            }
        }
    }

    /// <summary>A copy of an effect that needs no other one. If the effect is "like" another one of its file, it gets the layers of that.</summary>
    private static JsonObject Complete(JsonObject effects, string name)
    {
        JsonObject effect = effects[name]!.DeepClone().AsObject();
        if (effect["like"] is { } like)
        {
            // If the other effect doesn't exist, this one has no layers, and is told as a fault when it is rendered.
            effect["layers"] = effects[like.GetValue<string>()]?["layers"]?.DeepClone() ?? new JsonArray();
            effect.Remove("like");
        }

        return effect;
    }

    /// <summary>Reads a file. If it is no JSON, the exception's message is a problem of the build, with file and line.</summary>
    private static JsonObject Read(string root, string file)
    {
        try
        {
            return JsonNode.Parse(File.ReadAllText(file), documentOptions: Reading)!.AsObject();
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{Path.GetRelativePath(root, file)}({fault.LineNumber + 1}): {fault.Message}", fault);
        }
    }
}

/// <summary>A tune with the instruments that play it, and the melodies that it shares with other tunes.</summary>
internal sealed record TuneSource(Score Score, Dictionary<string, Layer[]> Instruments, Dictionary<string, string> Themes);
