using System.Text;
using System.Text.Json;
using System.Xml.Linq;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>All assets of all packages by kind and name, so that templates can be checked without opening a package.</summary>
internal sealed class AssetIndex
{
    private readonly HashSet<string> names = [];

    /// <summary>The animations, each with a mark that changes with its data.</summary>
    private readonly List<string> marks = [];

    /// <summary>The same animations, which are read when a template first asks for them, or the reason why one can't be read.</summary>
    private readonly Dictionary<string, Lazy<(AnimationGraph? Graph, string? Fault)>> animations = [];

    /// <summary>
    /// Everything, written as "sprite menuui/1"; the numbers of sounds as "sound number 7"; the game's texts as "key Languages/value_win"; and what
    /// <see cref="Values"/> and <see cref="Coloured"/> tell of them.
    /// </summary>
    public IReadOnlySet<string> Names => names;

    /// <summary>Changes when an asset or a text comes or goes, or an animation changes.</summary>
    public string Mark => Fingerprints.Of(names.Concat(marks).Order(StringComparer.Ordinal));

    /// <summary>Animations that can't be read.</summary>
    public IEnumerable<string> Problems => animations
        .Where(static animation => animation.Value.Value.Fault != null)
        .Select(static animation => $"animation {animation.Key}: {animation.Value.Value.Fault}");

    public void Add(string kind, string package, string name) => names.Add($"{kind} {package}/{name}");

    /// <summary>How <see cref="Names"/> writes a number of the sound list.</summary>
    public static string SoundNumber(int number) => $"sound number {number}";

    /// <summary>How <see cref="Names"/> writes a text of the game.</summary>
    public static string TextKey(string table, string? key) => $"key {table}/{key}";

    /// <summary>How <see cref="Names"/> writes that a message has places for as many values.</summary>
    public static string Values(int count, string? key) => $"{count} values in {key}";

    /// <summary>How <see cref="Names"/> writes that a message colours a part of its words.</summary>
    public static string Coloured(string? key) => $"colour in {key}";

    /// <summary>Adds the numbers by which the game plays sounds.</summary>
    public void AddSounds(IEnumerable<int> numbers) => names.UnionWith(numbers.Select(SoundNumber));

    /// <summary>Adds an entry of a package. An animation is read as the game would.</summary>
    public void Add(string kind, KeptEntry entry, string name, Func<byte[]> source)
    {
        Add(kind, entry.Package, name);
        if (kind == "animation")
        {
            marks.Add($"{entry.Package}/{name} {entry.Mark}");
            animations[$"{entry.Package}/{name}"] = new(() => Read(name, Encoding.UTF8.GetString(source())));
        }
        else if (kind == "text" && entry.Package == "english")
        {
            // Both languages have the same keys; the step that joins them sees to that.
            foreach (XElement text in XDocument.Load(new MemoryStream(source())).Descendants("text"))
            {
                string? key = text.Attribute("name")?.Value;
                names.Add(TextKey(name, key));
                if (text.Value.Contains('#'))
                {
                    names.Add(Values(text.Value.Contains("#2") ? 2 : 1, key));
                }

                if (text.Value.Contains("@["))
                {
                    names.Add(Coloured(key));
                }
            }
        }
    }

    /// <summary>The asset or something of its type that stands for it; null when there is none.</summary>
    public object? Find(Type type, string package, string name)
    {
        string path = $"{package}/{name}";
        return type == typeof(Node) && names.Contains("template " + path) ? new Node(name)
            : type == typeof(Sprite) && names.Contains("sprite " + path) ? new Sprite { Name = name, Size = new(1) }
            : type == typeof(SoundClip) && names.Contains("sound " + path) ? new SoundClip(name, default, static () => [])
            : type == typeof(AnimationGraph) ? animations.GetValueOrDefault(path)?.Value.Graph
            : null;
    }

    private static (AnimationGraph? Graph, string? Fault) Read(string name, string source)
    {
        try
        {
            return (AnimationGraph.FromJson(name, source), null);
        }
        catch (Exception fault) when (fault is JsonException or InvalidDataException or ArgumentException or FormatException or InvalidOperationException)
        {
            return (null, fault.Message);
        }
    }
}
