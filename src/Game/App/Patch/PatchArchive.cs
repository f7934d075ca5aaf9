using System.IO.Compression;

namespace Hollin.TovRPG;

/// <summary>Unpacks what was downloaded.</summary>
internal static class PatchArchive
{
    /// <summary>Replaces files of the same names, each in one go. An entry that would leave the folder is left out; a damaged archive goes, so that it counts as missing.</summary>
    /// <param name="faults">Gets a line for everything that went wrong.</param>
    public static PatchProblem Unpack(string archive, string folder, List<string> faults)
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
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            faults.Add($"{archive} can't be unpacked: {fault.Message}");
            return PatchProblem.Storage;
        }
    }

    /// <summary>Whether the folder has every file of the archive, byte for byte. When it hasn't, either of the two may be the damaged one.</summary>
    public static bool IsUnpackedIn(string archive, string folder)
    {
        try
        {
            using ZipArchive source = ZipFile.OpenRead(archive);
            return source.Entries.All(entry => entry.FullName != entry.Name || entry.Name.Contains('\\') || IsSame(entry, Path.Combine(folder, entry.Name)));
        }
        catch (Exception fault) when (fault is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Whether an archive that was fetched for an older version holds just what the new one wants.</summary>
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

    private static bool IsSame(ZipArchiveEntry entry, string file)
    {
        using Stream packed = entry.Open();
        using FileStream unpacked = File.OpenRead(file);
        byte[] expected = new byte[1 << 16];
        byte[] found = new byte[expected.Length];
        int count;
        do
        {
            count = packed.ReadAtLeast(expected, expected.Length, throwOnEndOfStream: false);
            if (!expected.AsSpan(0, count).SequenceEqual(found.AsSpan(0, unpacked.ReadAtLeast(found, found.Length, throwOnEndOfStream: false))))
            {
                return false;
            }
        }
        while (count > 0);
        return true;
    }

    private static void Put(ZipArchiveEntry entry, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        string fresh = target + ".new";
        entry.ExtractToFile(fresh, overwrite: true);
        File.Move(fresh, target, overwrite: true);
    }
}
