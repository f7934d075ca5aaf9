using System.Text;
using System.Text.Json;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>All assets of all packages by kind and name, so that templates can be checked without opening a package.</summary>
internal sealed class AssetIndex
{
    private readonly HashSet<string> names = [];
    private readonly Dictionary<string, Lazy<(object? Asset, string? Fault)>> read = [];

    /// <summary>Changes when an asset comes or goes, or a sound or an animation changes.</summary>
    public string Mark => Fingerprints.Of(names.Order(StringComparer.Ordinal));

    /// <summary>Sounds and animations that can't be read.</summary>
    public IEnumerable<string> Problems => read
        .Where(static asset => asset.Value.Value.Fault != null)
        .Select(static asset => $"{asset.Key}: {asset.Value.Value.Fault}");

    public void Add(string kind, string package, string name) => names.Add($"{kind} {package}/{name}");

    /// <summary>Adds an entry of a package. Sounds and animations are read as the game would.</summary>
    public void Add(string kind, KeptEntry entry, string name, Func<byte[]> source)
    {
        Func<string, string, object>? reader = kind switch
        {
            "animation" => AnimationGraph.FromJson,
            "sound" => SoundClip.FromSource,
            _ => null,
        };
        if (reader == null)
        {
            Add(kind, entry.Package, name);
            return;
        }

        names.Add($"{kind} {entry.Package}/{name} {entry.Mark}");
        read[$"{kind} {entry.Package}/{name}"] = new(() => Read(reader, name, Encoding.UTF8.GetString(source())));
    }

    /// <summary>The asset or something of its type that stands for it; null when there is none.</summary>
    public object? Find(Type type, string package, string name)
    {
        string path = $"{package}/{name}";
        return type == typeof(Node) && names.Contains("template " + path) ? new Node(name)
            : type == typeof(Sprite) && names.Contains("sprite " + path) ? new Sprite { Name = name, Size = new(1) }
            : type == typeof(SoundClip) ? read.GetValueOrDefault("sound " + path)?.Value.Asset
            : type == typeof(AnimationGraph) ? read.GetValueOrDefault("animation " + path)?.Value.Asset
            : null;
    }

    private static (object? Asset, string? Fault) Read(Func<string, string, object> reader, string name, string source)
    {
        try
        {
            return (reader(name, source), null);
        }
        catch (Exception fault) when (fault is JsonException or InvalidDataException or ArgumentException or FormatException or InvalidOperationException)
        {
            return (null, fault.Message);
        }
    }
}
