namespace Beaconry.Core;

public static class For
{
    /// <summary>Calls with each item and its index, also with items that a call appends.</summary>
    public static void ForCall<T>(IList<T> list, Action<T, int> call)
    {
        for (int i = 0; i < list.Count; i++)
            call(list[i], i);
    }

    public static void ForeachCall<T>(IEnumerable<T> sequence, Action<T> call)
    {
        foreach (T item in sequence)
            call(item);
    }
}

public static class Fold
{
    public static R FoldL<T, R>(IEnumerable<T> sequence, Func<R, T, R> accumulator, R start) =>
        sequence.Aggregate(start, accumulator);
}
