using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder.Building;

/// <summary>Gives files a mark that changes with their contents. A file is read again only when its size or its time has changed.</summary>
internal sealed class Fingerprints
{
    private readonly string root;

    /// <summary>The path of the list that the cache keeps: a line for each file, with its path, size, time and mark.</summary>
    private readonly string listPath;

    private readonly ConcurrentDictionary<string, (long Size, long Time, string Mark)> files = new();
    private bool isChanged;

    public Fingerprints(Folders folders)
    {
        root = folders.Root;
        listPath = Path.Combine(folders.Cache, "files");
        foreach (string line in File.Exists(listPath) ? File.ReadLines(listPath) : [])
        {
            if (line.Split('\t') is [var path, var size, var time, var mark])
            {
                files[path] = (long.Parse(size, CultureInfo.InvariantCulture), long.Parse(time, CultureInfo.InvariantCulture), mark);
            }
        }
    }

    /// <summary>The mark of data, which no other data has.</summary>
    public static string Of(ReadOnlySpan<byte> data) => Convert.ToHexStringLower(SHA256.HashData(data).AsSpan(0, 16));

    /// <summary>One mark for all these texts.</summary>
    public static string Of(IEnumerable<string> texts) => Of(Encoding.UTF8.GetBytes(string.Join('\n', texts)));

    /// <summary>
    /// One mark for all these files, and for all files in these folders but the hidden ones, which editors and systems leave there. It also changes when a
    /// missing file appears.
    /// </summary>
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
                    .Select(PathAndMark));
            }
            else
            {
                marks.Add(File.Exists(full) ? PathAndMark(new FileInfo(full)) : $"no {path}");
            }
        }

        return Of(marks);
    }

    public void Save()
    {
        if (isChanged)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(listPath)!);
            File.WriteAllLines(listPath, files.Select(static file =>
                string.Create(CultureInfo.InvariantCulture, $"{file.Key}\t{file.Value.Size}\t{file.Value.Time}\t{file.Value.Mark}")));
        }
    }

    private string PathAndMark(FileInfo file)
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
