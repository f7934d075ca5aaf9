using Microsoft.Data.Sqlite;

namespace Hollin.TovRPG.Server;

/// <summary>The one file that holds everything the server remembers. <see cref="SaveFile"/> looks after it.</summary>
internal sealed class Database : IDisposable
{
    /// <summary>Result codes of SQLite.</summary>
    public const int NoPermission = 3, Busy = 5, ReadOnly = 8, DiskError = 10, Damaged = 11, Full = 13, CannotOpen = 14, NoDatabase = 26;

    /// <summary>Seconds to wait for another program that writes; clients wait 5 for their answer.</summary>
    private const int Patience = 3;

    /// <summary>The file keeps the version at the end, so that a later build can tell which tables it has.</summary>
    private const string Tables = """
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
        PRAGMA user_version = 1;
        """;

    private readonly SqliteConnection connection;
    private SqliteTransaction? transaction;

    /// <summary>Opens a file for play, with all its tables; null keeps everything in memory.</summary>
    public Database(string? file)
        : this(file ?? ":memory:", $"PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; {Tables}")
    {
    }

    private Database(string file, string preparation)
    {
        var words = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, ForeignKeys = true, DefaultTimeout = Patience };
        connection = new SqliteConnection(words.ToString());
        try
        {
            connection.Open();
            Do(preparation);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>How often <see cref="Do"/> has run. While it stays the same, so do the data.</summary>
    public long Writes { get; private set; }

    /// <summary>Opens a file without adding anything to it.</summary>
    public static Database AsItIs(string file) => new(file, "SELECT 1");

    /// <summary>The disk is full or takes no changes, or another program holds the file; the data are as they were.</summary>
    public static bool IsStorageFault(Exception fault) =>
        fault is SqliteException { SqliteErrorCode: NoPermission or Busy or ReadOnly or DiskError or Full or CannotOpen }
            or IOException or UnauthorizedAccessException;

    /// <summary>What was read makes no sense. The file may be damaged, or its drive may just be gone.</summary>
    public static bool IsDamage(Exception fault) => fault is SqliteException { SqliteErrorCode: Damaged or NoDatabase };

    /// <summary>Runs a step whose changes are stored for good when this returns, and not at all when the step throws.</summary>
    public T Transact<T>(Func<T> step)
    {
        using (transaction = connection.BeginTransaction(deferred: false))
        {
            try
            {
                T result = step();
                transaction.Commit();
                return result;
            }
            finally
            {
                transaction = null;
            }
        }
    }

    /// <summary>Runs a statement that changes something, and gives the number of rows that it changed.</summary>
    /// <param name="values">For $0, $1 and so on.</param>
    public int Do(string sql, params ReadOnlySpan<object> values)
    {
        Writes++;
        using SqliteCommand command = Command(sql, values);
        return command.ExecuteNonQuery();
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

    public void Dispose() => connection.Dispose();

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
