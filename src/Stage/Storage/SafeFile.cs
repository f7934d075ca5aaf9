namespace Stagecraft;

/// <summary>Files of the player that must never be half written or lost.</summary>
public static class SafeFile
{
    /// <summary>Writes a new file beside the old one, then swaps them.</summary>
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
    /// <param name="replacement">A file that takes its place in the same moment.</param>
    public static string SetAside(string path, string? replacement = null)
    {
        string aside = FreeName(path, "damaged");
        if (replacement == null)
        {
            File.Move(path, aside);
        }
        else
        {
            File.Replace(replacement, path, aside);
        }

        return Path.GetFileName(aside);
    }

    /// <summary>A name that no file has yet, such as save.before-1 for a file "save".</summary>
    /// <param name="word">Says what becomes of the file.</param>
    public static string FreeName(string path, string word)
    {
        int number = 1;
        while (File.Exists($"{path}.{word}-{number}"))
        {
            number++;
        }

        return $"{path}.{word}-{number}";
    }
}
