using System.Text.Json;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The database in a data folder, and beside it a copy of the last one that passed its check. A damaged one is set aside, never deleted.
/// </summary>
/// <param name="folder">The folder of both files.</param>
/// <param name="tell">Runs with what the player must know about a damaged database.</param>
internal sealed class SaveFile(string folder, Action<Mishap>? tell)
{
    private const string DatabaseName = "server.db";

    private readonly string path = Path.Combine(folder, DatabaseName);
    private readonly string copy = Path.Combine(folder, DatabaseName + ".good");

    /// <summary>Whether the database was opened before. If it is missing afterwards, its drive is gone, and no new game must begin.</summary>
    private bool wasOpen;

    public bool IsGone => wasOpen && !File.Exists(path);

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

    /// <summary>Opens the database. It fails if the folder takes no changes; see <see cref="Database.IsStorageFault"/>.</summary>
    public Database Open()
    {
        if (IsGone)
        {
            throw new IOException($"{path} is gone.");
        }

        Directory.CreateDirectory(folder);
        RequireWritable();

        if (File.Exists(path))
        {
            // An empty file is the beginning of a new game. But if there is a copy, the file has held a game and is damaged.
            bool isNewGame = new FileInfo(path).Length == 0 && !File.Exists(copy);
            if (!isNewGame && Examine(path) is { } damage)
            {
                Recover(damage);
            }
        }
        else if (File.Exists(copy))
        {
            // The player has deleted the database to begin a new game. Its copy is put aside, because the copy of the new game would replace it.
            File.Move(copy, path + ".before", overwrite: true);
        }

        var database = new Database(path);
        RenewCopy(database);
        wasOpen = true;
        return database;
    }

    /// <summary>
    /// Renews the copy. It also moves the newest changes, which SQLite keeps in a second file, into the database itself, so that a player who saves only
    /// that one has everything.
    /// </summary>
    public void BackUp(Database database)
    {
        RenewCopy(database);
        try
        {
            database.Do("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch (SqliteException fault)
        {
            Log.Warn($"The newest changes stay beside {path}: {fault.Message}");
        }
    }

    /// <summary>Replaces the copy, but only with a database that passes the check and has an account to lose.</summary>
    public void RenewCopy(Database database)
    {
        string fresh = copy + ".new";
        try
        {
            File.Delete(fresh);
            database.Do("VACUUM INTO $0", fresh);

            // SQLite notes the last account's key in this table when the first account is made.
            bool hasAccount = database.Ask("SELECT 1 FROM sqlite_sequence", [], static _ => true).Count > 0;
            if (hasAccount && Examine(fresh) == null)
            {
                // SQLite leaves it to the system when the fresh copy reaches the disk. A power cut must not find the old one gone and the fresh one half
                // there.
                using (SafeFileHandle written = File.OpenHandle(fresh, access: FileAccess.ReadWrite))
                {
                    RandomAccess.FlushToDisk(written);
                }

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

            (int Owner, string Name)[] unreadable = StoredRecord.Unreadable(database);
            return unreadable.Length == 0 ? null : new Damage($"record {unreadable[0].Name} of {unreadable[0].Owner} can't be read", unreadable);
        }
        catch (SqliteException fault) when (!Database.IsStorageFault(fault))
        {
            return new Damage(fault.Message, []);
        }
    }

    /// <summary>
    /// Refuses a file that can't be written, before SQLite opens it. SQLite would give its two helper files the same rights, and they would keep them
    /// after the player has made the file writable again. Helper files that are left over from such a time are made writable here.
    /// </summary>
    private void RequireWritable()
    {
        if (File.Exists(path))
        {
            File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
        }

        foreach (FileInfo helper in new FileInfo[] { new($"{path}-wal"), new($"{path}-shm") })
        {
            if (helper is { Exists: true, IsReadOnly: true })
            {
                helper.IsReadOnly = false;
            }
        }
    }

    /// <summary>Sets the damaged database aside, and puts in its place the best that is left of it. The player is told what that is.</summary>
    private void Recover(Damage damage)
    {
        // The replacement is complete before the damaged file is moved, so that a full disk can't leave the player without either.
        string fresh = path + ".new";
        bool hasCopy = File.Exists(copy) && Examine(copy) == null;
        string message;
        if (hasCopy)
        {
            File.WriteAllBytes(fresh, File.ReadAllBytes(copy));
            message = "mishap_save_restored";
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

        // SQLite's two helper files belong to the damaged database, and a copy that wasn't used is damaged too.
        string[] useless = hasCopy ? [$"{path}-wal", $"{path}-shm"] : [$"{path}-wal", $"{path}-shm", copy];
        foreach (string file in useless.Where(File.Exists))
        {
            SafeFile.SetAside(file);
        }

        // There must be a database at any moment. Without one, the next start would begin a new game.
        string aside = Path.Combine(folder, SafeFile.SetAside(path, replacement: fresh));
        Log.Error($"{path} is damaged and was set aside as {aside}: {damage.Finding}");
        tell?.Invoke(new Mishap(message, aside));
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
