using Microsoft.Data.Sqlite;

namespace Hollin.TovRPG.Server;

/// <summary>Finds out what is in the file of a save that isn't open. To answer, SQLite first takes back a change that was broken off.</summary>
internal static class ClosedSave
{
    /// <summary>What is found in a file that no game has been stored in.</summary>
    public static readonly Damage Empty = new("it is missing or empty", []);

    public static bool HasAccount(string file) => Ask(file, static database => database.HasAccount);

    /// <summary>Whether a save has everything that a former one had when it was copied last.</summary>
    public static bool GoesOnFrom(string former, string save) =>
        Ask(former, database => database.LastMark is { } mark && Ask(save, later => later.KnowsMark(mark)));

    /// <summary>Whether two files have come from the same save, however long each of them was played since.</summary>
    public static bool AreRelated(string one, string other) =>
        Ask(one, database => Ask(other, relative => database.Marks.Exists(relative.KnowsMark)));

    /// <summary>
    /// Whether two files are states of one save between which it wasn't copied. At most seconds of play lie between them, or a change that a fault has broken off.
    /// </summary>
    public static bool AreOfSameMoment(string one, string other) => GoesOnFrom(one, other) && GoesOnFrom(other, one);

    public static bool IsPlayable(string file) => SaveHeader.VersionOf(file) <= SaveVersion.Current && Examine(file) == null;

    /// <summary>
    /// Asks something of a file. If it is missing, can't be read or is too old to know, the answer is no. This fails only if another program holds it.
    /// </summary>
    public static bool Ask(string file, Predicate<Database> question)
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

    /// <summary>Checks a file. Returns null if it is sound.</summary>
    public static Damage? Examine(string file)
    {
        if (!File.Exists(file))
        {
            return Empty;
        }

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

    /// <param name="Finding">What was found, for the log.</param>
    /// <param name="Records">The records that can't be read, if all the rest is sound.</param>
    public sealed record Damage(string Finding, (int Owner, string Name)[] Records);
}
