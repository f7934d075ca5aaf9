using System.IO.Compression;

namespace ContentBuilder.Building;

internal static class Archives
{
    public static byte[] ReadAll(this ZipArchiveEntry entry)
    {
        var data = new byte[entry.Length];
        using Stream stream = entry.Open();
        stream.ReadExactly(data);
        return data;
    }
}
