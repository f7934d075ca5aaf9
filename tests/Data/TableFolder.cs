using System.IO.Compression;
using System.Text.Json;
using Hollin.TovRPG;

namespace Tests.Data;

/// <summary>A content folder that holds nothing but a few small tables.</summary>
internal sealed class TableFolder : IDisposable
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    private readonly List<(string Asset, object Table)> tables = [];
    private readonly Lazy<string> path;

    public TableFolder() => path = new(Write);

    /// <summary>Asking for it writes the tables, so they are to be added before.</summary>
    public string Path => path.Value;

    /// <summary>Adds a table of one sheet.</summary>
    public void Add<TTable, TRow>(params TRow[] rows)
        where TTable : StaticTable<TRow>, new()
        where TRow : class
    {
        var table = new TTable();
        table.sheets.Add(new() { list = [.. rows] });
        Add(table);
    }

    public void Add(object table) => tables.Add((table.GetType().Name, table));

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
        using (ZipArchive package = ZipFile.Open(System.IO.Path.Combine(folder, "data"), ZipArchiveMode.Create))
        {
            foreach ((string asset, object table) in tables)
            {
                using Stream entry = package.CreateEntry($"table/{asset}").Open();
                JsonSerializer.Serialize(entry, table, Json);
            }
        }

        // The manifest: no package depends on another.
        ZipFile.Open(System.IO.Path.Combine(folder, "Android"), ZipArchiveMode.Create).Dispose();
        return folder;
    }
}
