using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG.Server;

/// <summary>The built packages as clients fetch them: each in an archive of its own, and a list of all.</summary>
internal sealed class ContentShelf
{
    /// <summary>The client that this content is made for.</summary>
    public const int ClientVersion = 100;

    private const string ListName = "versionInfo";
    private const float SmallestSize = 0.01f;

    /// <summary>By the name of the archive.</summary>
    private readonly Dictionary<string, FileInfo> packages;

    public ContentShelf(string? folder)
    {
        packages = folder != null && Directory.Exists(folder)
            ? new DirectoryInfo(folder).GetFiles().Where(static file => file.Extension.Length == 0).ToDictionary(static file => $"{file.Name}.zip")
            : [];
        Version = VersionOf(packages.Values);
    }

    /// <summary>Another one for other packages, so that clients fetch them.</summary>
    public int Version { get; }

    /// <summary>What lies at a path below the content address, or null.</summary>
    public byte[]? Find(string path)
    {
        string place = string.Create(CultureInfo.InvariantCulture, $"{ClientVersion}-{Version:000}/Android/");
        string name = path.StartsWith(place, StringComparison.Ordinal) ? path[place.Length..] : "";
        return name == ListName ? Encoding.UTF8.GetBytes(Wire.Write(List()))
            : packages.TryGetValue(name, out FileInfo? package) ? Pack(package)
            : null;
    }

    private static int VersionOf(IEnumerable<FileInfo> files)
    {
        var names = new StringBuilder();
        foreach (FileInfo file in files.OrderBy(static file => file.Name, StringComparer.Ordinal))
        {
            names.Append(CultureInfo.InvariantCulture, $"{file.Name} {file.Length} {file.LastWriteTimeUtc.Ticks}\n");
        }

        return (int)(BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(names.ToString()))) % 1_000_000);
    }

    private PatchList List()
    {
        PatchFile[] files =
            [.. packages.Select(static package => new PatchFile { filename = package.Key, version = 1, size = Megabytes(package.Value.Length) })];
        string total = files.Sum(static file => file.size).ToString("0.00", CultureInfo.InvariantCulture);
        return new PatchList { appVersion = ClientVersion, TotalSize = total, FileList = [new PatchGroup { FileSize = total, FileList = files }] };
    }

    /// <summary>Never 0, which would count as nothing to fetch.</summary>
    private static float Megabytes(long length) => Math.Max(SmallestSize, length / 1_000_000f);

    /// <summary>A package is packed tightly already.</summary>
    private static byte[] Pack(FileInfo package)
    {
        using var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            archive.CreateEntryFromFile(package.FullName, package.Name, CompressionLevel.NoCompression);
        }

        return bytes.ToArray();
    }

    private sealed class PatchList
    {
        public int appVersion;
        public string TotalSize = "";
        public PatchGroup[] FileList = [];
    }

    private sealed class PatchGroup
    {
        public string FileSize = "";
        public PatchFile[] FileList = [];
    }

    private sealed class PatchFile
    {
        public string filename = "";
        public int version;
        public float size;
    }
}
