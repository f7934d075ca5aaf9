using System.Reflection;
using Hollin.TovRPG;

namespace ContentBuilder.Tables;

/// <summary>
/// Reads the tables that are written down row by row: "content/tables/PACKAGE/NAME.csv", or a folder NAME with a file for each sheet, from "0-what" to
/// "9-what" at most.
/// </summary>
internal static class WrittenTables
{
    private static readonly string[] Packages = ["data", "event", "mapdata", "server"];

    /// <summary>The method <see cref="Fill"/>, which is called for rows of a class that only the table's name tells.</summary>
    private static readonly MethodInfo Filling = typeof(WrittenTables).GetMethod(nameof(Fill), BindingFlags.NonPublic | BindingFlags.Static)!;

    public static void Read(string root, RowReader reader, GameTables tables)
    {
        foreach (string package in Packages)
        {
            string folder = Path.Combine(root, TablesStep.Folder, package);
            foreach (string path in Directory.EnumerateFileSystemEntries(folder).Order(StringComparer.Ordinal))
            {
                string name = Path.GetFileNameWithoutExtension(path);
                bool isFolder = Directory.Exists(path);
                string[] sheets = isFolder ? [.. Directory.EnumerateFiles(path, "*.csv").Order(StringComparer.Ordinal)] : [path];
                if (GameTables.ClassOf(name) is not { } type || type.BaseType is not { IsGenericType: true } tableOfRows)
                {
                    reader.Problem($"{Path.GetRelativePath(root, path)}(1): the game has no table {name}");
                    continue;
                }

                object table = Activator.CreateInstance(type)!;
                IEnumerable<string> files = sheets.Select(sheet => Path.GetRelativePath(root, sheet));
                Type row = tableOfRows.GenericTypeArguments[0];
                Filling.MakeGenericMethod(row).Invoke(null, [table, files, isFolder, reader]);
                tables.Add(package, name, table);
            }
        }
    }

    /// <summary>Adds a sheet for each file. In a folder their names count them, so it tells when a number is missing.</summary>
    private static void Fill<TRow>(StaticTable<TRow> table, IEnumerable<string> files, bool isFolder, RowReader reader)
        where TRow : class, new()
    {
        foreach (string file in files)
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (isFolder && !name.StartsWith($"{table.sheets.Count}-", StringComparison.Ordinal))
            {
                reader.Problem($"{file}(1): the name of this sheet must begin with {table.sheets.Count}-");
            }

            table.sheets.Add(new() { name = name, list = reader.Read<TRow>(file) });
        }
    }
}
