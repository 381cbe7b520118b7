/*
 * Keeps one open connection to the SQLite file and runs work on it under a lock. The constructor
 * sets the journal, then creates the tables or checks the file's format inside a first
 * transaction. After that, callers pass their work to Transact and call Run, Value and Rows within
 * it; these all get their statement from Command, which reuses prepared objects by SQL text and
 * ties them to the running transaction.
 */
using Microsoft.Data.Sqlite;

namespace Beaconry.Server.Storage;

/// <summary>
/// The server's one SQLite file. All access goes through <see cref="Transact{T}"/>, one at a time; a transaction that
/// throws, or whose process dies, leaves nothing behind.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>
    /// Kept in the file as user_version, which SQLite reports as 0 for a new file.
    /// </summary>
    const long Version = 1;

    /// <summary>
    /// Each sqlite_sequence row sets where counting starts, so the first account gets 10001 and the
    /// first player 100001. The insert must follow an AUTOINCREMENT table, which is what makes
    /// SQLite create sqlite_sequence.
    /// </summary>
    const string Tables = """
        CREATE TABLE account (ltid INTEGER PRIMARY KEY AUTOINCREMENT, made INTEGER NOT NULL);
        INSERT INTO sqlite_sequence (name, seq) VALUES ('account', 10000);
        CREATE TABLE device (key_hash BLOB PRIMARY KEY, ltid INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE email (address TEXT PRIMARY KEY, ltid INTEGER NOT NULL, password TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE social (kind INTEGER, id TEXT, ltid INTEGER NOT NULL, name TEXT NOT NULL, PRIMARY KEY (kind, id)) WITHOUT ROWID;
        CREATE TABLE account_session (key_hash BLOB PRIMARY KEY, ltid INTEGER NOT NULL, kind INTEGER NOT NULL, expires INTEGER NOT NULL) WITHOUT ROWID;

        CREATE TABLE player (id INTEGER PRIMARY KEY AUTOINCREMENT, ltid TEXT NOT NULL UNIQUE, made INTEGER NOT NULL);
        INSERT INTO sqlite_sequence (name, seq) VALUES ('player', 100000);
        CREATE TABLE record (player INTEGER, key TEXT, data BLOB NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID;
        CREATE TABLE game_session (
            token_hash BLOB PRIMARY KEY, token_expires INTEGER NOT NULL,
            refresh_hash BLOB NOT NULL UNIQUE, refresh_expires INTEGER NOT NULL, player INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE reply (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, request_hash BLOB NOT NULL,
            made INTEGER NOT NULL, packet BLOB NOT NULL, UNIQUE (player, request_hash));
        """;

    readonly SqliteConnection connection;
    /// <summary>
    /// By SQL text, kept until Dispose. Values belong in parameters: text with values built in
    /// would add an entry for each value.
    /// </summary>
    readonly Dictionary<string, SqliteCommand> commands = [];
    readonly Lock turn = new();
    /// <summary>
    /// Set only while Transact runs its work.
    /// </summary>
    SqliteTransaction? transaction;

    /// <exception cref="InvalidDataException">The file was written by a later version of the game.</exception>
    public Database(string file)
    {
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            // Both settings come before Transact because SQLite refuses to change them inside a
            // transaction.
            Run("PRAGMA journal_mode = wal");
            Run("PRAGMA synchronous = full");
            Transact(() =>
            {
                long found = Value<long>("PRAGMA user_version");
                if (found > Version)
                    throw new InvalidDataException($"{file} has format {found}; this version of the game reads up to {Version}");
                // Tables and version number are committed together, so a start that breaks off
                // leaves a file that still reads 0 and is set up next time.
                if (found == 0)
                    Run($"{Tables} PRAGMA user_version = {Version}");
                return 0;
            });
        }
        catch
        {
            // The caller gets no object to dispose when a constructor throws, so the connection is
            // closed here.
            Dispose();
            throw;
        }
    }

    /// <summary>Takes the file's write lock first, so two servers on one file never work from the same old state.</summary>
    public T Transact<T>(Func<T> work)
    {
        lock (turn)
        {
            // The lock lets its own thread in again, so a nested call gets this far and is stopped
            // here; other threads wait above.
            if (transaction != null)
                throw new InvalidOperationException("a transaction is running on this thread");
            // Disposing an uncommitted transaction rolls it back. The using statement keeps its
            // own reference, so clearing the field first does no harm. The work must be finished
            // when it returns, as the commit follows at once.
            using (transaction = connection.BeginTransaction(deferred: false))
                try
                {
                    T result = work();
                    transaction.Commit();
                    return result;
                }
                finally
                {
                    transaction = null;
                }
        }
    }

    /// <summary>Values stand in the text as @0, @1 and so on. Returns the number of rows changed.</summary>
    public int Run(string sql, params object[] values) => Command(sql, values).ExecuteNonQuery();

    /// <summary>First column of the first row; the type's default when there is none.</summary>
    public T? Value<T>(string sql, params object[] values) => Rows(sql, row => row.GetFieldValue<T>(0), values).FirstOrDefault();

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params object[] values)
    {
        // Rows are collected before returning, so the reader is closed by the time the same cached
        // command runs again.
        List<T> rows = [];
        using SqliteDataReader reader = Command(sql, values).ExecuteReader();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    SqliteCommand Command(string sql, object[] values)
    {
        if (!commands.TryGetValue(sql, out SqliteCommand? command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            commands.Add(sql, command);
        }
        // A reused command still carries the transaction and parameters of its last run, so both
        // are replaced each time.
        command.Transaction = transaction;
        command.Parameters.Clear();
        for (int i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"@{i}", values[i]);
        return command;
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in commands.Values)
            command.Dispose();
        connection.Dispose();
    }
}
