using System.Diagnostics;
using Hollin.TovRPG;
using Stagecraft;

/// <summary>What kept a download from coming to its end.</summary>
public enum PatchProblem
{
    None,

    /// <summary>The content server can't be reached, or doesn't have what it should.</summary>
    Connection,

    /// <summary>The player's disk doesn't take it.</summary>
    Storage,

    /// <summary>It came, but is of no use.</summary>
    Damage,
}

/// <summary>Fetches files from the content server into the player's folder, one at a time.</summary>
public abstract class kPatchSystem : Component
{
    /// <summary>Milliseconds for which a frame may wait for transfers. Without that, each file would take at least one frame, however small it is.</summary>
    private const double LongestWait = 8;

    /// <summary>Address of the content server; the game server tells the real one.</summary>
    public string url = "http://127.0.0.1:8080/content";

    /// <summary>The folder for the content, in that of the player.</summary>
    public string assetPath = "AssetData";

    /// <summary>Takes one file in each frame. A game without a window then counts the same frames on every machine.</summary>
    [State]
    public bool filePerFrame;

    private Download? download;
    private long frame, frameBegan;

    public string PatchFilePath => Path.Combine(Stage.Setup.DataFolder ?? Path.GetTempPath(), assetPath);

    /// <summary>What ended the last download.</summary>
    public PatchProblem Problem { get; protected set; }

    /// <param name="asset">Below the content address.</param>
    /// <param name="fileName">Under which it is kept.</param>
    /// <param name="path">The folder for it.</param>
    public IEnumerator<Wait> downloadAsset(string asset, string fileName, string path)
    {
        download ??= new Download();
        string address = $"{url}/{asset}";
        string file = Path.Combine(path, fileName);
        download.Progress = 0;
        Task<string?> transfer = Outside(() => save(download.Fetch(address).GetAwaiter().GetResult(), file));
        if (filePerFrame)
        {
            yield return Wait.Frame;
        }

        while (!ComesNow(transfer))
        {
            DownloadProgress(download.Progress);
            yield return Wait.Frame;
        }

        if (transfer.IsCompletedSuccessfully)
        {
            Log.Info("Success");
            Problem = TellSaved(file, transfer.Result);
        }
        else
        {
            Log.Error($"Error while Downloading Data: {asset}: {transfer.Exception?.GetBaseException().Message}");
            Problem = PatchProblem.Connection;
        }

        EndFileDownload(Problem == PatchProblem.None);
    }

    /// <summary>A download has ended, and its file is in its place or not.</summary>
    protected virtual void EndFileDownload(bool success)
    {
    }

    /// <param name="progress">Of the file that is on its way, 0 to 1.</param>
    protected virtual void DownloadProgress(float progress)
    {
    }

    /// <summary>Does something off the main thread. Without a window no frame runs meanwhile.</summary>
    protected Task<T> Outside<T>(Func<T> work) => Stage.Outside.Track(Task.Run(work));

    /// <summary>Whether the work is over, or ends while this frame has time for it.</summary>
    protected bool ComesNow(Task work)
    {
        if (frame != Stage.Clock.Frame)
        {
            (frame, frameBegan) = (Stage.Clock.Frame, Stopwatch.GetTimestamp());
        }

        double left = LongestWait - Stopwatch.GetElapsedTime(frameBegan).TotalMilliseconds;
        return Task.WaitAny([work], (int)Math.Max(0, left)) == 0;
    }

    protected override void OnDestroyed() => download?.Dispose();

    /// <summary>There is always either the whole file or none. Gives what went wrong.</summary>
    private static string? save(byte[] data, string path)
    {
        try
        {
            // Not flushed, which holds up a slow disk a hundred times: an archive that a power cut damages is fetched again.
            string fresh = path + ".new";
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(fresh, data);
            File.Move(fresh, path, overwrite: true);
            return null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return fault.Message;
        }
    }

    private static PatchProblem TellSaved(string path, string? fault)
    {
        string shown = path.Replace('/', '\\');
        if (fault == null)
        {
            Log.Info($"Saved Data to: {shown}");
            return PatchProblem.None;
        }

        Log.Warn($"Failed To Save Data to: {shown}");
        Log.Warn($"Error: {fault}");
        return PatchProblem.Storage;
    }
}
