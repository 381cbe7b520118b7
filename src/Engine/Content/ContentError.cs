namespace Engine;

/// <summary>A fault of a content file in the form of the compiler's messages, so that editors jump to it.</summary>
sealed record ContentError(ContentPlace Place, string Text, bool IsWarning = false)
{
    public override string ToString() => $"{Place}: {(IsWarning ? "warning" : "error")}: {Text}";

    public static string Join(IEnumerable<ContentError> errors) => string.Join('\n', errors);
}

/// <summary>Finds the name that was probably meant.</summary>
static class Nearest
{
    /// <summary>"; did you mean "x"?" or nothing.</summary>
    public static string Hint(string text, IEnumerable<string> known) =>
        To(text, known) is { } nearest ? $"; did you mean \"{nearest}\"?" : "";

    public static string? To(string text, IEnumerable<string> known)
    {
        string? best = null;
        int least = Math.Max(2, text.Length / 3) + 1;
        foreach (string name in known)
        {
            int distance = Distance(text, name, least);
            if (distance < least)
                (best, least) = (name, distance);
        }
        return best;
    }

    /// <summary>Letters to change, add, drop or swap; a difference in case counts little.</summary>
    static int Distance(string a, string b, int limit)
    {
        if (Math.Abs(a.Length - b.Length) >= limit)
            return limit;
        int[] before = new int[b.Length + 1], last = new int[b.Length + 1], row = new int[b.Length + 1];
        for (int j = 0; j <= b.Length; j++)
            last[j] = j;
        for (int i = 1; i <= a.Length; i++)
        {
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int change = char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1;
                row[j] = Math.Min(Math.Min(last[j], row[j - 1]) + 1, last[j - 1] + change);
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                    row[j] = Math.Min(row[j], before[j - 2] + 1);
            }
            (before, last, row) = (last, row, before);
        }
        return last[b.Length];
    }
}
