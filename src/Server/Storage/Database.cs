using Microsoft.Data.Sqlite;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>The one file that holds everything the server remembers. One that is damaged is set aside and a new one begun.</summary>
internal sealed class Database : IDisposable
{
    private const int Damaged = 11;
    private const int NoDatabase = 26;

    /// <summary>Seconds to wait for another program that writes; clients wait 5 for their answer.</summary>
    private const int Patience = 3;

    /// <summary>Kept in the file, for the day on which these change.</summary>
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

    public Database(string? folder)
    {
        if (folder == null)
        {
            connection = Open(":memory:");
            return;
        }

        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, "server.db");
        try
        {
            connection = Open(path);
        }
        catch (SqliteException fault) when (fault.SqliteErrorCode is Damaged or NoDatabase)
        {
            SetAside(path, fault.Message);
            connection = Open(path);
        }
    }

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

    /// <summary>Changes something; gives the number of rows.</summary>
    /// <param name="values">For $0, $1 and so on.</param>
    public int Do(string sql, params ReadOnlySpan<object> values)
    {
        using SqliteCommand command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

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

    private static SqliteConnection Open(string path)
    {
        var words = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, ForeignKeys = true, DefaultTimeout = Patience };
        var connection = new SqliteConnection(words.ToString());
        try
        {
            connection.Open();
            using SqliteCommand command = connection.CreateCommand();
            command.CommandText = "PRAGMA quick_check";
            if (command.ExecuteScalar() is string finding and not "ok")
            {
                throw new SqliteException(finding, Damaged);
            }

            command.CommandText = $"PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; {Tables}";
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private static void SetAside(string path, string finding)
    {
        string aside = SafeFile.SetAside(path);
        foreach (string companion in new[] { $"{path}-wal", $"{path}-shm" }.Where(File.Exists))
        {
            SafeFile.SetAside(companion);
        }

        Log.Error($"{path} is damaged and was set aside as {aside}: {finding}");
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
