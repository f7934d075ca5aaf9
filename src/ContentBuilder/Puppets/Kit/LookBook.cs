using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>
/// Reads looks.json: who wears which pieces in which colours. The drawings of the pieces name their colours by classes, such as "skin", "hair" or "trim", and a
/// look says which colour each class has.
/// </summary>
public sealed class LookBook
{
    private readonly Rig rig;

    /// <summary>The colours that have a name, such as "copper" for "#B5532B".</summary>
    private readonly Dictionary<string, string> swatches;

    /// <summary>The colour of each class, for looks that don't name another.</summary>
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
        Dictionary<string, string> colours = Texts(entry.GetProperty("colours"));
        Dictionary<string, string> changedForEnemy = entry.TryGetProperty("enemy", out JsonElement enemy) ? Texts(enemy) : [];
        Dictionary<string, List<string>> pieces = ByKind(entry.GetProperty("pieces").GetString()!);
        return new Look(
            Id: entry.GetProperty("id").GetInt32(),
            Name: entry.GetProperty("name").GetString()!,
            Gender: entry.GetProperty("gender").GetString()!,
            Group: group,
            Weapon: entry.GetProperty("weapon").GetString()!,
            Stance: rig.StanceFor(pieces),
            Build: entry.TryGetProperty("build", out JsonElement build) ? build.GetString() : null,
            Scale: Factor(entry, "scale"),
            PortraitZoom: Factor(entry, "zoom"),
            Pieces: pieces,
            Colours: Colours(group, colours),
            EnemyColours: Colours(group, colours, changedForEnemy));
    }

    /// <summary>Sorts pieces by the first word of their names: "hat-straw" is a hat. A second weapon goes into the other hand.</summary>
    private static Dictionary<string, List<string>> ByKind(string names)
    {
        var pieces = new Dictionary<string, List<string>>();
        foreach (string name in names.Split(' '))
        {
            string kind = name.Split('-')[0];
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

    /// <summary>The colours of all classes. A layer's colours replace those of the layers before it, and of the defaults.</summary>
    private Dictionary<string, SKColor> Colours(string group, params ReadOnlySpan<Dictionary<string, string>> layers)
    {
        var names = new Dictionary<string, string>(defaults) { ["ground"] = grounds[group] };
        foreach (Dictionary<string, string> layer in layers)
        {
            foreach ((string className, string colour) in layer)
            {
                names[className] = colour;
            }
        }

        Dictionary<string, SKColor> colours = names.ToDictionary(static pair => pair.Key, pair => Parse(pair.Value));

        // These follow from the others, unless the look names them too.
        colours.TryAdd("hair-light", Tone.Mix(colours["hair"], SKColor.Parse("#FFE9C8"), 0.22));
        colours.TryAdd("trim-dark", PaperColours.Shade(colours["trim"]));
        colours.TryAdd("stubble", Tone.Mix(colours["skin"], colours["hair"], 0.28));
        return colours;
    }

    /// <summary>A colour by its name, or written as "#B5532B".</summary>
    private SKColor Parse(string colour) => SKColor.TryParse(swatches.GetValueOrDefault(colour, colour), out SKColor parsed)
        ? parsed
        : throw new InvalidDataException($"looks.json: there is no colour '{colour}'");

    /// <summary>A factor, which is 1 unless the entry has it.</summary>
    private static float Factor(JsonElement entry, string name) => entry.TryGetProperty(name, out JsonElement value) ? value.GetSingle() : 1;

    private static Dictionary<string, string> Texts(JsonElement entry) =>
        entry.EnumerateObject().ToDictionary(static property => property.Name, static property => property.Value.GetString()!);
}
