using System.Buffers.Binary;
using Microsoft.Win32.SafeHandles;

namespace Hollin.TovRPG.Server;

/// <summary>
/// Two numbers in the first bytes of a save, which SQLite calls user_version and application_id. They are read without SQLite, which may change a file that it
/// opens. The save must be closed, since SQLite would lose its lock on it.
/// </summary>
internal static class SaveHeader
{
    /// <summary>The number of bytes that have both numbers.</summary>
    public const int Length = 72;

    private const int VersionPlace = 60, ChangesPlace = 68;

    /// <summary>The version of a save, or 0 if there is no such file or no database in it.</summary>
    public static int VersionOf(string file) => Read(file, VersionPlace);

    /// <summary>How many changes a save has had, or 0 if there is none.</summary>
    public static int ChangesOf(string file) => Read(file, ChangesPlace);

    /// <summary>The same for the first bytes of a save.</summary>
    public static int ChangesIn(ReadOnlySpan<byte> header) => BinaryPrimitives.ReadInt32BigEndian(header[ChangesPlace..]);

    private static int Read(string file, int place)
    {
        if (!File.Exists(file))
        {
            return 0;
        }

        Span<byte> header = stackalloc byte[Length];
        using SafeFileHandle save = File.OpenHandle(file, share: FileShare.ReadWrite | FileShare.Delete);
        bool isDatabase = RandomAccess.Read(save, header, fileOffset: 0) == Length && header.StartsWith("SQLite format 3"u8);
        return isDatabase ? BinaryPrimitives.ReadInt32BigEndian(header[place..]) : 0;
    }
}
