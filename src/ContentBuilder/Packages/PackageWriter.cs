using System.IO.Compression;
using ContentBuilder.Building;

namespace ContentBuilder.Packages;

/// <summary>Writes package files. Parts that are in the present file already are taken over as they are.</summary>
internal sealed class PackageWriter(Folders folders)
{
    /// <summary>Makes packages the same whenever they are built.</summary>
    private static readonly DateTimeOffset Time = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Gives false when the file was up to date.</summary>
    public bool Write(PackageDraft draft)
    {
        string path = Path.Combine(folders.Packages, draft.Name);
        string listPath = Path.Combine(folders.Cache, "packages", draft.Name);
        PackagePart[] parts = [.. draft.Parts()];
        Dictionary<string, PartNote> known = File.Exists(path) && File.Exists(listPath)
            ? File.ReadLines(listPath).Select(PartNote.Read).ToDictionary(static note => note.Name)
            : [];
        if (known.Count == parts.Length && parts.All(part => known.GetValueOrDefault(part.Name)?.Mark == part.Mark))
        {
            return false;
        }

        Directory.CreateDirectory(folders.Packages);
        Directory.CreateDirectory(Path.GetDirectoryName(listPath)!);
        string draftPath = Path.Combine(folders.Cache, "packages", draft.Name + ".new");
        var notes = new List<PartNote>();
        using (ZipArchive archive = known.Count > 0 ? Reopen(path, draftPath) : new ZipArchive(File.Create(draftPath), ZipArchiveMode.Create))
        {
            foreach (PartNote old in known.Values.Where(old => !parts.Any(part => part.Name == old.Name && part.Mark == old.Mark)))
            {
                foreach (string entry in old.Entries)
                {
                    archive.GetEntry(entry)?.Delete();
                }
            }

            foreach (PackagePart part in parts)
            {
                notes.Add(known.GetValueOrDefault(part.Name) is { } same && same.Mark == part.Mark
                    ? same
                    : new PartNote(part.Name, part.Mark, [.. part.Make().Select(made => Add(archive, made.Entry, made.Data))]));
            }
        }

        File.Delete(listPath);
        File.Move(draftPath, path, overwrite: true);
        File.WriteAllLines(listPath, notes.Select(static note => note.ToString()));
        return true;
    }

    private static ZipArchive Reopen(string path, string draftPath)
    {
        File.Copy(path, draftPath, overwrite: true);
        return ZipFile.Open(draftPath, ZipArchiveMode.Update);
    }

    private static string Add(ZipArchive archive, string name, byte[] data)
    {
        ZipArchiveEntry entry = archive.CreateEntry(name, CompressionLevel.Fastest);
        entry.LastWriteTime = Time;
        using Stream stream = entry.Open();
        stream.Write(data);
        return name;
    }

    /// <summary>A part of a written package.</summary>
    private sealed record PartNote(string Name, string Mark, string[] Entries)
    {
        public static PartNote Read(string line) => line.Split('\t') is [var name, var mark, .. var entries]
            ? new PartNote(name, mark, entries)
            : throw new InvalidDataException(line);

        public override string ToString() => string.Join('\t', [Name, Mark, .. Entries]);
    }
}
