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
/// in the save's place. The player is told where the other one is kept.
/// </para>
/// </summary>
/// <param name="folder">The folder of both files.</param>
/// <param name="tell">Runs with what the player must know about the save.</param>
internal sealed class SaveFile(string folder, Action<Mishap>? tell) : IDisposable
{
    /// <summary>Where the save lies in its folder. This may be a link to the file.</summary>
    private readonly string place = PlaceIn(folder);

    private readonly string copy = CopyOf(PlaceIn(folder));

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

    /// <summary>Whether the program ends. Then the player reads nothing any more, and learns at the next start what there is to tell.</summary>
    public bool IsEnding { get; set; }

    /// <summary>
    /// Whether the open file still lies in its place, as the last change has left it. On Windows others can't delete or move it, but they can write into it. The
    /// second look is for network drives, whose time of the last change may come in the middle of the first.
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

    /// <summary>The file with the copy of a save.</summary>
    /// <param name="place">Where the save lies in its folder.</param>
    public static string CopyOf(string place) => place + ".good";

    /// <summary>The latest day in a folder's database, if there is one that can be read.</summary>
    public static DateTime? LatestDay(string folder)
    {
        string path = PlaceIn(folder);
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
        string path = PlaceIn(folder);
        try
        {
            // Where there is no save, or an empty file, the copy would take its place.
            int version = new[] { path, CopyOf(path) }.Select(SaveHeader.VersionOf).FirstOrDefault(static version => version > 0);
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
            _ = ClosedSave.HasAccount(path);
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
        var recovery = new SaveRecovery(place, path, tell);
        if (IsPlayed)
        {
            PutBack();
        }
        else
        {
            recovery.TellOfLateSaves();
        }

        recovery.Run();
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
            if (ClosedSave.Examine(fresh) == null)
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

    private static string PlaceIn(string folder) => Path.Combine(folder, "server.db");

    /// <summary>The file of a folder's save. Links are followed, since they may lead to another drive: that of the folder, and one in the save's place.</summary>
    private static string FileIn(string folder) => Follow(PlaceIn(Follow(folder)));

    private static string Follow(string path)
    {
        var file = new FileInfo(path);
        return file.LinkTarget == null ? file.FullName : file.ResolveLinkTarget(returnFinalTarget: true)!.FullName;
    }

    /// <summary>The place from which a file's drive can be reached, such as / or /media/stick.</summary>
    private static string? DriveOf(string file) => DriveInfo.GetDrives()
        .Select(static drive => drive.Name.TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar)
        .Where(name => file.StartsWith(name, StringComparison.Ordinal))
        .MaxBy(static name => name.Length);

    /// <summary>Writes the whole database into another file, for good.</summary>
    private static void WriteCopy(Database database, string file)
    {
        File.Delete(file);
        database.Do("VACUUM INTO $0", file);

        // SQLite leaves it to the system when the file reaches the disk. A power cut must not find the old one gone and the new one half there.
        using SafeFileHandle written = File.OpenHandle(file, access: FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(written);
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
            // The change is stored all the same, so it must not fail. But the memory has an older state now, which must not be put back.
            Log.Warn($"{path} can't be read: {fault.Message}");
            IsPlayed = false;
        }
    }

    /// <summary>Puts the state that is being played back in its place, and keeps what lies there instead.</summary>
    private void PutBack()
    {
        // The question also lets SQLite take back a change that was broken off.
        bool isOther = ClosedSave.HasAccount(path);
        bool isThere = File.Exists(path);
        if (isThere && File.ReadAllBytes(path).AsSpan().SequenceEqual(left))
        {
            return;
        }

        // The file is complete before the other one is moved, so that a full disk can't leave the player without either.
        string fresh = path + ".put";
        SafeFile.Write(fresh, left);
        bool isSameAgain = other != null && ClosedSave.GoesOnFrom(other, path);
        bool isNews = isOther && !isSameAgain && !ClosedSave.AreOfSameMoment(path, fresh);
        string kept = isSameAgain ? other! : SafeFile.FreeName(path, isNews && IsEnding ? SaveRecovery.Untold : SaveRecovery.Replaced);
        if (isThere)
        {
            // There is a save at any moment, even if the program is killed in the middle.
            File.Replace(fresh, path, kept);
        }
        else
        {
            File.Move(fresh, path);
        }

        Log.Warn($"{path} was deleted, moved or changed during play, and has been put back.");
        if (isNews && !IsEnding)
        {
            other = kept;
            tell?.Invoke(SaveRecovery.About(kept, "mishap_save_second"));
        }
    }
}
