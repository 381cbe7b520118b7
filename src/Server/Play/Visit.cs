using Beaconry.Server.Storage;
using Google.Protobuf;

namespace Beaconry.Server.Play;

/// <summary>
/// One packet of one player: the records that it may read and change, the time, the dice, and what the reply brings
/// beside the answers. Nothing is stored before <see cref="Save"/>.
/// </summary>
public sealed class Visit(IRecords records, long now, Random dice)
{
    readonly SortedDictionary<string, (IMessage Record, byte[] Stored)> open = new(StringComparer.Ordinal);

    /// <summary>Unix seconds.</summary>
    public long Now => now;

    public Random Dice => dice;

    public dbstate.User User => Record<dbstate.User>();
    public dbstate.UserExtend Extend => Record<dbstate.UserExtend>();

    public Pushes Pushes { get; } = new();

    /// <summary>The client shows at most one new level a packet.</summary>
    public bool LevelledUp { get; set; }

    /// <summary>The stored record, or a new one at its defaults. Changes to it are kept by <see cref="Save"/>.</summary>
    public T Record<T>(object? id = null) where T : IMessage<T>, new()
    {
        T record = new();
        string key = Key(record, id);
        if (open.TryGetValue(key, out var entry))
            return (T)entry.Record;
        byte[] stored = records.Read(key) ?? [];
        record.MergeFrom(stored);
        open.Add(key, (record, stored));
        return record;
    }

    /// <summary>All records of a kind that have an id.</summary>
    public IEnumerable<T> All<T>() where T : IMessage<T>, new()
    {
        string beginning = Key(new T(), "");
        return records.Keys(beginning).Concat(open.Keys.Where(key => key.StartsWith(beginning, StringComparison.Ordinal)))
            .Distinct().Order(StringComparer.Ordinal).Select(key => Record<T>(key[beginning.Length..])).ToList();
    }

    /// <summary>Puts the record back to its defaults.</summary>
    public void Forget<T>(object id) where T : IMessage<T>, new()
    {
        string key = Key(new T(), id);
        records.Delete(key);
        open.Remove(key);
    }

    public void Save()
    {
        foreach ((string key, (IMessage record, byte[] stored)) in open)
        {
            byte[] data = record.ToByteArray();
            if (!data.AsSpan().SequenceEqual(stored))
                records.Write(key, data);
        }
    }

    static string Key(IMessage record, object? id) =>
        id == null ? record.Descriptor.FullName : $"{record.Descriptor.FullName}/{id}";
}
