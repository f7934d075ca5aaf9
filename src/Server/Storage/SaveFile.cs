using System.Text.Json;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The save: one file with all that belongs to the players, and beside it a copy that takes its place when it is missing or damaged. No file that may be the
/// last one with an account is ever deleted or overwritten. It gets a number instead.
/// <para>
/// Where two states differ, one with an account counts before one without. Otherwise the one that is being played counts, and at the start the one that lies
/// in the save's place. The player is told where the other one is kept, if it has anything that this one lacks.
/// </para>
/// </summary>
/// <param name="folder">The folder of both files.</param>
/// <param name="tell">Runs with what the player must know about a missing or damaged save.</param>
internal sealed class SaveFile(string folder, Action<Mishap>? tell) : IDisposable
{
    private const string DatabaseName = "server.db";

    /// <summary>What is found in a file that no game has been stored in.</summary>
    private static readonly Damage Empty = new("it is missing or empty", []);

    private readonly string copy = CopyIn(folder);

    /// <summary>The file with the save. It lies elsewhere if the player has put a link in its place.</summary>
    private string path = "";

    /// <summary>The drive on which the save was opened, or null before that.</summary>
    private string? drive;

    /// <summary>
    /// The file that SQLite has open, wherever it lies by now. It must be closed after the database, since that would lose its lock on the file otherwise.
    /// </summary>
    private SafeFileHandle? opened;

    /// <summary>All that the last change has left in the file. Whatever becomes of the files, it can be written again.</summary>
    private byte[] left = [];

    /// <summary>The memory for what the next change leaves.</summary>
    private byte[] spare = [];

    /// <summary>
    /// Where the save is kept that came last during play. While another computer plays the same synced save, its later states come again and again. They take
    /// the place of the first one, and the player is told only once.
    /// </summary>
    private string? other;

    /// <summary>Whether the save that was opened last has an account. As long as that is so, no other save takes its place.</summary>
    public bool IsPlayed { get; private set; }

    /// <summary>Whether the drive with the open save is gone. The save is still on it, so no other one must begin.</summary>
    public bool IsGone => drive != null && DriveOf(path) != drive;

    public bool HasCopy => File.Exists(copy);

    /// <summary>
    /// Whether the open file still lies in its place, as the last change has left it. On Windows nobody can delete or move it, but write into it. The second look
    /// is for network drives, whose time of the last change may come in the middle of the first.
    /// </summary>
    public bool IsUntouched => (OperatingSystem.IsWindows() || LooksInPlace || LooksInPlace) && HasOwnHead;

    private bool LooksInPlace => File.GetLastWriteTimeUtc(FileIn(folder)) == File.GetLastWriteTimeUtc(opened!);

    /// <summary>Whether the open file still begins with the numbers of the last change.</summary>
    private bool HasOwnHead
    {
        get
        {
            Span<byte> head = stackalloc byte[SaveHeader.Length];
            return RandomAccess.GetLength(opened!) == left.Length
                && RandomAccess.Read(opened!, head, fileOffset: 0) == head.Length
                && left.AsSpan().StartsWith(head);
        }
    }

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

            BrokenChange.DropForeign(path);
            using var database = Database.AsItIs(path);
            var record = StoredRecord.Read(database, Call.Everybody, typeof(LatestDay));
            return record.IsNew ? null : ((LatestDay)record.Content).day;
        }
        catch (Exception fault) when (fault is SqliteException or JsonException or IOException or UnauthorizedAccessException)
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

    /// <summary>Whether another program has a folder's save open. The folder's lock tells that sooner, but somebody may have deleted it.</summary>
    public static bool IsInUse(string folder)
    {
        try
        {
            string path = FileIn(folder);
            BrokenChange.DropForeign(path);
            _ = HasAccount(path);
            return false;
        }
        catch (SqliteException)
        {
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // Whoever opens the save finds out that it can't be read.
            return false;
        }
    }

    /// <summary>Opens the database. It fails if the folder takes no changes; see <see cref="Database.IsStorageFault"/>.</summary>
    public Database Open()
    {
        if (IsGone)
        {
            throw new IOException($"{path} is gone.");
        }

        path = FileIn(folder);
        if (!IsPlayed && FindNewerVersion(folder) is { } version)
        {
            // At the start, the program itself tells. But the save can also come while an empty game is open.
            tell?.Invoke(new Mishap("mishap_save_newer", path, Value: $"{version}"));
            throw new IOException($"{path} has version {version}, and this program only knows saves up to version {SaveVersion.Current}.");
        }

        Dispose();
        Directory.CreateDirectory(folder);
        RequireWritable();
        BrokenChange.DropForeign(path);
        if (IsPlayed)
        {
            PutBack();
        }

        // Without any other state, an empty file is the beginning of a new game.
        Damage? damage = FindDamage();
        if (damage != null && (damage != Empty || HasCopy || FindReplaced() != null))
        {
            Recover(damage);
        }

        KeepFormerSave();
        var database = new Database(path);
        opened = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        drive = DriveOf(path);
        database.Changed = () => Remember(database);
        Remember(database);
        RenewCopy(database);
        return database;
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

    /// <summary>The file of a folder's save. If a link lies there, it is the file to which that leads.</summary>
    private static string FileIn(string folder)
    {
        var file = new FileInfo(Path.Combine(folder, DatabaseName));
        return file.LinkTarget == null ? file.FullName : file.ResolveLinkTarget(returnFinalTarget: true)!.FullName;
    }

    /// <summary>The place from which a file's drive can be reached, such as / or /media/stick.</summary>
    private static string? DriveOf(string file) => DriveInfo.GetDrives()
        .Select(static drive => drive.Name.TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar)
        .Where(name => file.StartsWith(name, StringComparison.Ordinal))
        .MaxBy(static name => name.Length);

    /// <summary>Asks something of a file that isn't open. If it is missing, damaged or too old to know, the answer is no.</summary>
    private static bool Ask(string file, Predicate<Database> question)
    {
        try
        {
            using Database? database = File.Exists(file) ? Database.AsItIs(file) : null;
            return database != null && question(database);
        }
        catch (SqliteException fault) when (fault.SqliteErrorCode != Database.Busy)
        {
            return false;
        }
    }

    private static bool HasAccount(string file) => Ask(file, static database => database.HasAccount);

    /// <summary>Whether a save has everything that a former one had when it was copied last.</summary>
    private static bool GoesOnFrom(string former, string save) =>
        Ask(former, database => database.LastMark is { } mark && Ask(save, later => later.KnowsMark(mark)));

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

        // While a change is written, SQLite needs a second file beside the first.
        File.Create(path + ".try", bufferSize: 1, FileOptions.DeleteOnClose).Dispose();
    }

    /// <summary>Keeps in memory what a change has left in the file.</summary>
    private void Remember(Database database)
    {
        try
        {
            long length = RandomAccess.GetLength(opened!);
            byte[] content = spare.Length == length ? spare : new byte[length];
            RandomAccess.Read(opened!, content, fileOffset: 0);
            (left, spare) = (content, left);
            IsPlayed = database.HasAccount;
        }
        catch (IOException fault)
        {
            // The change is stored all the same, so it must not fail. Without it, the memory is of no use.
            Log.Warn($"{path} can't be read: {fault.Message}");
            IsPlayed = false;
        }
    }

    /// <summary>Puts the state that is being played back in its place, and keeps what lies there instead.</summary>
    private void PutBack()
    {
        // The question also lets SQLite take back a change that was broken off.
        bool isOther = HasAccount(path);
        bool isThere = File.Exists(path);
        if (isThere && File.ReadAllBytes(path).AsSpan().SequenceEqual(left))
        {
            return;
        }

        // The file is complete before the other one is moved, so that a full disk can't leave the player without either.
        string fresh = path + ".put";
        SafeFile.Write(fresh, left);
        bool isSameAgain = other != null && GoesOnFrom(other, path);
        string kept = isSameAgain ? other! : SafeFile.FreeName(path, "before");
        if (isThere)
        {
            File.Move(path, kept, overwrite: isSameAgain);
        }

        File.Move(fresh, path);
        Log.Warn($"{path} was deleted, moved or changed during play, and has been put back.");
        if (isOther && !isSameAgain)
        {
            other = kept;
            if (!GoesOnFrom(kept, path))
            {
                TellOf(kept, "mishap_save_second");
            }
        }
    }

    /// <summary>Checks the save. One without an account counts as empty if its copy has one, unless that was deleted in the game.</summary>
    private Damage? FindDamage()
    {
        Damage? damage = File.Exists(path) ? Examine(path) : Empty;
        return damage == null && !HasAccount(path) && HasAccount(copy) && !GoesOnFrom(copy, path) ? Empty : damage;
    }

    /// <summary>The save that was replaced last and still can be played.</summary>
    private string? FindReplaced() => Directory.GetFiles(folder, $"{DatabaseName}.before-*")
        .OrderByDescending(File.GetLastWriteTimeUtc)
        .FirstOrDefault(static file => CanTakeOver(file) && HasAccount(file));

    private static bool CanTakeOver(string file) => File.Exists(file) && SaveHeader.VersionOf(file) <= SaveVersion.Current && Examine(file) == null;

    /// <summary>
    /// Keeps the copy of another save than the one that lies here now. The player or a program that copies files has put this one here, an older state or an
    /// account from elsewhere, and the copy is what is left of the save before.
    /// </summary>
    private void KeepFormerSave()
    {
        if (new FileInfo(copy) is not { Exists: true, Length: > 0 } || GoesOnFrom(copy, path))
        {
            return;
        }

        bool isOlder = GoesOnFrom(path, copy);
        string kept = SafeFile.FreeName(Path.Combine(folder, DatabaseName), "before");
        File.Move(copy, kept);
        Log.Info($"Another save lies in {path} now. The one before was kept as {kept}.");

        // The copies of older versions have no marks, so nothing tells whether they belong to the save.
        if (Ask(kept, static database => database.HasAccount && database.LastMark != null))
        {
            TellOf(kept, isOlder ? "mishap_save_older" : "mishap_save_other");
        }
    }

    /// <summary>Tells the player where another save is kept, and which name it must have to be played.</summary>
    private void TellOf(string kept, string key) => tell?.Invoke(new Mishap(key, kept, Value: Path.GetFileNameWithoutExtension(kept)));

    /// <summary>Puts the best that is left in the place of a save that is damaged or missing, and tells the player what that is.</summary>
    private void Recover(Damage damage)
    {
        // The replacement is complete before the damaged file is moved, so that a full disk can't leave the player without either.
        string fresh = path + ".new";
        bool isMissing = !File.Exists(path);
        string? good = CanTakeOver(copy) ? copy : null;
        if (damage.Records.Length == 0)
        {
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

    /// <param name="Finding">What was found, for the log.</param>
    /// <param name="Records">The records that can't be read, if all the rest is sound.</param>
    private sealed record Damage(string Finding, (int Owner, string Name)[] Records);
}
