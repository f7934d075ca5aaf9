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

    private static void Put(ZipArchiveEntry entry, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        string fresh = target + ".new";
        entry.ExtractToFile(fresh, overwrite: true);
        File.Move(fresh, target, overwrite: true);
    }
}
