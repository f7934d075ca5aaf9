using System.Collections.Concurrent;
using System.IO.Compression;
using System.Numerics;
using System.Text;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;

namespace Stagecraft;

/// <summary>
/// The content of a package file: a zip archive whose entries are named "kind/name". All stages of the process share it, and what it hands out never changes:
/// the file stays open, but others may replace or delete it, and the old one can be read all the same.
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

    /// <summary>The files that were opened, by their paths, each with the date that it had then.</summary>
    private static readonly ConcurrentDictionary<string, (long Stamp, Lazy<PackageFile> File)> OpenFiles = new();

    private readonly Dictionary<string, ZipArchiveEntry> entries;
    private readonly ConcurrentDictionary<(Type Type, string Name), object?> assets = new();
    private readonly Lock gate = new();
    private readonly Lazy<Dictionary<string, Sprite>> sprites;
    private readonly SafeFileHandle file;

    private PackageFile(string path)
    {
        Name = Path.GetFileName(path);
        file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        try
        {
            entries = OpenArchive().Entries.ToDictionary(static entry => entry.FullName);
        }
        catch
        {
            file.Dispose();
            throw;
        }

        sprites = new(ReadSprites);
    }

    public string Name { get; }

    public IEnumerable<string> EntryNames => entries.Keys;

    public IEnumerable<Sprite> Sprites => sprites.Value.Values;

    /// <summary>Opens a file, or gives the one that is open already. Fails with IOException or InvalidDataException.</summary>
    public static PackageFile Load(string path)
    {
        path = Path.GetFullPath(path);
        long stamp = File.GetLastWriteTimeUtc(path).Ticks;
        (long Stamp, Lazy<PackageFile> File) known = OpenFiles.AddOrUpdate(
            path,
            static (path, stamp) => (stamp, ReadLater(path)),
            static (path, open, stamp) => open.Stamp == stamp ? open : (stamp, ReadLater(path)),
            stamp);
        try
        {
            return known.File.Value;
        }
        catch
        {
            // The next try reads the file again, which may be whole by then and have the same date.
            OpenFiles.TryRemove(path, out _);
            throw;
        }

        static Lazy<PackageFile> ReadLater(string path) => new(() => new PackageFile(path));
    }

    /// <summary>Has the packages of a folder read anew when they are next opened. A file that was replaced quickly may have the date of the old one.</summary>
    public static void Forget(string folder)
    {
        string place = Path.GetFullPath(folder);
        foreach (string path in OpenFiles.Keys.Where(path => Path.GetDirectoryName(path) == place))
        {
            OpenFiles.TryRemove(path, out _);
        }
    }

    public string? Text(string entry) => Bytes(entry) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    public byte[]? Bytes(string entry)
    {
        if (!entries.TryGetValue(entry, out ZipArchiveEntry? found))
        {
            return null;
        }

        var bytes = new byte[found.Length];
        Read(entry, bytes);
        return bytes;
    }

    /// <summary>Fills a buffer with the beginning of an entry. Fails with IOException or InvalidDataException.</summary>
    public void Read(string entry, Span<byte> bytes)
    {
        // The entries share one stream.
        lock (gate)
        {
            using Stream stream = entries.GetValueOrDefault(entry)?.Open() ?? throw new InvalidDataException($"There is no {entry}.");
            stream.ReadExactly(bytes);
        }
    }

    public Sprite? Sprite(string name) => sprites.Value.GetValueOrDefault(name);

    /// <summary>A text, a sound, an animation graph or a table: whatever is data and can be shared.</summary>
    public T? Shared<T>(string name)
        where T : class => (T?)assets.GetOrAdd((typeof(T), name), static (key, file) => file.Read<T>(key.Name), this);

    /// <summary>Opens an entry in an archive of its own, so that nobody has to wait while a long one is read.</summary>
    public Stream OpenAlone(string entry) =>
        OpenArchive().GetEntry(entry)?.Open() ?? throw new InvalidDataException($"There is no {entry}.");

    private ZipArchive OpenArchive() => new(new PackageStream(file), ZipArchiveMode.Read);

    private T? Read<T>(string name)
        where T : class
    {
        if (typeof(T) == typeof(string))
        {
            return (T?)(object?)Text($"text/{name}");
        }

        if (typeof(T) == typeof(SoundClip))
        {
            return (T?)(object?)ReadSound($"sound/{name}", name);
        }

        if (typeof(T) == typeof(AnimationGraph))
        {
            return Text($"animation/{name}") is { } graph ? (T)(object)AnimationGraph.FromJson(name, graph) : null;
        }

        if (typeof(T).Assembly == typeof(PackageFile).Assembly)
        {
            throw new NotSupportedException($"Packages have no {typeof(T).Name}.");
        }

        // The classes of tables belong to the game.
        return Bytes($"table/{name}") is { } table ? JsonSerializer.Deserialize<T>(table, Json) : null;
    }

    /// <summary>Reads only what is known of a sound before it plays.</summary>
    private SoundClip? ReadSound(string entry, string name)
    {
        if (!entries.TryGetValue(entry, out ZipArchiveEntry? found))
        {
            return null;
        }

        var head = new byte[SoundHead.Size];
        Read(entry, head);
        int length = (int)found.Length;
        return new SoundClip(name, SoundHead.Read(head), () =>
        {
            var sound = new byte[length];
            using Stream stream = OpenAlone(entry);
            stream.ReadExactly(sound);
            return sound;
        });
    }

    private Dictionary<string, Sprite> ReadSprites()
    {
        SpriteData[] list = Bytes(SpriteData.Entry) is { } json ? JsonSerializer.Deserialize<SpriteData[]>(json, Json)! : [];
        Dictionary<string, SpriteImage> images = list.DistinctBy(static sprite => sprite.Image)
            .ToDictionary(static sprite => sprite.Image, sprite => new SpriteImage(this, sprite.Image, sprite.Pixels[0], sprite.Pixels[1]));
        return list.ToDictionary(static sprite => sprite.Name, sprite => new Sprite
        {
            Name = sprite.Name,
            Size = new Vector2(sprite.Size[0], sprite.Size[1]),
            Pivot = new Vector2(sprite.Pivot[0], sprite.Pivot[1]),
            Border = Sides(sprite.Border),
            Margin = Sides(sprite.Margin),
            Tiled = sprite.Tiled,
            Image = images[sprite.Image],
        });

        static Vector4 Sides(float[]? sides) => sides == null ? default : new Vector4(sides[0], sides[1], sides[2], sides[3]);
    }
}

/// <summary>A sprite as its package lists it.</summary>
/// <param name="Name">Unique in the package.</param>
/// <param name="Image">The entry with its pixels; see <see cref="SpriteImage"/>.</param>
/// <param name="Pixels">Width and height of the image, without the pixel that is added on each side.</param>
/// <param name="Size">Width and height in units of a window 720 high.</param>
/// <param name="Pivot">As parts of the size, y up; may lie outside when transparent edges were cut off.</param>
/// <param name="Border">Left, bottom, right, top, in units of a window 720 high.</param>
/// <param name="Margin">Left, bottom, right, top, in the same units.</param>
/// <param name="Tiled">Whether the middle is repeated instead of stretched.</param>
internal sealed record SpriteData(
    string Name, string Image, int[] Pixels, float[] Size, float[] Pivot, float[]? Border = null, float[]? Margin = null, bool Tiled = false)
{
    /// <summary>The entry of a package that has the list.</summary>
    public const string Entry = "sprites.json";
}
