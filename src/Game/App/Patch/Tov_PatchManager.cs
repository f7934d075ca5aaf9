using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Brings the content of the server's version onto the machine: finds out what is missing, fetches it, unpacks it. Whatever was fetched stays, so
/// an interrupted download goes on where it stopped.
/// </summary>
public sealed partial class Tov_PatchManager : kPatchSystem
{
    private const string ListName = "versionInfo";
    private const string ArchiveEnding = ".zip";

    /// <summary>The folder below that of a version on the content server. There could be one for each kind of device, but all clients use this one.</summary>
    public string platform = "Android";

    /// <summary>The versions of client and content in one text, such as "100-007".</summary>
    [State]
    public string version = "";

    /// <summary>The folder with the list and the archives of the version. Before the server has named one, it is the folder above.</summary>
    [State]
    public string patchVersionPath = "";

    /// <summary>The folder with the unpacked packages.</summary>
    [State]
    public string bundlePath = "";

    /// <summary>Whether the list has been asked for and hasn't come yet.</summary>
    [State]
    public bool checkversion;

    /// <summary>The files that the next run fetches.</summary>
    [State]
    public List<DownloadFile> downloadFiles = [];

    /// <summary>Is called with the megabytes that are missing, once the list has come.</summary>
    [State]
    public Action<float>? actionCheckDownSize;

    /// <summary>Runs in place of <see cref="actionCheckDownSize"/> when there is no list, or none that can be read.</summary>
    [State]
    public Action? actionCheckFailed;

    /// <summary>Whether a run was cut off before everything was unpacked. The packages may then be of two versions.</summary>
    public bool IsUnfinished => File.Exists(MarkPath);

    /// <summary>Key of the text that tells the player about <see cref="kPatchSystem.Problem"/>.</summary>
    public string ProblemText => Problem switch
    {
        PatchProblem.Storage => "title_download_unsaved",
        PatchProblem.Damage => "title_download_damaged",
        _ => MessageKey.ServerOutOfReach,
    };

    /// <summary>A file that exists while a run is under way. It has the version in it.</summary>
    private string MarkPath => Path.Combine(PatchFilePath, "unfinished");

    /// <summary>
    /// Forgets the version, so that the folders are those from before the server has named one. A run that is under way still needs them, so then this
    /// does nothing.
    /// </summary>
    public void Reset()
    {
        if (patchStart)
        {
            return;
        }

        patchVersionPath = PatchFilePath;
        bundlePath = Path.Combine(PatchFilePath, "bundles");
        Tov_AssetLoader.Instance.bundlePath = bundlePath;
    }

    /// <summary>Takes the version that the server has named, and asks for the list of its files. No run may be under way.</summary>
    public void CheckFileInfo()
    {
        UseServerVersion();
        patchDone = false;
        checkversion = true;
        StartRoutine(downloadAsset(ServerPath(ListName), ListName, patchVersionPath));
    }

    /// <summary>
    /// Lists the files that the version's folder lacks, and returns their megabytes. A client that is too old gets none, since it has to be updated
    /// first. If the list is damaged, <see cref="kPatchSystem.Problem"/> says so.
    /// </summary>
    public float CheckDownloadSize(string versionFile)
    {
        ListFiles(versionFile, name => !File.Exists(Path.Combine(patchVersionPath, name)));
        return downloadFiles.Sum(static file => file.fileSize);
    }

    /// <summary>Lists every file of the version, to replace whatever may be damaged, and returns their number.</summary>
    public int ForcePatchAllFile()
    {
        UseServerVersion();
        ListFiles(ReadList(), static _ => true);
        return downloadFiles.Count;
    }

    protected override void OnCreated() => Reset();

    protected override void EndFileDownload(bool success)
    {
        if (!checkversion)
        {
            return;
        }

        checkversion = false;
        StartRoutine(FinishCheck(success));
    }

    /// <summary>Tells what has to be fetched, once it is known which files are there and sound.</summary>
    private IEnumerator<Wait> FinishCheck(bool hasList)
    {
        if (!hasList)
        {
            actionCheckFailed?.Invoke();
            yield break;
        }

        yield return Wait.For(Stage.Outside.Track(Task.Run(TakeOver)));
        if (!IsUnfinished && Archives() is [_, ..] archives)
        {
            Task<string[]> damaged = Outside(() => archives.Where(archive => !PatchArchive.IsUnpackedIn(archive, bundlePath)).ToArray());
            yield return Wait.For(damaged);
            Problem = DropDamaged(damaged.Result);
            if (Problem != PatchProblem.None)
            {
                // The player hears of it first, and the check that follows fetches what was deleted.
                actionCheckFailed?.Invoke();
                yield break;
            }
        }

        float size = CheckDownloadSize(ReadList());
        if (Problem == PatchProblem.None)
        {
            actionCheckDownSize?.Invoke(size);
        }
        else
        {
            actionCheckFailed?.Invoke();
        }
    }

    /// <summary>
    /// Moves the archives of packages that haven't changed from older versions' folders to this one's, so that they needn't be fetched. One that can't
    /// be moved is fetched.
    /// </summary>
    private void TakeOver()
    {
        if (!Wire.TryRead(ReadList(), out PatchList? list) || list.FileList is not [{ } group, ..])
        {
            return;
        }

        string[] older = OldVersions();
        foreach (PatchFileInfo file in group.FileList.Where(static file => file.HasPlainName))
        {
            string place = Path.Combine(patchVersionPath, file.filename);
            IEnumerable<string> candidates = older.Select(folder => Path.Combine(folder, file.filename));
            if (!File.Exists(place) && candidates.FirstOrDefault(archive => PatchArchive.Holds(archive, file.version)) is { } same)
            {
                Try(() => File.Move(same, place));
            }
        }
    }

    /// <summary>
    /// Deletes damaged archives, and returns what the player is to be told, if there were any: a disk on which one of them can't be deleted matters most. A
    /// package without its archive counts as missing, so the next check has it fetched again.
    /// </summary>
    private static PatchProblem DropDamaged(string[] archives)
    {
        bool areDeleted = true;
        foreach (string archive in archives)
        {
            Log.Warn($"What was unpacked from {archive} is damaged.");
            areDeleted &= Try(() => File.Delete(archive)) == PatchProblem.None;
        }

        return archives.Length == 0 ? PatchProblem.None : areDeleted ? PatchProblem.Damage : PatchProblem.Storage;
    }

    private void UseServerVersion()
    {
        Tov_GameManager manager = Tov_GameManager.Instance;
        version = string.Create(CultureInfo.InvariantCulture, $"{manager.versionCode}-{manager.cdnVersion:000}");
        patchVersionPath = Path.Combine(PatchFilePath, version);
    }

    private string ServerPath(string file) => $"{version}/{platform}/{Uri.EscapeDataString(file)}";

    /// <summary>Reads the version's list of files. Without one the text is empty, which counts as a damaged list.</summary>
    private string ReadList()
    {
        try
        {
            return File.ReadAllText(Path.Combine(patchVersionPath, ListName));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The list of the content can't be read: {fault.Message}");
            return "";
        }
    }

    /// <summary>Fills <see cref="downloadFiles"/> from the text of a version's list.</summary>
    private void ListFiles(string text, Func<string, bool> isWanted)
    {
        downloadFiles = [];
        Problem = PatchProblem.None;
        if (!Wire.TryRead(text, out PatchList? list) || list.FileList is not [{ } group, ..])
        {
            Log.Error("The list of the content is damaged.");
            Problem = PatchProblem.Damage;
            return;
        }

        if (Tov_GameManager.Instance.versionCode < list.appVersion)
        {
            return;
        }

        foreach (PatchFileInfo file in group.FileList)
        {
            if (!file.HasPlainName)
            {
                Log.Error($"The list of the content names '{file.filename}', which is no plain file name.");
            }
            else if (isWanted(file.filename))
            {
                downloadFiles.Add(new DownloadFile(ServerPath(file.filename), file.filename, file.size));
            }
        }
    }
}
