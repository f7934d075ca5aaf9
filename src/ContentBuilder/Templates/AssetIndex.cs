using System.Text;
using System.Text.Json;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>All assets of all packages by kind and name, so that templates can be checked without opening a package.</summary>
internal sealed class AssetIndex
{
    private readonly HashSet<string> names = [];
    private readonly Dictionary<string, Lazy<(AnimationGraph? Graph, string? Fault)>> graphs = [];

    /// <summary>Changes when an asset comes or goes, or a graph changes.</summary>
    public string Mark => Fingerprints.Of(names.Order(StringComparer.Ordinal));

    /// <summary>Animation graphs that can't be read.</summary>
    public IEnumerable<string> Problems => graphs
        .Where(static graph => graph.Value.Value.Fault != null)
        .Select(static graph => $"animation {graph.Key}: {graph.Value.Value.Fault}");

    public void Add(string kind, string package, string name) => names.Add($"{kind} {package}/{name}");

    public void AddGraph(string package, string name, string mark, Func<byte[]> source)
    {
        Add("animation " + mark, package, name);
        graphs[$"{package}/{name}"] = new(() => ReadGraph(name, Encoding.UTF8.GetString(source())));
    }

    /// <summary>Something of the right type that stands for the asset, or null when there is none.</summary>
    public object? Find(Type type, string package, string name)
    {
        string path = $"{package}/{name}";
        return type == typeof(Node) && names.Contains("template " + path) ? new Node(name)
            : type == typeof(Sprite) && names.Contains("sprite " + path) ? new Sprite { Name = name, Size = new(1) }
            : type == typeof(SoundClip) && names.Contains("sound " + path) ? new SoundClip { Name = name }
            : type == typeof(AnimationGraph) ? graphs.GetValueOrDefault(path)?.Value.Graph
            : null;
    }

    private static (AnimationGraph? Graph, string? Fault) ReadGraph(string name, string source)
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
