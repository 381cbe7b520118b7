namespace Beaconry.Server.Storage;

/// <summary>The stored records of one player, each under a key of its own.</summary>
public interface IRecords
{
    byte[]? Read(string key);
    void Write(string key, byte[] data);
    void Delete(string key);

    /// <summary>All keys that begin with the text, in order.</summary>
    IReadOnlyList<string> Keys(string beginning);
}

sealed class PlayerRecords(Database database, ulong player) : IRecords
{
    readonly long player = (long)player;

    public byte[]? Read(string key) =>
        database.Value<byte[]>("SELECT data FROM record WHERE player = @0 AND key = @1", player, key);

    public void Write(string key, byte[] data) =>
        database.Run("INSERT OR REPLACE INTO record (player, key, data) VALUES (@0, @1, @2)", player, key, data);

    public void Delete(string key) =>
        database.Run("DELETE FROM record WHERE player = @0 AND key = @1", player, key);

    public IReadOnlyList<string> Keys(string beginning) =>
        database.Rows("SELECT key FROM record WHERE player = @0 AND substr(key, 1, length(@1)) = @1 ORDER BY key",
            row => row.GetString(0), player, beginning);
}
