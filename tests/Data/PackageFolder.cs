using System.IO.Compression;
using System.Text;
using System.Text.Json;

namespace Tests.Data;

/// <summary>A content folder of a test's own, with packages of tables and texts.</summary>
internal sealed class PackageFolder : IDisposable
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    public PackageFolder() => Write("Android", [("dependencies.json", "{}"u8.ToArray())]);

    public string Path { get; } = Directory.CreateTempSubdirectory("packages").FullName;

    public PackageFolder Tables(string package, params (string Name, object Table)[] tables) =>
        Write(package, tables.Select(static table => ($"table/{table.Name}", JsonSerializer.SerializeToUtf8Bytes(table.Table, table.Table.GetType(), Json))));

    public PackageFolder Texts(string package, params (string Name, string Text)[] texts) =>
        Write(package, texts.Select(static text => ($"text/{text.Name}", Encoding.UTF8.GetBytes(text.Text))));

    public PackageFolder Write(string package, IEnumerable<(string Entry, byte[] Data)> entries)
    {
        using ZipArchive archive = ZipFile.Open(System.IO.Path.Combine(Path, package), ZipArchiveMode.Create);
        foreach ((string entry, byte[] data) in entries)
        {
            using Stream stream = archive.CreateEntry(entry, CompressionLevel.Fastest).Open();
            stream.Write(data);
        }

        return this;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
