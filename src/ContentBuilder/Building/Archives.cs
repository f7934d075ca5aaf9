using System.IO.Compression;

namespace ContentBuilder.Building;

/// <summary>What the build does with the entries of archives.</summary>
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
