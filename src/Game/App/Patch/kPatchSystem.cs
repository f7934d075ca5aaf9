using System.Diagnostics;
using Hollin.TovRPG;
using Stagecraft;

/// <summary>Fetches files from the content server into the player's folder, one at a time.</summary>
public abstract class kPatchSystem : Component
{
    /// <summary>Milliseconds for which a frame may wait for transfers. Without that, each file would take at least one frame, however small it is.</summary>
    private const double LongestWait = 8;

    /// <summary>Address of the content server; the game server tells the real one.</summary>
    public string url = "http://127.0.0.1:8080/content";

    /// <summary>The folder for the content, inside the player's folder.</summary>
    public string assetPath = "AssetData";

    /// <summary>
    /// Whether each frame fetches one file, however quick the machine is. A game without a window then needs the same number of frames everywhere.
    /// </summary>
    [State]
    public bool filePerFrame;

    private Download? download;

    /// <summary>The last frame that waited for a transfer, and the stopwatch's time when it began to.</summary>
    private long frame, frameBegan;

    public string PatchFilePath => Path.Combine(Stage.Setup.DataFolder ?? Path.GetTempPath(), assetPath);

    /// <summary>What kept the last download from coming to its end, if anything did.</summary>
    public PatchProblem Problem { get; protected set; }

    /// <summary>Fetches a file and stores it. <see cref="Problem"/> then tells how that went.</summary>
    /// <param name="asset">The file's path below the content address.</param>
    /// <param name="fileName">The name under which the file is kept.</param>
    /// <param name="path">The folder in which the file is kept.</param>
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

        while (!EndsInThisFrame(transfer))
        {
            DownloadProgress(download.Progress);
            yield return Wait.Frame;
        }

        if (transfer.IsCompletedSuccessfully)
        {
            // The file has come. Whether it could be stored is told in the next line of the log.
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

    /// <summary>Runs at the end of each file's download, whether it has succeeded or not.</summary>
    protected virtual void EndFileDownload(bool success)
    {
    }

    /// <param name="progress">The part of the present file that has come, from 0 to 1.</param>
    protected virtual void DownloadProgress(float progress)
    {
    }

    /// <summary>Does some work off the main thread. Scripts play no frame until it is done.</summary>
    protected Task<T> Outside<T>(Func<T> work) => Stage.Outside.ScriptsWaitFor(Task.Run(work));

    protected override void OnDestroyed() => download?.Dispose();

    /// <summary>Waits for the work as long as a frame may, and tells whether it is done.</summary>
    private bool EndsInThisFrame(Task work)
    {
        if (frame != Stage.Clock.Frame)
        {
            frame = Stage.Clock.Frame;
            frameBegan = Stopwatch.GetTimestamp();
        }

        double left = LongestWait - Stopwatch.GetElapsedTime(frameBegan).TotalMilliseconds;
        return Task.WaitAny([work], (int)Math.Max(0, left)) == 0;
    }

    /// <summary>Writes a file so that nobody ever finds a part of it. Returns what went wrong, if anything did.</summary>
    private static string? save(byte[] data, string path)
    {
        try
        {
            // Only a power cut can damage the file, since it isn't flushed. That would take long on a slow disk, and a damaged archive is simply fetched again.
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

    /// <summary>Logs how the storing of a file went. The lines read the same on every system, so paths have backslashes everywhere.</summary>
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
