using Stagecraft;

namespace Hollin.TovRPG;

// A download run: fetch what is listed, unpack the version's archives, clear away older versions.
public sealed partial class Tov_PatchManager
{
    /// <summary>Whether a run is under way.</summary>
    [State]
    public bool patchStart;

    /// <summary>Whether the last run has ended. <see cref="kPatchSystem.Problem"/> tells how.</summary>
    [State]
    public bool patchDone;

    /// <summary>Which file is on its way, from 1, and how many there are.</summary>
    [State]
    public int progressCount, progressTotal;

    /// <summary>Is called while a file comes, with the part of it that is there, from 0 to 1.</summary>
    [State]
    public Action<float>? downloadProgress;

    /// <summary>Is called when a file begins, with its place among <see cref="downloadFiles"/>, from 0.</summary>
    [State]
    public Action<int>? actionBeginDownload;

    public void DowloadStart()
    {
        if (patchStart)
        {
            Log.Error("patch started");
            return;
        }

        patchStart = true;
        StartRoutine(DownloadPatchFile());
    }

    /// <summary>The part of all megabytes that has come, from 0 to 1.</summary>
    /// <param name="progress">The part of the present file that has come, from 0 to 1.</param>
    public float WholeProgress(float progress)
    {
        if (!patchStart || downloadFiles.ElementAtOrDefault(progressCount - 1) is not { } current)
        {
            return 0;
        }

        float all = downloadFiles.Sum(static file => file.fileSize);
        float before = downloadFiles.Take(progressCount - 1).Sum(static file => file.fileSize);
        return all > 0 ? (before + (current.fileSize * progress)) / all : 0;
    }

    protected override void DownloadProgress(float progress) => downloadProgress?.Invoke(progress);

    private IEnumerator<Wait> DownloadPatchFile()
    {
        patchDone = false;
        progressTotal = downloadFiles.Count;
        Problem = Try(PrepareFolders);
        for (int i = 0; i < downloadFiles.Count && Problem == PatchProblem.None; i++)
        {
            actionBeginDownload?.Invoke(i);
            progressCount = i + 1;
            yield return Wait.For(StartRoutine(downloadAsset(downloadFiles[i].path, downloadFiles[i].filename, patchVersionPath)));
        }

        // Even a run that has nothing to fetch lasts longer than the frame in which it was started, so nobody misses its end.
        yield return Wait.Frame;
        if (Problem == PatchProblem.None)
        {
            string[] archives = Archives();
            var faults = new List<string>();
            Task<PatchProblem[]> unpacking = Outside(() => archives.Select(archive => PatchArchive.Unpack(archive, bundlePath, faults)).ToArray());
            yield return Wait.For(unpacking);
            faults.ForEach(Log.Error);
            Problem = unpacking.Result.FirstOrDefault(static problem => problem != PatchProblem.None);
        }

        if (Problem == PatchProblem.None)
        {
            Problem = Try(() => File.Delete(MarkPath));
            DropOldVersions();
        }

        patchStart = false;
        patchDone = true;
    }

    /// <summary>Makes the folders of the run, and the file that marks it as unfinished until its end.</summary>
    private void PrepareFolders()
    {
        Directory.CreateDirectory(bundlePath);
        Directory.CreateDirectory(patchVersionPath);
        File.WriteAllText(MarkPath, version);
    }

    /// <summary>The archives of this version that have come.</summary>
    private string[] Archives() =>
        [.. Directory.EnumerateFiles(patchVersionPath).Where(static file => file.EndsWith(ArchiveEnding, StringComparison.Ordinal))];

    /// <summary>The folders of older versions.</summary>
    private string[] OldVersions() =>
        [.. Directory.EnumerateDirectories(PatchFilePath).Where(folder => folder != bundlePath && folder != patchVersionPath)];

    private void DropOldVersions()
    {
        foreach (string folder in OldVersions())
        {
            Try(() => Directory.Delete(folder, recursive: true));
        }
    }

    /// <summary>Changes something in the player's folder, and logs and returns what went wrong, if anything did.</summary>
    private static PatchProblem Try(Action change)
    {
        try
        {
            change();
            return PatchProblem.None;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The content folder can't be changed: {fault.Message}");
            return PatchProblem.Storage;
        }
    }
}
