using System.IO.Compression;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Unpacks what was downloaded.</summary>
internal static class PatchArchive
{
    /// <summary>
    /// Unpacks an archive over the files that are there, each of which is replaced in one go. An entry that would lie outside the folder is left out.
    /// A damaged archive is deleted, so that it counts as missing.
    /// </summary>
    /// <param name="faults">Gets a line for everything that went wrong.</param>
    public static PatchProblem Unpack(string archive, string folder, List<string> faults)
    {
        try
        {
            return TryUnpack(archive, folder, faults);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            faults.Add($"{archive} can't be unpacked: {fault.Message}");
            return PatchProblem.Storage;
        }
    }

    /// <summary>Whether the folder has every package of the archive, with the content that the archive's list names.</summary>
    public static bool IsUnpackedIn(string archive, string folder)
    {
        try
        {
            using ZipArchive source = ZipFile.OpenRead(archive);

            // Packages lie at the top of an archive. Other entries may have been left out.
            IEnumerable<ZipArchiveEntry> packages = source.Entries.Where(static entry => entry.FullName == entry.Name && !entry.Name.Contains('\\'));
            return packages.All(entry => Checksum.Of(Path.Combine(folder, entry.Name)) == entry.Crc32);
        }
        catch (Exception fault) when (fault is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Whether an archive holds a certain version of its package, and nothing else.</summary>
    /// <param name="archive">The archive, which may have been fetched for an older version of the content.</param>
    /// <param name="version">The package's <see cref="PatchFileInfo.version"/>, which is its checksum.</param>
    public static bool Holds(string archive, int version)
    {
        try
        {
            using ZipArchive source = ZipFile.OpenRead(archive);
            return source.Entries is [{ Crc32: var sum }] && unchecked((int)sum) == version;
        }
        catch (Exception fault) when (fault is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Does the work of <see cref="Unpack"/>. It throws if something can't be written or deleted.</summary>
    private static PatchProblem TryUnpack(string archive, string folder, List<string> faults)
    {
        try
        {
            using ZipArchive source = ZipFile.OpenRead(archive);
            string inside = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
            foreach (ZipArchiveEntry entry in source.Entries)
            {
                string target = Path.GetFullPath(Path.Combine(inside, entry.FullName.Replace('\\', '/')));
                if (!target.StartsWith(inside, StringComparison.Ordinal))
                {
                    faults.Add($"{archive} has an entry '{entry.FullName}' that leaves its folder.");
                }
                else if (entry.Name.Length > 0)
                {
                    // An entry without a name is a folder. That is made with the first file in it.
                    Put(entry, target);
                }
            }

            return PatchProblem.None;
        }
        catch (Exception fault) when (fault is InvalidDataException or EndOfStreamException)
        {
            faults.Add($"{archive} is damaged: {fault.Message}");
            File.Delete(archive);
            return PatchProblem.Damage;
        }
    }

    /// <summary>Writes an entry beside its target first, and puts it in the target's place when it is whole.</summary>
    private static void Put(ZipArchiveEntry entry, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        string fresh = target + ".new";
        entry.ExtractToFile(fresh, overwrite: true);

        // The library unpacks damaged content too, as long as it can make sense of it.
        if (Checksum.Of(fresh) != entry.Crc32)
        {
            File.Delete(fresh);
            throw new InvalidDataException($"{entry.FullName} has another checksum than it should.");
        }

        if (OperatingSystem.IsWindows() && File.Exists(target))
        {
            // The game may have opened the old file. Then nothing can take its place there, but it can go away under another name.
            string old = target + ".old";
            File.Move(target, old, overwrite: true);
            File.Delete(old);
        }

        File.Move(fresh, target, overwrite: true);
    }
}
