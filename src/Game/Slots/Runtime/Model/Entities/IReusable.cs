namespace Beaconry.Slots.Entities;

/// <summary>A record that can be emptied and used again.</summary>
public interface IReusable
{
    void Clear();
}

static class Reuse
{
    /// <summary>Clears every record, then the list.</summary>
    public static void ClearAll<T>(this List<T> records) where T : IReusable
    {
        foreach (T record in records)
            record.Clear();
        records.Clear();
    }
}
