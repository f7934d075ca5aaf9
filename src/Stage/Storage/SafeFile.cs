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
        for (int i = 1; ; i++)
        {
            string aside = $"{path}.damaged-{i}";
            if (!File.Exists(aside))
            {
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
        }
    }
}
