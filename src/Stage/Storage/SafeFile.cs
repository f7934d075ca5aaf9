namespace Stagecraft;

/// <summary>Files of the player that must never be half written or lost.</summary>
public static class SafeFile
{
    /// <summary>Writes beside the old file, then swaps.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string fresh = path + ".new";
        using (FileStream stream = new(fresh, FileMode.Create, FileAccess.Write))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }

        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Gives a damaged file another name, under which nobody overwrites it. Returns the name.</summary>
    public static string SetAside(string path)
    {
        for (int i = 1; ; i++)
        {
            string aside = $"{path}.damaged-{i}";
            if (!File.Exists(aside))
            {
                File.Move(path, aside);
                return Path.GetFileName(aside);
            }
        }
    }
}
