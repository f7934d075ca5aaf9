using System.Text;

namespace Hollin.TovRPG.Server;

/// <summary>Something that a client fetches: a few bytes, or a package from the disk with an archive's first and last bytes around it.</summary>
internal sealed class ContentFile(byte[] begin, FileInfo? package = null, byte[]? end = null)
{
    /// <summary>The bytes that are in memory at a time for each client that reads.</summary>
    private const int PieceSize = 1 << 16;

    public long Length => begin.Length + (package?.Length ?? 0) + (end?.Length ?? 0);

    /// <summary>
    /// A ZIP archive that stores the package as it is, since packages are packed tightly already. It is put together here because its length must be
    /// known before it is sent.
    /// </summary>
    /// <param name="package">The archive's one file.</param>
    /// <param name="sum">The package's CRC-32.</param>
    public static ContentFile Archive(FileInfo package, uint sum)
    {
        const uint FileBegins = 0x04034b50, EntryBegins = 0x02014b50, ListEnds = 0x06054b50;
        const ushort Version = 20, NamesAreUtf8 = 0x0800, IsStored = 0, Midnight = 0, FirstOfJanuary1980 = 0x21, NoExtraField = 0;
        const ushort OnlyDisk = 0, EntryCount = 1, NoComment = 0;
        byte[] name = Encoding.UTF8.GetBytes(package.Name);

        // The archive tells this twice: before the package, and in the list at its end.
        byte[] description = Write(file =>
        {
            file.Write(Version);
            file.Write(NamesAreUtf8);
            file.Write(IsStored);
            file.Write(Midnight);
            file.Write(FirstOfJanuary1980);
            file.Write(sum);
            file.Write((uint)package.Length);
            file.Write((uint)package.Length);
            file.Write((ushort)name.Length);
            file.Write(NoExtraField);
        });
        byte[] begin = Write(file =>
        {
            file.Write(FileBegins);
            file.Write(description);
            file.Write(name);
        });
        byte[] list = Write(file =>
        {
            file.Write(EntryBegins);
            file.Write(Version);
            file.Write(description);

            // These bytes mean that there is no comment, one disk and no attributes, and that the file lies at the beginning.
            file.Write(new byte[14]);
            file.Write(name);
        });
        byte[] end = Write(file =>
        {
            file.Write(ListEnds);

            // This disk, the disk with the list, the entries on this disk, and all entries.
            file.Write(OnlyDisk);
            file.Write(OnlyDisk);
            file.Write(EntryCount);
            file.Write(EntryCount);
            file.Write((uint)list.Length);
            uint listBegin = (uint)(begin.Length + package.Length);
            file.Write(listBegin);
            file.Write(NoComment);
        });
        return new ContentFile(begin, package, [.. list, .. end]);
    }

    public async Task CopyTo(Stream target, CancellationToken stop)
    {
        await target.WriteAsync(begin, stop).ConfigureAwait(false);
        if (package != null)
        {
            using var content = new FileStream(package.FullName, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0, useAsync: true);
            await content.CopyToAsync(target, PieceSize, stop).ConfigureAwait(false);
            await target.WriteAsync(end, stop).ConfigureAwait(false);
        }
    }

    private static byte[] Write(Action<BinaryWriter> write)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        write(writer);
        return bytes.ToArray();
    }
}
