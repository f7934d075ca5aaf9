using System.IO.Compression;
using ContentBuilder.Building;

namespace ContentBuilder.Packages;

/// <summary>Writes package files. Entries that are in the present file already are taken over as they are.</summary>
internal sealed class PackageWriter(Folders folders)
{
    /// <summary>The time that all entries get, so that an entry is the same whenever it is written.</summary>
    private static readonly DateTimeOffset Time = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Writes a package. Returns false if its file was up to date.</summary>
    public bool Write(PackageDraft draft)
    {
        string path = Path.Combine(folders.Packages, draft.Name);
        string listPath = Path.Combine(folders.Cache, "entries", draft.Name);
        PackageEntry[] entries = [.. draft.Entries];
        HashSet<string> packed = File.Exists(path) && File.Exists(listPath) ? [.. File.ReadLines(listPath)] : [];
        if (packed.Count > 0 && packed.SetEquals(entries.Select(Note)))
        {
            return false;
        }

        Directory.CreateDirectory(folders.Packages);
        Directory.CreateDirectory(Path.GetDirectoryName(listPath)!);
        string newPath = listPath + ".new";
        HashSet<string> unchanged = [.. entries.Where(entry => packed.Contains(Note(entry))).Select(static entry => entry.Name)];
        using (ZipArchive archive = unchanged.Count > 0
            ? Reopen(path, newPath, unchanged)
            : new ZipArchive(File.Create(newPath), ZipArchiveMode.Create))
        {
            foreach (PackageEntry entry in entries.Where(entry => !unchanged.Contains(entry.Name)))
            {
                Add(archive, entry);
            }
        }

        // Should the build be broken off here, a package without a list is written anew by the next one.
        File.Delete(listPath);
        File.Move(newPath, path, overwrite: true);
        File.WriteAllLines(listPath, entries.Select(Note));
        return true;
    }

    /// <summary>A line of the list that remembers what the package's file holds.</summary>
    private static string Note(PackageEntry entry) => $"{entry.Name}\t{entry.Mark}";

    /// <summary>Opens a copy of the present file with nothing in it but the entries to keep.</summary>
    private static ZipArchive Reopen(string path, string newPath, HashSet<string> kept)
    {
        File.Copy(path, newPath, overwrite: true);
        ZipArchive archive = ZipFile.Open(newPath, ZipArchiveMode.Update);
        foreach (ZipArchiveEntry old in archive.Entries.Where(old => !kept.Contains(old.FullName)).ToList())
        {
            old.Delete();
        }

        return archive;
    }

    private static void Add(ZipArchive archive, PackageEntry entry)
    {
        ZipArchiveEntry added = archive.CreateEntry(entry.Name, CompressionLevel.Fastest);
        added.LastWriteTime = Time;
        using Stream stream = added.Open();
        stream.Write(entry.Make());
    }
}
