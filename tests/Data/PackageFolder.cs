using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Hollin.TovRPG;

namespace Tests.Data;

/// <summary>A content folder of a test's own. The packages are filled first, and written when somebody asks for the folder's path.</summary>
internal sealed class PackageFolder : IDisposable
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    /// <summary>
    /// Every content folder has these two. "Android" is the manifest, which says here that no package depends on another. "korean" has the texts, of which
    /// there are none unless a test adds some.
    /// </summary>
    private readonly Dictionary<string, List<(string Entry, byte[] Data)>> packages = new() { ["Android"] = [], ["korean"] = [] };

    private readonly Lazy<string> path;

    public PackageFolder() => path = new(Write);

    public string Path => path.Value;

    /// <summary>Adds a table of one sheet.</summary>
    public void Add<TTable, TRow>(TRow[] rows, string package = "data")
        where TTable : StaticTable<TRow>, new()
        where TRow : class => AddSheets<TTable, TRow>([rows], package);

    public void AddSheets<TTable, TRow>(TRow[][] sheets, string package = "data")
        where TTable : StaticTable<TRow>, new()
        where TRow : class
    {
        var table = new TTable();
        table.sheets.AddRange(sheets.Select(static rows => new StaticTable<TRow>.Sheet { list = [.. rows] }));
        AddTable(table, package, typeof(TTable).Name);
    }

    /// <summary>Adds a table of any shape.</summary>
    public void AddTable(object table, string package, string name) =>
        Add(package, $"table/{name}", JsonSerializer.SerializeToUtf8Bytes(table, table.GetType(), Json));

    /// <summary>Adds whatever is text: "template/1", "animation/walk", "text/Languages".</summary>
    public void Add(string package, params (string Entry, string Text)[] entries)
    {
        foreach ((string entry, string text) in entries)
        {
            Add(package, entry, Encoding.UTF8.GetBytes(text));
        }
    }

    public void Add(string package, string entry, byte[] data)
    {
        if (path.IsValueCreated)
        {
            throw new InvalidOperationException($"{package} has been written already, so {entry} comes too late.");
        }

        if (!packages.TryGetValue(package, out List<(string Entry, byte[] Data)>? entries))
        {
            packages[package] = entries = [];
        }

        entries.Add((entry, data));
    }

    public void Dispose()
    {
        if (path.IsValueCreated)
        {
            Directory.Delete(path.Value, recursive: true);
        }
    }

    private string Write()
    {
        string folder = Directory.CreateTempSubdirectory("packages").FullName;
        foreach ((string package, List<(string Entry, byte[] Data)> entries) in packages)
        {
            using ZipArchive archive = ZipFile.Open(System.IO.Path.Combine(folder, package), ZipArchiveMode.Create);
            foreach ((string entry, byte[] data) in entries)
            {
                using Stream stream = archive.CreateEntry(entry, CompressionLevel.Fastest).Open();
                stream.Write(data);
            }
        }

        return folder;
    }
}
