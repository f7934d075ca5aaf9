using Stagecraft;

namespace Hollin.TovRPG;

// Finds out what has to be fetched: asks for the list of the version's files (CheckFileInfo), takes over the packages that older versions share with it
// (TakeOver), and deletes those that are damaged (DropDamaged). At the end either actionCheckDownSize or actionCheckFailed runs.
public sealed partial class Tov_PatchManager
{
    /// <summary>Whether the list has been asked for and hasn't come yet.</summary>
    [State]
    public bool checkversion;

    /// <summary>Is called with the megabytes that are missing, once the list has come.</summary>
    [State]
    public Action<float>? actionCheckDownSize;

    /// <summary>Runs in place of <see cref="actionCheckDownSize"/> when there is no list that can be read, or when packages were damaged.</summary>
    [State]
    public Action? actionCheckFailed;

    /// <summary>Takes the version that the server has named, and asks for the list of its files. No run may be under way.</summary>
    public void CheckFileInfo()
    {
        UseServerVersion();

        // The end of an earlier run doesn't count for what follows.
        patchDone = false;
        checkversion = true;
        StartRoutine(downloadAsset(ServerPath(ListName), ListName, patchVersionPath));
    }

    /// <summary>Goes on with the check when the list has come. The files of a download run end here too, but need nothing more.</summary>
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

        yield return Wait.For(Stage.Outside.ScriptsWaitFor(Task.Run(TakeOver)));

        // After a run that was cut off, the next one unpacks everything anew, so there is nothing to check.
        if (!IsUnfinished && Archives() is [_, ..] archives)
        {
            Task<string[]> damaged = Outside(() => archives.Where(archive => !PatchArchive.IsUnpackedIn(archive, bundlePath)).ToArray());
            yield return Wait.For(damaged);
            Problem = DropDamaged(damaged.Result);
        }

        // If packages are damaged, the player is told that first. The next check finds that their deleted archives are missing. A list that can't be read sets
        // the problem too.
        float size = Problem == PatchProblem.None ? CheckDownloadSize(ReadList()) : 0;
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
    /// Deletes damaged archives, and returns what the player is to be told, if there were any. A package without its archive counts as missing, so the
    /// next check has it fetched again. If one can't be deleted, that is what the player has to know.
    /// </summary>
    private static PatchProblem DropDamaged(string[] archives)
    {
        PatchProblem problem = archives.Length > 0 ? PatchProblem.Damage : PatchProblem.None;
        foreach (string archive in archives)
        {
            Log.Warn($"What was unpacked from {archive} is damaged.");
            if (Try(() => File.Delete(archive)) != PatchProblem.None)
            {
                problem = PatchProblem.Storage;
            }
        }

        return problem;
    }
}
