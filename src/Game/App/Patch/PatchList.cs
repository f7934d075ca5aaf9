namespace Hollin.TovRPG;

/// <summary>What a version of the content consists of: the file "versionInfo" of the content server.</summary>
public sealed class PatchList
{
    /// <summary>The client that the content is made for. An older one gets nothing.</summary>
    public int appVersion;

    public string TotalSize;

    /// <summary>Only the first group counts.</summary>
    public PatchInfo[] FileList;
}

/// <summary>A group of files.</summary>
public sealed class PatchInfo
{
    public string FileSize;
    public PatchFileInfo[] FileList;
}

/// <summary>An archive with one package in it.</summary>
public sealed class PatchFileInfo
{
    public string filename;

    /// <summary>The CRC-32 of what is packed in it.</summary>
    public int version;

    /// <summary>Megabytes.</summary>
    public float size;

    /// <summary>A name that leads out of the folder, or that only some systems take for a path, is none.</summary>
    public bool HasPlainName => filename.Length > 0 && filename.Trim('.').Length > 0 && filename.IndexOfAny(['/', '\\', ':', '\0']) < 0;
}

/// <summary>A file that is still to be fetched.</summary>
/// <param name="path">Below the content address.</param>
/// <param name="filename">In the folder of the version.</param>
/// <param name="fileSize">Megabytes.</param>
public sealed record DownloadFile(string path, string filename, float fileSize);
