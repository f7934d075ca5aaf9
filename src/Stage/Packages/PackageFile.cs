using System.Collections.Concurrent;
using System.IO.Compression;
using System.Numerics;
using System.Text;
using System.Text.Json;

namespace Stagecraft;

/// <summary>
/// The content of a package file: a zip archive whose entries are named "kind/name". It is read into memory, so the file is never locked,
/// and shared by all stages of the process. What it hands out never changes.
/// </summary>
internal sealed class PackageFile
{
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        Converters = { new System.Text.Json.Serialization.JsonStringEnumConverter() },
    };

    private static readonly ConcurrentDictionary<string, (long Stamp, Lazy<PackageFile> File)> Open = new();

    private readonly Dictionary<string, ZipArchiveEntry> entries;
    private readonly ConcurrentDictionary<(Type, string), object?> assets = new();
    private readonly Lock gate = new();
    private readonly Lazy<(Dictionary<string, Sprite> Sprites, AtlasPage[] Pages)> atlas;

    private readonly string path;
    private readonly byte[] content;

    private PackageFile(string path)
    {
        this.path = path;
        Name = Path.GetFileName(path);
        content = File.ReadAllBytes(path);
        var archive = new ZipArchive(new MemoryStream(content), ZipArchiveMode.Read);
        entries = archive.Entries.ToDictionary(static entry => entry.FullName);
        atlas = new(ReadAtlas);
    }

    public string Name { get; }

    public IEnumerable<string> EntryNames => entries.Keys;

    public IReadOnlyList<AtlasPage> Pages => atlas.Value.Pages;

    /// <summary>Opens a file, or gives the one that is open already. Fails with IOException or InvalidDataException.</summary>
    public static PackageFile Load(string path)
    {
        path = Path.GetFullPath(path);
        long stamp = File.GetLastWriteTimeUtc(path).Ticks;
        (long Stamp, Lazy<PackageFile> File) known = Open.AddOrUpdate(
            path,
            static (p, s) => (s, new Lazy<PackageFile>(() => new PackageFile(p))),
            static (p, old, s) => old.Stamp == s ? old : (s, new Lazy<PackageFile>(() => new PackageFile(p))),
            stamp);
        return known.File.Value;
    }

    public string? Text(string entry) => Bytes(entry) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    public byte[]? Bytes(string entry)
    {
        if (!entries.TryGetValue(entry, out ZipArchiveEntry? found))
        {
            return null;
        }

        // The entries share one stream.
        lock (gate)
        {
            var bytes = new byte[found.Length];
            using Stream stream = found.Open();
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    public Sprite? Sprite(string name) => atlas.Value.Sprites.GetValueOrDefault(name);

    /// <summary>A clip, a graph, or a row of tables: whatever is data and can be shared.</summary>
    public T? Shared<T>(string name)
        where T : class => (T?)assets.GetOrAdd((typeof(T), name), static (key, file) => file.Read<T>(key.Item2), this);

    /// <summary>A long entry gets an archive of its own, so that nobody has to wait while it is read.</summary>
    private Stream OpenAlone(string entry) =>
        new ZipArchive(new MemoryStream(content), ZipArchiveMode.Read).GetEntry(entry)?.Open() ?? throw new InvalidDataException($"There is no {entry}.");

    private T? Read<T>(string name)
        where T : class
    {
        if (typeof(T) == typeof(string))
        {
            return (T?)(object?)Text($"text/{name}");
        }

        if (typeof(T) == typeof(SoundClip))
        {
            return Text($"sound/{name}") is { } source ? (T)(object)SoundClip.FromSource(name, source) : null;
        }

        if (typeof(T) == typeof(AnimationGraph))
        {
            return Text($"animation/{name}") is { } graph ? (T)(object)AnimationGraph.FromJson(name, graph) : null;
        }

        return Bytes($"table/{name}") is { } table ? JsonSerializer.Deserialize<T>(table, Json) : null;
    }

    private (Dictionary<string, Sprite> Sprites, AtlasPage[] Pages) ReadAtlas()
    {
        if (Bytes("atlas.json") is not { } json)
        {
            return ([], []);
        }

        AtlasData data = JsonSerializer.Deserialize<AtlasData>(json, Json)!;
        AtlasPage[] pages = data.PagesOf is { } holder ? [.. Load(Path.Combine(Path.GetDirectoryName(path)!, holder)).Pages] : [.. data.Pages.Select((size, i) =>
            new AtlasPage($"{Name}/{i}", size.Width, size.Height, () => OpenAlone($"page/{i}")))];
        return (data.Sprites.ToDictionary(static sprite => sprite.Name, sprite => new Sprite
        {
            Name = sprite.Name,
            Size = new Vector2(sprite.Size[0], sprite.Size[1]),
            Pivot = new Vector2(sprite.Pivot[0], sprite.Pivot[1]),
            Border = Sides(sprite.Border),
            Margin = Sides(sprite.Margin),
            Tiled = sprite.Tiled,
            Page = pages[sprite.Page],
            Region = (sprite.Region[0], sprite.Region[1], sprite.Region[2], sprite.Region[3]),
        }), pages);

        static Vector4 Sides(float[]? sides) => sides == null ? default : new Vector4(sides[0], sides[1], sides[2], sides[3]);
    }
}

/// <summary>"atlas.json" of a package. The pages lie beside it as "page/0" and so on: rows of red, green, blue, alpha from the top, alpha multiplied in.</summary>
/// <param name="Pages">Their sizes.</param>
/// <param name="Sprites">Those of this package alone.</param>
/// <param name="PagesOf">The package beside it that has the pages, when several share an atlas.</param>
internal sealed record AtlasData(List<AtlasPageData> Pages, List<AtlasSpriteData> Sprites, string? PagesOf = null);

internal sealed record AtlasPageData(int Width, int Height);

/// <param name="Name">Unique in the package.</param>
/// <param name="Page">Position of the page.</param>
/// <param name="Region">Left, top, width, height in pixels.</param>
/// <param name="Size">Width and height in units of a window 720 high.</param>
/// <param name="Pivot">As parts of the size, y up; may lie outside when transparent edges were cut off.</param>
/// <param name="Border">Left, bottom, right, top, in units of a window 720 high.</param>
/// <param name="Margin">Left, bottom, right, top, in the same units.</param>
/// <param name="Tiled">The middle repeats.</param>
internal sealed record AtlasSpriteData(
    string Name, int Page, int[] Region, float[] Size, float[] Pivot, float[]? Border = null, float[]? Margin = null, bool Tiled = false);
