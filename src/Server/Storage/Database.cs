using Microsoft.Data.Sqlite;

namespace Hollin.TovRPG.Server;

/// <summary>The database with all that the server keeps, in one file. <see cref="SaveFile"/> looks after that file.</summary>
internal sealed class Database : IDisposable
{
    /// <summary>The result codes of SQLite.</summary>
    public const int NoPermission = 3, Busy = 5, ReadOnly = 8, DiskError = 10, Damaged = 11, Full = 13, CannotOpen = 14, NoDatabase = 26;

    /// <summary>The seconds to wait for another program that writes. Clients wait for their answer for 5 seconds.</summary>
    private const int Patience = 3;

    /// <summary>The number of marks that are remembered, which last for some hours of play.</summary>
    private const int MostMarks = 1000;

    /// <summary>
    /// How the file is used. Each change is written into the file itself before it counts, so this one file is always the whole save. No other program can
    /// write to it meanwhile.
    /// </summary>
    private const string Usage = """
        PRAGMA journal_mode = DELETE;
        PRAGMA locking_mode = EXCLUSIVE;
        PRAGMA synchronous = FULL;
        PRAGMA cache_spill = OFF;
        """;

    /// <summary>
    /// The tables. They are made together, so that a first start that is broken off leaves none of them.
    /// <para>
    /// The last mark of each run is kept for good, under a number below 0. When two computers take turns with a save, the copy on the other one has that mark,
    /// however long the save is played here.
    /// </para>
    /// </summary>
    private const string Tables = """
        BEGIN IMMEDIATE;
        CREATE TABLE IF NOT EXISTS account (
            user_key INTEGER PRIMARY KEY AUTOINCREMENT,
            nickname TEXT NOT NULL UNIQUE COLLATE NOCASE,
            unique_key TEXT NOT NULL,
            is_outdated INTEGER NOT NULL DEFAULT 0,
            made TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS login (
            zp_key TEXT PRIMARY KEY,
            sns_type INTEGER NOT NULL,
            user_key INTEGER NOT NULL REFERENCES account ON DELETE CASCADE);
        CREATE TABLE IF NOT EXISTS part (
            owner INTEGER NOT NULL,
            name TEXT NOT NULL,
            text TEXT NOT NULL,
            PRIMARY KEY (owner, name)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS copy (
            number INTEGER PRIMARY KEY,
            mark TEXT NOT NULL);
        INSERT INTO copy SELECT MIN(0, (SELECT MIN(number) FROM copy)) - 1, mark FROM copy ORDER BY number DESC LIMIT 1;
        """;

    private readonly SqliteConnection connection;
    private SqliteTransaction? transaction;

    /// <summary>Opens a file and makes the tables that it lacks. Null keeps everything in memory.</summary>
    public Database(string? file)
        : this(file ?? ":memory:", $"{Usage} {Tables} PRAGMA user_version = {SaveVersion.Current}; COMMIT;")
    {
    }

    private Database(string file, string? preparation)
    {
        var settings = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, ForeignKeys = true, DefaultTimeout = Patience };
        connection = new SqliteConnection(settings.ToString());
        try
        {
            connection.Open();
            if (preparation != null)
            {
                Do(preparation);
            }
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>The number of calls of <see cref="Do"/>. While it stays the same, the data do too.</summary>
    public long Writes { get; private set; }

    /// <summary>Runs after each change that has been stored.</summary>
    public Action? Changed { get; set; }

    public bool HasAccount => Ask("SELECT 1 FROM account LIMIT 1", [], static _ => true).Count > 0;

    /// <summary>The mark of the newest copy, or null if there has been none.</summary>
    public string? LastMark =>
        Ask("SELECT mark FROM copy ORDER BY number DESC LIMIT 1", [], static row => row.GetString(0)).FirstOrDefault();

    /// <summary>The marks of the newest copies, and the last one of each run.</summary>
    public List<string> Marks => Ask("SELECT mark FROM copy", [], static row => row.GetString(0));

    /// <summary>Opens a file without adding anything to it.</summary>
    public static Database AsItIs(string file) => new(file, preparation: null);

    /// <summary>
    /// Whether a fault means that the disk is full, that it takes no changes, or that another program holds the file. The data are then as they were.
    /// </summary>
    public static bool IsStorageFault(Exception fault) =>
        fault is SqliteException { SqliteErrorCode: NoPermission or Busy or ReadOnly or DiskError or Full or CannotOpen }
            or IOException or UnauthorizedAccessException;

    /// <summary>Whether a fault means that the file can't be read properly. It may be damaged, or its drive may be gone.</summary>
    public static bool IsDamage(Exception fault) => fault is SqliteException { SqliteErrorCode: Damaged or NoDatabase };

    /// <summary>Runs a step whose changes are stored for good when this returns, and not at all when the step throws.</summary>
    public T Transact<T>(Func<T> step)
    {
        T result;
        long writesBefore = Writes;

        // The transaction locks the file at once. So it waits for other programs here, and not in the middle of the step.
        using (transaction = connection.BeginTransaction(deferred: false))
        {
            try
            {
                result = step();
                if (Writes != writesBefore)
                {
                    CountChange();
                }

                transaction.Commit();
            }
            finally
            {
                transaction = null;
            }
        }

        if (Writes != writesBefore)
        {
            Changed?.Invoke();
        }

        return result;
    }

    /// <summary>
    /// Runs a statement that changes something, and gives the number of rows that it changed. While the game runs, this belongs in <see cref="Transact"/>: nobody
    /// would be told of the change otherwise, and <see cref="SaveFile"/> would take it for a stranger's and undo it.
    /// </summary>
    /// <param name="values">For $0, $1 and so on.</param>
    public int Do(string sql, params ReadOnlySpan<object> values)
    {
        Writes++;
        using SqliteCommand command = Command(sql, values);
        using SqliteDataReader reader = command.ExecuteReader();

        // Statements after one that gives rows run only here. Left to the reader's end, they would fail without a word.
        while (reader.NextResult())
        {
        }

        return reader.RecordsAffected;
    }

    /// <summary>Runs a query, and reads each row that it finds.</summary>
    /// <param name="values">For $0, $1 and so on.</param>
    public List<T> Ask<T>(string sql, ReadOnlySpan<object> values, Func<SqliteDataReader, T> read)
    {
        using SqliteCommand command = Command(sql, values);
        using SqliteDataReader reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
        {
            rows.Add(read(reader));
        }

        return rows;
    }

    /// <summary>Writes a mark that the next copy will share with the database. By it they know each other again.</summary>
    public void MarkCopy() => Transact(() => Do(
        "INSERT INTO copy (mark) VALUES ($0); DELETE FROM copy WHERE number BETWEEN 1 AND (SELECT MAX(number) FROM copy) - $1",
        $"{Guid.NewGuid():N}",
        MostMarks));

    /// <summary>Whether a copy with this mark was made of the database, or of an earlier state of it.</summary>
    public bool KnowsMark(string mark) => Ask("SELECT 1 FROM copy WHERE mark = $0", [mark], static _ => true).Count > 0;

    public void Dispose() => connection.Dispose();

    /// <summary>Counts the changes of the file in its header, where SQLite leaves a number to the program. <see cref="BrokenChange"/> needs it.</summary>
    private void CountChange()
    {
        int changes = Ask("PRAGMA application_id", [], static row => row.GetInt32(0)).Single();
        Do($"PRAGMA application_id = {unchecked(changes + 1)}");
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<object> values)
    {
        SqliteCommand command = connection.CreateCommand();
        command.CommandText = sql;
        command.Transaction = transaction;
        for (int i = 0; i < values.Length; i++)
        {
            command.Parameters.AddWithValue($"${i}", values[i]);
        }

        return command;
    }
}
