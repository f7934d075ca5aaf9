using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The built packages as clients fetch them: each in an archive of its own, and a list of all. Versions follow from the content alone, so a copied folder
/// has the same ones.
/// </summary>
internal sealed class ContentShelf
{
    /// <summary>The client that this content is made for.</summary>
    public const int ClientVersion = Tov_GameManager.ClientVersion;

    /// <summary>The least size that a client is told, in megabytes. A package of size 0 would count as nothing to fetch.</summary>
    private const float SmallestSize = 0.01f;

    /// <summary>The checksums that were worked out before. They are used until the file is written anew.</summary>
    private static readonly ConcurrentDictionary<(string Path, long Length, DateTime Written), uint> KnownSums = [];

    /// <summary>The packages, by the names of their archives.</summary>
    private readonly Dictionary<string, FileInfo> packages;

    private readonly Lazy<Dictionary<string, uint>> sums;
    private readonly Lazy<int> version;

    public ContentShelf(string? folder)
    {
        packages = folder != null && Directory.Exists(folder)
            ? new DirectoryInfo(folder).GetFiles().Where(static file => file.Extension.Length == 0).ToDictionary(static file => $"{file.Name}.zip")
            : [];
        sums = new(() => packages.AsParallel().ToDictionary(static package => package.Key, static package => SumOf(package.Value)));
        version = new(FindVersion);
    }

    /// <summary>A number that changes with the packages, so that clients fetch the new ones. The first look reads all packages.</summary>
    public int Version => version.Value;

    /// <summary>The file at a path below the content address, or null.</summary>
    public ContentFile? Find(string path)
    {
        // Clients put the folder of a version together in the same way.
        string versionFolder = string.Create(CultureInfo.InvariantCulture, $"{ClientVersion}-{Version:000}/{Tov_PatchManager.PlatformFolder}/");
        string name = path.StartsWith(versionFolder, StringComparison.Ordinal) ? path[versionFolder.Length..] : "";
        if (name == Tov_PatchManager.ListName)
        {
            return new ContentFile(Encoding.UTF8.GetBytes(Wire.Write(List())));
        }

        return packages.TryGetValue(name, out FileInfo? package) ? ContentFile.Archive(package, sums.Value[name]) : null;
    }

    private static uint SumOf(FileInfo file) =>
        KnownSums.GetOrAdd((file.FullName, file.Length, file.LastWriteTimeUtc), static key => Checksum.Of(key.Path));

    private int FindVersion()
    {
        var listing = new StringBuilder();
        foreach ((string name, uint sum) in sums.Value.OrderBy(static package => package.Key, StringComparer.Ordinal))
        {
            listing.Append(CultureInfo.InvariantCulture, $"{name} {sum}\n");
        }

        // Six digits are enough to tell two versions apart.
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(listing.ToString()));
        return (int)(BinaryPrimitives.ReadUInt32LittleEndian(hash) % 1_000_000);
    }

    private PatchList List()
    {
        PatchFile[] files =
        [
            .. packages.Select(package => new PatchFile
            {
                filename = package.Key,
                version = unchecked((int)sums.Value[package.Key]),
                size = Megabytes(package.Value.Length),
            }),
        ];
        string total = files.Sum(static file => file.size).ToString("0.00", CultureInfo.InvariantCulture);
        return new PatchList { appVersion = ClientVersion, TotalSize = total, FileList = [new PatchGroup { FileSize = total, FileList = files }] };
    }

    private static float Megabytes(long length) => Math.Max(SmallestSize, length / 1_000_000f);

    // The list's form is that of the clients, who read it as JSON.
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

        /// <summary>The CRC-32 of the package, by which a client knows one that it has already.</summary>
        public int version;

        /// <summary>The size in megabytes.</summary>
        public float size;
    }
}
