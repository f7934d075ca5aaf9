using System.Text.Json;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The save: one file with all that belongs to the players, and beside it a copy that takes its place when it is missing or damaged. No file that may be the
/// last one with an account is ever deleted or overwritten. It gets a number instead.
/// </summary>
/// <param name="folder">The folder of both files.</param>
/// <param name="tell">Runs with what the player must know about a missing or damaged save.</param>
internal sealed class SaveFile(string folder, Action<Mishap>? tell) : IDisposable
{
    private const string DatabaseName = "server.db";

    /// <summary>What is found in a file that no game has been stored in.</summary>
    private static readonly Damage Empty = new("it is missing or empty", []);

    private readonly string path = Path.Combine(folder, DatabaseName);
    private readonly string copy = CopyIn(folder);

    /// <summary>
    /// The file that SQLite has open, wherever it lies by now. It must be closed after the database, since that would lose its lock on the file otherwise.
    /// </summary>
    private SafeFileHandle? opened;

    /// <summary>Whether the save was open and now there is neither the file nor its copy. Then its drive is gone, and no new game must begin.</summary>
    public bool IsGone => opened != null && !File.Exists(path) && !File.Exists(copy);

    public bool HasCopy => File.Exists(copy);

    /// <summary>
    /// Whether the open file still lies in its place. It may have been deleted, moved away or replaced, but not on Windows, which prevents that. The second look
    /// is for network drives, whose time of the last change may come in the middle of the first.
    /// </summary>
    private bool IsInPlace => OperatingSystem.IsWindows() || LooksInPlace || LooksInPlace;

    private bool LooksInPlace => File.GetLastWriteTimeUtc(path) == File.GetLastWriteTimeUtc(opened!);

    /// <summary>The latest day in a folder's database, if there is one that can be read.</summary>
    public static DateTime? LatestDay(string folder)
    {
        string path = Path.Combine(folder, DatabaseName);
        try
        {
            if (!File.Exists(path))
            {
                return null;
            }

            using var database = Database.AsItIs(path);
            var record = StoredRecord.Read(database, Call.Everybody, typeof(LatestDay));
            return record.IsNew ? null : ((LatestDay)record.Content).day;
        }
        catch (Exception fault) when (fault is SqliteException or JsonException)
        {
            return null;
        }
    }

    /// <summary>The version of a folder's save, if it is newer than this program. Such a save must be left alone.</summary>
    public static int? FindNewerVersion(string folder)
    {
        string path = Path.Combine(folder, DatabaseName);
        try
        {
            int version = SaveHeader.VersionOf(File.Exists(path) ? path : CopyIn(folder));
            return version > SaveVersion.Current ? version : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // Whoever opens the save finds out that it can't be read.
            return null;
        }
    }

    /// <summary>Opens the database. It fails if the folder takes no changes; see <see cref="Database.IsStorageFault"/>.</summary>
    public Database Open()
    {
        if (IsGone)
        {
            throw new IOException($"{path} is gone.");
        }

        if (FindNewerVersion(folder) is { } version)
        {
            throw new IOException($"{path} has version {version}, and this program only knows saves up to version {SaveVersion.Current}.");
        }

        Dispose();
        Directory.CreateDirectory(folder);
        RequireWritable();
        BrokenChange.DropForeign(path);
        Damage? damage = File.Exists(path) ? Examine(path) : Empty;

        // Without a copy, an empty file is the beginning of a new game.
        if (damage != null && (damage != Empty || HasCopy))
        {
            Recover(damage);
        }

        KeepFormerSave();
        var database = new Database(path);
        opened = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        RenewCopy(database);
        return database;
    }

    /// <summary>
    /// Puts the open database back in its place if somebody has deleted, moved or replaced the file. Returns whether that was so. Then the database must be
    /// opened anew. A file that lies there instead is kept under another name.
    /// </summary>
    public bool PutBack(Database database)
    {
        if (IsInPlace)
        {
            return false;
        }

        // A folder that is empty belongs to a drive that is gone. The save is still on that drive.
        if (!Directory.Exists(folder) || !Directory.EnumerateFileSystemEntries(folder).Any())
        {
            throw new IOException($"{folder} is gone.");
        }

        // The game may have left other files there since. But a file on a drive that was pulled out can't be read any more, and so this fails.
        RandomAccess.Read(opened!, new byte[1], fileOffset: 0);

        string fresh = path + ".new";
        WriteCopy(database, fresh);
        if (File.Exists(path))
        {
            File.Move(path, SafeFile.FreeName(path, "before"));
        }

        File.Move(fresh, path);
        Log.Warn($"{path} was deleted, moved or replaced during play, and has been put back.");
        return true;
    }

    /// <summary>Replaces the copy, but only with a database that passes the check and has an account to lose.</summary>
    public void RenewCopy(Database database)
    {
        string fresh = copy + ".new";
        try
        {
            // SQLite notes the last account's key in this table when the first account is made.
            if (database.Ask("SELECT 1 FROM sqlite_sequence", [], static _ => true).Count == 0)
            {
                return;
            }

            database.MarkCopy();
            WriteCopy(database, fresh);
            if (Examine(fresh) == null)
            {
                File.Move(fresh, copy, overwrite: true);
            }

            // A fresh copy that wasn't good enough is still there.
            File.Delete(fresh);
        }
        catch (Exception fault) when (fault is SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{copy} can't be written: {fault.Message}");
        }
    }

    /// <summary>Lets go of the file, after the database has been closed.</summary>
    public void Dispose() => opened?.Dispose();

    private static string CopyIn(string folder) => Path.Combine(folder, DatabaseName + ".good");

    /// <summary>Writes the whole database into another file, for good.</summary>
    private static void WriteCopy(Database database, string file)
    {
        File.Delete(file);
        database.Do("VACUUM INTO $0", file);

        // SQLite leaves it to the system when the file reaches the disk. A power cut must not find the old one gone and the new one half there.
        using SafeFileHandle written = File.OpenHandle(file, access: FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(written);
    }

    /// <summary>Checks a file. Returns null if it is sound.</summary>
    private static Damage? Examine(string file)
    {
        try
        {
            using var database = Database.AsItIs(file);
            if (database.Ask("PRAGMA quick_check", [], static row => row.GetString(0)) is [not "ok" and string finding, ..])
            {
                return new Damage(finding, []);
            }

            if (database.Ask("SELECT 1 FROM sqlite_master", [], static _ => true).Count == 0)
            {
                return Empty;
            }

            (int Owner, string Name)[] unreadable = StoredRecord.Unreadable(database);
            return unreadable.Length == 0 ? null : new Damage($"record {unreadable[0].Name} of {unreadable[0].Owner} can't be read", unreadable);
        }
        catch (SqliteException fault) when (!Database.IsStorageFault(fault))
        {
            return new Damage(fault.Message, []);
        }
    }

    /// <summary>Refuses a file that can't be written, before SQLite opens it. SQLite would only read it, and go on so after it has become writable.</summary>
    private void RequireWritable()
    {
        // This also refuses a folder in the file's place.
        if (Path.Exists(path))
        {
            File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
        }
    }

    /// <summary>
    /// Keeps the copy of another save than the one that lies here now. The player has put this one here, an older backup or an account from elsewhere, and
    /// the copy is what is left of the save before.
    /// </summary>
    private void KeepFormerSave()
    {
        if (HasCopy && !IsOwnCopy())
        {
            string kept = SafeFile.FreeName(path, "before");
            File.Move(copy, kept);
            Log.Info($"Another save lies in {path} now. The one before was kept as {kept}.");
        }
    }

    private bool IsOwnCopy()
    {
        try
        {
            using var other = Database.AsItIs(copy);
            using var own = Database.AsItIs(path);
            return other.LastMark is { } mark && own.KnowsMark(mark);
        }
        catch (SqliteException)
        {
            // The copy is damaged, or older than the marks.
            return false;
        }
    }

    /// <summary>Puts the best that is left in the place of a save that is damaged or missing, and tells the player what that is.</summary>
    private void Recover(Damage damage)
    {
        // The replacement is complete before the damaged file is moved, so that a full disk can't leave the player without either.
        string fresh = path + ".new";
        bool isMissing = !File.Exists(path);
        bool hasCopy = HasCopy && SaveHeader.VersionOf(copy) <= SaveVersion.Current && Examine(copy) == null;
        string message;
        if (hasCopy)
        {
            File.WriteAllBytes(fresh, File.ReadAllBytes(copy));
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
        string[] useless = [$"{path}-journal", $"{path}-wal", $"{path}-shm", .. hasCopy ? [] : new[] { copy }];
        string[] aside = [.. useless.Where(File.Exists).Select(file => SafeFile.SetAside(file))];
        if (isMissing)
        {
            File.Move(fresh, path);
            Log.Error($"{path} was missing, and what was left has taken its place.");
        }
        else
        {
            // There must be a database at any moment. Without one, the next start would know nothing of the damage.
            aside = [SafeFile.SetAside(path, replacement: fresh)];
            Log.Error($"{path} is damaged and was set aside as {aside[0]}: {damage.Finding}");
        }

        // Nothing is kept of a save that was only missing.
        tell?.Invoke(new Mishap(message, isMissing && hasCopy ? "" : Path.Combine(folder, aside[0])));
    }

    /// <summary>Writes the database anew, without the records that can't be read.</summary>
    private void WriteWithout((int Owner, string Name)[] records, string fresh)
    {
        File.WriteAllBytes(fresh, File.ReadAllBytes(path));
        using var rest = Database.AsItIs(fresh);
        Array.ForEach(records, record => rest.Do("DELETE FROM part WHERE owner = $0 AND name = $1", record.Owner, record.Name));
    }

    /// <param name="Finding">What was found, for the log.</param>
    /// <param name="Records">The records that can't be read, if all the rest is sound.</param>
    private sealed record Damage(string Finding, (int Owner, string Name)[] Records);
}
