namespace Hollin.TovRPG;

/// <summary>What a version of the content consists of: the file "versionInfo" of the content server.</summary>
public sealed class PatchList
{
    /// <summary>The client that the content is made for. An older one gets nothing.</summary>
    public int appVersion;

    /// <summary>The megabytes of all files. Reserved: nothing reads it.</summary>
    public string TotalSize;

    /// <summary>The groups of files. Only the first one is used.</summary>
    public PatchInfo[] FileList;
}

/// <summary>A group of files.</summary>
public sealed class PatchInfo
{
    /// <summary>The megabytes of the group. Reserved: nothing reads it.</summary>
    public string FileSize;
    public PatchFileInfo[] FileList;
}

/// <summary>An archive with one package in it.</summary>
public sealed class PatchFileInfo
{
    public string filename;

    /// <summary>The CRC-32 of the archive's unpacked content. It changes whenever the content does.</summary>
    public int version;

    /// <summary>The file's size in megabytes.</summary>
    public float size;

    /// <summary>
    /// Whether the file stays in its folder on every system. A name with a slash, a backslash or a drive could lead out of it, and so could one of nothing
    /// but dots.
    /// </summary>
    public bool HasPlainName => filename.Trim('.').Length > 0 && filename.IndexOfAny(['/', '\\', ':', '\0']) < 0;
}

/// <summary>A file that is still to be fetched.</summary>
/// <param name="path">The file's path below the content address.</param>
/// <param name="filename">The file's name in the folder of the version.</param>
/// <param name="fileSize">The file's size in megabytes.</param>
public sealed record DownloadFile(string path, string filename, float fileSize);
