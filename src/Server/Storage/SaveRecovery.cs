using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// Looks after a save before it is opened. If it is missing or damaged, the best that is left takes its place. If somebody has put it in the place of another
/// one, that one is kept.
/// </summary>
/// <param name="place">Where the save lies in its folder, with its copy beside it.</param>
/// <param name="path">The file with the save. It lies elsewhere if there is a link in its place.</param>
/// <param name="tell">Runs with what the player must know.</param>
internal sealed class SaveRecovery(string place, string path, Action<Mishap>? tell)
{
    /// <summary>The words in the names of kept saves. One of the second kind has come while the program ended, so the player doesn't know of it yet.</summary>
    public const string Replaced = "before", Untold = "untold";

    private readonly string copy = SaveFile.CopyOf(place);

    private string Folder => Path.GetDirectoryName(place)!;

    /// <summary>Where a save is kept that wasn't played on, and which name it must have to be played.</summary>
    public static Mishap About(string kept, string key) => new(key, kept, Value: Path.GetFileNameWithoutExtension(kept));

    public void Run()
    {
        if (FindDamage() is { } damage)
        {
            if (damage != ClosedSave.Empty || File.Exists(copy) || FindReplaced() != null)
            {
                Recover(damage);
            }
            else if (HasKeptFiles())
            {
                // In a new folder, an empty file is just the beginning of a new game.
                tell?.Invoke(new Mishap("mishap_save_gone", Folder));
            }
        }

        KeepFormerSave();
    }

    /// <summary>Tells the player of saves that came while the program ended the last time.</summary>
    public void TellOfLateSaves()
    {
        foreach (string late in Directory.GetFiles(Path.GetDirectoryName(path)!, $"{Path.GetFileName(path)}.{Untold}-*"))
        {
            string kept = SafeFile.FreeName(path, Replaced);
            File.Move(late, kept);
            tell?.Invoke(About(kept, "mishap_save_second"));
        }
    }

    /// <summary>Checks the save. One without an account counts as empty if its copy has one, unless that was deleted in the game.</summary>
    private ClosedSave.Damage? FindDamage()
    {
        ClosedSave.Damage? damage = ClosedSave.Examine(path);
        bool hasLostAccount = damage == null && !ClosedSave.HasAccount(path) && ClosedSave.HasAccount(copy) && !ClosedSave.GoesOnFrom(copy, path);
        return hasLostAccount ? ClosedSave.Empty : damage;
    }

    /// <summary>Of the saves that were replaced and can still be played, the one that was played last.</summary>
    private string? FindReplaced() => KeptFiles(Replaced)
        .OrderByDescending(File.GetLastWriteTimeUtc)
        .FirstOrDefault(static file => ClosedSave.IsPlayable(file) && ClosedSave.HasAccount(file));

    /// <summary>Whether something was kept of former saves, even if it can't be played.</summary>
    private bool HasKeptFiles() => KeptFiles("*").Any();

    /// <summary>
    /// The files that were kept of former saves. What was replaced during play or set aside as damaged lies beside the file itself, which is elsewhere if there
    /// is a link in its place.
    /// </summary>
    private IEnumerable<string> KeptFiles(string word) =>
        new[] { place, path }.SelectMany(save => Directory.GetFiles(Path.GetDirectoryName(save)!, $"{Path.GetFileName(save)}.{word}-*"));

    /// <summary>
    /// Keeps the copy of another save than the one that lies here now. The player or a program that copies files has put this one here, an older state or an
    /// account from elsewhere, and the copy is what is left of the save before.
    /// </summary>
    private void KeepFormerSave()
    {
        if (new FileInfo(copy) is not { Exists: true, Length: > 0 } || ClosedSave.GoesOnFrom(copy, path))
        {
            return;
        }

        bool isOlder = ClosedSave.GoesOnFrom(path, copy);
        string kept = SafeFile.FreeName(place, Replaced);
        File.Move(copy, kept);
        Log.Info($"Another save lies in {path} now. The one before was kept as {kept}.");

        // The copies of older versions have no marks, so nothing tells whether they belong to the save.
        if (ClosedSave.Ask(kept, static database => database.HasAccount && database.LastMark != null))
        {
            // Whoever puts the newer save back, as an earlier start has advised, must not read the same advice again.
            string other = ClosedSave.AreRelated(path, kept) ? "mishap_save_turn" : "mishap_save_other";
            tell?.Invoke(About(kept, isOlder ? "mishap_save_older" : other));
        }
    }

    /// <summary>Puts the best that is left in the place of a save that is damaged or missing, and tells the player what that is.</summary>
    private void Recover(ClosedSave.Damage damage)
    {
        // The replacement is complete before the damaged file is moved, so that a full disk can't leave the player without either.
        string fresh = path + ".new";
        bool isMissing = !File.Exists(path);
        string? good = ClosedSave.IsPlayable(copy) ? copy : null;
        if (damage.Records.Length == 0)
        {
            // A save that was replaced is an older state or another account. So it doesn't count while most of this one can still be read.
            good ??= FindReplaced();
        }

        string message;
        if (good != null)
        {
            File.WriteAllBytes(fresh, File.ReadAllBytes(good));
            message = isMissing ? "mishap_save_missing" : "mishap_save_restored";
        }
        else if (damage.Records.Length > 0)
        {
            WriteWithout(damage.Records, fresh);
            message = "mishap_save_in_part";
        }
        else
        {
            // For SQLite an empty file is an empty database.
            File.WriteAllBytes(fresh, []);
            message = "mishap_save_lost";
        }

        // The files that SQLite has left beside the damaged database are of no use without it, and a copy that wasn't used is damaged too.
        string[] useless = [$"{path}-journal", $"{path}-wal", $"{path}-shm", .. good == copy ? [] : new[] { copy }];
        string aside = "";
        foreach (string file in useless.Where(File.Exists))
        {
            aside = Path.Combine(Path.GetDirectoryName(file)!, SafeFile.SetAside(file));
        }

        if (isMissing)
        {
            File.Move(fresh, path);
            Log.Error($"{path} was missing, and what was left has taken its place.");
        }
        else
        {
            // There must be a database at any moment. Without one, the next start would know nothing of the damage.
            aside = Path.Combine(Path.GetDirectoryName(path)!, SafeFile.SetAside(path, replacement: fresh));
            Log.Error($"{path} is damaged and was set aside as {aside}: {damage.Finding}");
        }

        // Nothing is kept of a save that was only missing.
        tell?.Invoke(new Mishap(message, isMissing && good != null ? "" : aside));
    }

    /// <summary>Writes the database anew, without the records that can't be read.</summary>
    private void WriteWithout((int Owner, string Name)[] records, string fresh)
    {
        File.WriteAllBytes(fresh, File.ReadAllBytes(path));
        using var rest = Database.AsItIs(fresh);
        Array.ForEach(records, record => rest.Do("DELETE FROM part WHERE owner = $0 AND name = $1", record.Owner, record.Name));
    }
}
