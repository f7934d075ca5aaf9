using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Brings the content of the server's version onto the machine: finds out what is missing, fetches it, unpacks it. Whatever was fetched stays, so
/// an interrupted download goes on where it stopped.
/// </summary>
public sealed partial class Tov_PatchManager : kPatchSystem
{
    /// <summary>The name of the list of a version's files, on the content server and in the folder of the version.</summary>
    public const string ListName = "versionInfo";

    private const string ArchiveEnding = ".zip";

    /// <summary>The folder on the content server, inside that of a version. There could be one for each kind of device, but all clients use this one.</summary>
    public const string PlatformFolder = "Android";

    /// <summary>The folder that the game asks for.</summary>
    public string platform = PlatformFolder;

    /// <summary>The versions of client and content in one text, such as "100-007".</summary>
    [State]
    public string version = "";

    /// <summary>The folder with the list and the archives of the version. Before the server has named a version, it is the folder above that.</summary>
    [State]
    public string patchVersionPath = "";

    /// <summary>The folder with the unpacked packages.</summary>
    [State]
    public string bundlePath = "";

    /// <summary>The files that the next download fetches.</summary>
    [State]
    public List<DownloadFile> downloadFiles = [];

    /// <summary>Whether a download was cut off before everything was unpacked. The packages may then be of two versions.</summary>
    public bool IsUnfinished => File.Exists(MarkPath);

    /// <summary>Key of the text that tells the player about <see cref="kPatchSystem.Problem"/>.</summary>
    public string ProblemText => Problem switch
    {
        PatchProblem.Storage => StorageFault.TextOfDownload(Stage),
        PatchProblem.Damage => "title_download_damaged",
        _ => MessageKey.ServerOutOfReach,
    };

    /// <summary>A file that exists while a download is under way. It has the version in it.</summary>
    private string MarkPath => Path.Combine(PatchFilePath, "unfinished");

    /// <summary>
    /// Forgets the folder of the version that the server has named, until it names one again. It does nothing during a download, which still needs the folder.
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
