using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>Reads looks.json.</summary>
public sealed class LookBook
{
    private readonly Rig rig;

    /// <summary>The colours that have a name.</summary>
    private readonly Dictionary<string, string> swatches;

    /// <summary>The colours of the classes, unless a look has its own.</summary>
    private readonly Dictionary<string, string> defaults;

    /// <summary>The colour behind the portraits of each group.</summary>
    private readonly Dictionary<string, string> grounds;

    public LookBook(JsonElement file, Rig rig)
    {
        this.rig = rig;
        swatches = Texts(file.GetProperty("swatches"));
        defaults = Texts(file.GetProperty("defaults"));
        grounds = Texts(file.GetProperty("grounds"));
        All = [.. file.GetProperty("puppets").EnumerateObject()
            .SelectMany(group => group.Value.EnumerateArray().Select(entry => Read(entry, group.Name)))];
    }

    public IReadOnlyList<Look> All { get; }

    private Look Read(JsonElement entry, string group)
    {
        Dictionary<string, string> own = Texts(entry.GetProperty("colours"));
        Dictionary<string, string> enemy = entry.TryGetProperty("enemy", out JsonElement other) ? Texts(other) : [];
        Dictionary<string, List<string>> pieces = ByKind(entry.GetProperty("pieces").GetString()!);
        return new Look(
            entry.GetProperty("id").GetInt32(),
            entry.GetProperty("name").GetString()!,
            entry.GetProperty("gender").GetString()!,
            group,
            entry.GetProperty("weapon").GetString()!,
            rig.StanceFor(pieces),
            entry.TryGetProperty("build", out JsonElement build) ? build.GetString() : null,
            Number(entry, "scale"),
            Number(entry, "zoom"),
            pieces,
            Colours(group, own),
            Colours(group, own, enemy));
    }

    /// <summary>Sorts pieces by the first word of their names: "hat-straw" is a hat. A second weapon goes into the other hand.</summary>
    private static Dictionary<string, List<string>> ByKind(string names)
    {
        var pieces = new Dictionary<string, List<string>>();
        foreach (string name in names.Split(' '))
        {
            string kind = name[..name.IndexOf('-')];
            if (kind == "weapon" && pieces.ContainsKey(kind))
            {
                kind = "off";
            }

            if (!pieces.TryGetValue(kind, out List<string>? list))
            {
                pieces[kind] = list = [];
            }

            list.Add(name);
        }

        return pieces;
    }

    /// <summary>The colours of all classes. Later layers replace earlier ones, and some colours follow from others unless a look names its own.</summary>
    private Dictionary<string, SKColor> Colours(string group, params ReadOnlySpan<Dictionary<string, string>> layers)
    {
        var names = new Dictionary<string, string>(defaults) { ["ground"] = grounds[group] };
        foreach (Dictionary<string, string> layer in layers)
        {
            foreach ((string name, string colour) in layer)
            {
                names[name] = colour;
            }
        }

        var colours = names.ToDictionary(
            static c => c.Key,
            c => SKColor.TryParse(swatches.GetValueOrDefault(c.Value, c.Value), out SKColor colour)
                ? colour
                : throw new InvalidDataException($"looks.json: there is no colour '{c.Value}'"));
        colours.TryAdd("hair-light", Tone.Mix(colours["hair"], SKColor.Parse("#FFE9C8"), 0.22));
        colours.TryAdd("trim-dark", PaperColours.Shade(colours["trim"]));
        colours.TryAdd("stubble", Tone.Mix(colours["skin"], colours["hair"], 0.28));
        return colours;
    }

    /// <summary>A factor, which is 1 unless the entry has it.</summary>
    private static float Number(JsonElement entry, string name) => entry.TryGetProperty(name, out JsonElement value) ? value.GetSingle() : 1;

    private static Dictionary<string, string> Texts(JsonElement entry) =>
        entry.EnumerateObject().ToDictionary(static p => p.Name, static p => p.Value.GetString()!);
}
