using System.Text.Json;
using System.Text.Json.Nodes;
using ContentBuilder.Building;
using Stagecraft;
using Stagecraft.Synth;

namespace ContentBuilder.Sounds;

/// <summary>
/// Puts every effect and tune, as text with all that it needs, into the package "sound". Each is rendered once, to measure it and to find its faults.
/// </summary>
public sealed class SoundStep : IStep
{
    /// <summary>How many decibels a sound may be louder or softer than its group wants, and the highest peak.</summary>
    private const double LoudnessRoom = 1.5, HighestPeak = -1;

    /// <summary>
    /// How far a wave's middle may lie from silence, as a part of the loudest value; and the largest jump from a loop's end to its beginning, as a multiple
    /// of the usual step between two samples.
    /// </summary>
    private const double MostOffset = 0.002, MostAtSeam = 8;

    private const string Folder = "content/sounds";

    private static readonly JsonDocumentOptions Reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public string Name => "sounds";

    public IEnumerable<string> Inputs => [Folder];

    public void Make(string root, Output output)
    {
        (string File, string Name, JsonObject Source)[] sounds = [.. Effects(root), .. Tunes(root)];

        // The tunes take longest, so they start first.
        Parallel.ForEach(sounds.Reverse(), sound =>
        {
            try
            {
                Wave wave = SoundClip.FromSource(sound.Name, sound.Source.ToJsonString()).Make();
                if (Fault(wave) is { } fault)
                {
                    output.Problem($"{sound.File}(1): '{sound.Name}' {fault}");
                }

                foreach (string remark in WrongNotes(sound.Source))
                {
                    output.Problem($"{sound.File}(1): {remark}");
                }

                sound.Source["Seconds"] = Math.Round(wave.Seconds, 3);
                output.Add("sound", $"sound/{sound.Name}", sound.Source.ToJsonString());
            }
            catch (Exception fault) when (fault is JsonException or InvalidDataException or KeyNotFoundException or InvalidOperationException)
            {
                output.Problem($"{sound.File}(1): '{sound.Name}' can't be rendered: {fault.Message}");
            }
        });
    }

    /// <summary>
    /// The single effects of all files. An effect that voices speak becomes one for each voice, as far as the sound list has it. The files are named from the
    /// repository's root on.
    /// </summary>
    private static IEnumerable<(string File, string Name, JsonObject Source)> Effects(string root)
    {
        string folder = Path.Combine(root, Folder);
        string list = Path.Combine(folder, "soundlist.csv");
        HashSet<string> listed = File.Exists(list) ? [.. File.ReadLines(list).Select(static line => line.Split(',')[1])] : [];
        foreach (string file in Directory.GetFiles(Path.Combine(folder, "effects"), "*.json").Order())
        {
            JsonObject group = Read(file);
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

                    yield return (Path.GetRelativePath(root, file), voice + name, new JsonObject { ["Effect"] = source });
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
            effect["layers"] = effects[like.GetValue<string>()]!["layers"]!.DeepClone();
            effect.Remove("like");
        }

        return effect;
    }

    /// <summary>All tunes with their files, each with the instruments that it needs and the melodies that tunes share.</summary>
    private static IEnumerable<(string File, string Name, JsonObject Source)> Tunes(string root)
    {
        string music = Path.Combine(root, Folder, "music");
        JsonObject instruments = Read(Path.Combine(music, "instruments.json"));
        JsonObject themes = Read(Path.Combine(music, "themes.json"));
        foreach (string file in Directory.GetFiles(music, "*.json").Order())
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name is "instruments" or "themes")
            {
                continue;
            }

            JsonObject score = Read(file);
            var band = new JsonObject();
            foreach ((_, JsonNode? part) in score["parts"]!.AsObject())
            {
                string player = part!["play"]!.GetValue<string>();
                band[player] = instruments[player]?.DeepClone();
            }

            yield return (Path.GetRelativePath(root, file), name, new JsonObject
            {
                ["Tune"] = new JsonObject { ["Score"] = score, ["Instruments"] = band, ["Themes"] = themes.DeepClone() },
            });
        }
    }

    /// <summary>What is wrong with a sound, or null: it is too loud or too soft, lies beside the middle, or clicks where it begins anew.</summary>
    private static string? Fault(Wave wave)
    {
        // Tunes, which are in stereo, and endless sounds are measured as a whole, and a short effect at its loudest moment.
        double loud = wave.Loops || wave.Channels.Length == 2 ? Meter.Loudness(wave) : Meter.ShortLoudness(wave);
        return Math.Abs(loud - wave.Target) > LoudnessRoom ? $"is {loud:0.0} dB loud instead of {wave.Target:0.0}"
            : Meter.Peak(wave) > HighestPeak ? $"has peaks above {HighestPeak} dB"
            : Meter.Offset(wave) > MostOffset ? "has an offset"
            : wave.Loops && Meter.Seam(wave) > MostAtSeam ? "clicks at its seam"
            : null;
    }

    /// <summary>What is wrong with a tune's notes. An effect has none.</summary>
    private static IEnumerable<string> WrongNotes(JsonObject source)
    {
        if (source["Tune"] is not { } tune)
        {
            return [];
        }

        Score score = tune["Score"].Deserialize<Score>(JsonSerializerOptions.Web)!;
        return new ScoreCheck(score, new Arranger(score, tune["Themes"].Deserialize<Dictionary<string, string>>()!).Read()).Remarks();
    }

    private static JsonObject Read(string file) => JsonNode.Parse(File.ReadAllText(file), documentOptions: Reading)!.AsObject();
}
