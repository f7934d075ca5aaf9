using System.IO.Compression;
using System.Numerics;
using System.Text.Json;
using Stagecraft;

namespace ContentBuilder.Building;

/// <summary>An entry of a package. The mark changes with its data, and is the data's name in the cache.</summary>
/// <param name="Source">Changes with what the entry was made from, or is empty if nobody has noted that.</param>
internal sealed record KeptEntry(string Package, string Name, string Mark, string Source = "");

/// <summary>A sprite that is cut to its size in the package. The mark changes with its pixels, and is their name in the cache.</summary>
internal sealed record KeptSprite(
    string Package, string Name, string Mark, int Width, int Height, Vector2 Size, Vector2 Pivot, Vector4 Border, Vector4 Margin, bool Tiled);

/// <summary>What a step made, in a file of the cache.</summary>
internal sealed class KeptOutput : IDisposable
{
    private const string IndexName = "index.json";

    private readonly ZipArchive archive;
    private readonly Index index;

    private KeptOutput(ZipArchive archive, Index index)
    {
        this.archive = archive;
        this.index = index;
    }

    public IReadOnlyList<KeptEntry> Entries => index.Entries;

    public IReadOnlyList<KeptSprite> Sprites => index.Sprites;

    /// <summary>Opens what a step has made. Returns null if that isn't there any more, or was made from something else.</summary>
    /// <param name="path">The file.</param>
    /// <param name="key">Changes with the step's inputs and its code. Null opens what there is, whatever it was made from.</param>
    public static KeptOutput? Open(string path, string? key)
    {
        ZipArchive? archive = null;
        try
        {
            archive = ZipFile.OpenRead(path);
            if (ReadIndex(archive) is { } index && (key == null || index.Key == key))
            {
                return new KeptOutput(archive, index);
            }
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or JsonException)
        {
            // The file is missing or was cut short, so the step runs again.
        }

        archive?.Dispose();
        return null;
    }

    /// <summary>Writes what a step has made, with its pictures cut to size, and opens it. This frees the pictures of the output.</summary>
    public static KeptOutput Save(string path, string key, Output output)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string draft = path + ".new";
        using (ZipArchive archive = new(File.Create(draft), ZipArchiveMode.Create))
        {
            var written = new HashSet<string>();
            KeptSprite[] sprites = new KeptSprite[output.Sprites.Count];
            Parallel.For(0, sprites.Length, i =>
            {
                (string package, SpriteSource source) = output.Sprites[i];
                (sprites[i], byte[] pixels) = SpriteCutter.Cut(package, source);
                source.Picture.Dispose();
                Write(archive, written, sprites[i].Mark, pixels);
            });
            KeptEntry[] entries = [.. output.Entries.Select(entry => new KeptEntry(entry.Package, entry.Name, Fingerprints.Of(entry.Data), entry.Source))];
            for (int i = 0; i < entries.Length; i++)
            {
                Write(archive, written, entries[i].Mark, output.Entries[i].Data);
            }

            Write(archive, written, IndexName, JsonSerializer.SerializeToUtf8Bytes(new Index(key, entries, sprites), PackageFile.Json));
        }

        File.Move(draft, path, overwrite: true);
        return Open(path, key)!;
    }

    /// <summary>The data that was made from this source, or null.</summary>
    public byte[]? Find(string source) => index.Entries.FirstOrDefault(entry => entry.Source == source) is { } entry ? Read(entry.Mark) : null;

    /// <summary>The data or the pixels of a mark.</summary>
    public byte[] Read(string mark)
    {
        // All entries are read from one stream, which only one thread can use at a time.
        lock (archive)
        {
            return archive.GetEntry(mark)!.ReadAll();
        }
    }

    public void Dispose() => archive.Dispose();

    /// <summary>The list of what is in an archive, or null if it has none.</summary>
    private static Index? ReadIndex(ZipArchive archive)
    {
        using Stream? stream = archive.GetEntry(IndexName)?.Open();
        return stream == null ? null : JsonSerializer.Deserialize<Index>(stream, PackageFile.Json);
    }

    /// <summary>Writes an entry, unless one of that name is there. Data with the same mark is the same, so it is kept once.</summary>
    private static void Write(ZipArchive archive, HashSet<string> written, string name, byte[] data)
    {
        lock (archive)
        {
            if (written.Add(name))
            {
                using Stream stream = archive.CreateEntry(name, CompressionLevel.Fastest).Open();
                stream.Write(data);
            }
        }
    }

    private sealed record Index(string Key, KeptEntry[] Entries, KeptSprite[] Sprites);
}
