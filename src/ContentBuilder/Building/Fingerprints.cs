using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder.Building;

/// <summary>Gives files a mark that changes with their contents. A file is read again only when its size or its time has changed.</summary>
internal sealed class Fingerprints
{
    private readonly string root;
    private readonly string list;
    private readonly ConcurrentDictionary<string, (long Size, long Time, string Mark)> files = new();
    private bool isChanged;

    public Fingerprints(Folders folders)
    {
        root = folders.Root;
        list = Path.Combine(folders.Cache, "files");
        foreach (string line in File.Exists(list) ? File.ReadLines(list) : [])
        {
            if (line.Split('\t') is [var path, var size, var time, var mark])
            {
                files[path] = (long.Parse(size, CultureInfo.InvariantCulture), long.Parse(time, CultureInfo.InvariantCulture), mark);
            }
        }
    }

    public static string Of(ReadOnlySpan<byte> data) => Convert.ToHexStringLower(SHA256.HashData(data).AsSpan(0, 16));

    public static string Of(IEnumerable<string> texts) => Of(Encoding.UTF8.GetBytes(string.Join('\n', texts)));

    /// <summary>One mark for all these files, and for all files in these folders. It also changes when a missing one appears.</summary>
    public string OfFiles(IEnumerable<string> paths)
    {
        var marks = new List<string>();
        foreach (string path in paths)
        {
            string full = Path.Combine(root, path);
            if (Directory.Exists(full))
            {
                marks.AddRange(new DirectoryInfo(full).EnumerateFiles("*", SearchOption.AllDirectories)
                    .Where(static file => !file.Name.StartsWith('.'))
                    .OrderBy(static file => file.FullName, StringComparer.Ordinal)
                    .Select(Mark));
            }
            else
            {
                marks.Add(File.Exists(full) ? Mark(new FileInfo(full)) : $"no {path}");
            }
        }

        return Of(marks);
    }

    public void Save()
    {
        if (isChanged)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(list)!);
            File.WriteAllLines(list, files.Select(static file =>
                string.Create(CultureInfo.InvariantCulture, $"{file.Key}\t{file.Value.Size}\t{file.Value.Time}\t{file.Value.Mark}")));
        }
    }

    private string Mark(FileInfo file)
    {
        string path = Path.GetRelativePath(root, file.FullName);
        long time = file.LastWriteTimeUtc.Ticks;
        if (!files.TryGetValue(path, out (long Size, long Time, string Mark) known) || known.Size != file.Length || known.Time != time)
        {
            known = (file.Length, time, Of(File.ReadAllBytes(file.FullName)));
            files[path] = known;
            isChanged = true;
        }

        return $"{path} {known.Mark}";
    }
}
