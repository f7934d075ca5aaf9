using System.IO.Compression;
using System.Text.Json;
using Hollin.TovRPG;

namespace Tests.Data;

/// <summary>A content folder that holds a few small tables and nothing else.</summary>
internal sealed class TableFolder : IDisposable
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    private readonly List<(string Package, string Name, object Table)> tables = [];
    private readonly Lazy<string> path;

    public TableFolder() => path = new(Write);

    /// <summary>Asking for it writes the tables, so they are to be added before.</summary>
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
        Add(table, package, typeof(TTable).Name);
    }

    /// <summary>Adds a table of any shape.</summary>
    public void Add(object table, string package, string name) => tables.Add((package, name, table));

    public void Dispose()
    {
        if (path.IsValueCreated)
        {
            Directory.Delete(path.Value, recursive: true);
        }
    }

    private string Write()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        foreach (IGrouping<string, (string, string Name, object Table)> package in tables.GroupBy(static table => table.Package))
        {
            using ZipArchive archive = ZipFile.Open(System.IO.Path.Combine(folder, package.Key), ZipArchiveMode.Create);
            foreach ((_, string name, object table) in package)
            {
                using Stream entry = archive.CreateEntry($"table/{name}").Open();
                JsonSerializer.Serialize(entry, table, Json);
            }
        }

        // No package depends on another, and there are no texts.
        ZipFile.Open(System.IO.Path.Combine(folder, "Android"), ZipArchiveMode.Create).Dispose();
        ZipFile.Open(System.IO.Path.Combine(folder, "korean"), ZipArchiveMode.Create).Dispose();
        return folder;
    }
}
