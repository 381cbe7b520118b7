using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Beaconry.Core;

public static class Utilities
{
    static readonly string[] unitArr = ["K", "M", "B", "T"];

    /// <summary>
    /// Coins as the player reads them: "1,234,567" with <paramref name="useSplit"/>,
    /// "1.23M" with <paramref name="useUnit"/>. Up to 999 they are written as they are.
    /// </summary>
    public static string GetCoinStr(ulong value, bool useSplit, bool useUnit)
    {
        if (value <= 999 || !useUnit)
            return value.ToString(useSplit ? "N0" : "D", CultureInfo.InvariantCulture);

        double rest = value * 0.001;
        int unit = 0;
        for (; unit < unitArr.Length - 1 && rest >= 1000; unit++)
            rest *= 0.001;
        rest = Math.Round(rest * 100) / 100;

        // Whole numbers stay ungrouped: a rounded-up 999,999 reads "1000K".
        bool split = useSplit && rest != Math.Floor(rest);
        return rest.ToString(split ? "#,##0.##" : "0.##", CultureInfo.InvariantCulture) + unitArr[unit];
    }

    /// <summary>Coins with separators, and with units from 10 to the power <paramref name="bit"/> on.</summary>
    public static string GetCustomCoinStr(ulong value, int bit) => GetCoinStr(value, true, MathF.Pow(10, bit) <= value);

    public static string GetNumberStr(ulong value) => GetCoinStr(value, true, false);

    /// <summary>Fills the list with 0 to count - 1 in a random order.</summary>
    public static void GetRandomIdxs(List<int> list, int count)
    {
        list.Clear();
        for (int i = 0; i < count; i++)
            list.Add(i);
        for (int i = 0; i < count; i++)
            Swap(list, i, Game.Current.Dice.Int(0, count));
    }

    public static void SetListByRandomIdxs<T>(IList<T> list, IReadOnlyList<int> indices)
    {
        for (int i = 0; i < indices.Count; i++)
            Swap(list, i, indices[i]);
    }

    static void Swap<T>(IList<T> list, int a, int b) => (list[a], list[b]) = (list[b], list[a]);

    /// <summary>Reel and row of a cell counted reel by reel, or (-1, -1) outside the reels.</summary>
    public static (int reel, int row) GetIndependentWindowCoordinate(int flat, IReadOnlyList<int> visible)
    {
        int above = 0;
        for (int reel = 0; reel < visible.Count; above += visible[reel++])
            if (flat < above + visible[reel])
                return (reel, flat - above);
        return (-1, -1);
    }

    /// <summary>The way back from <see cref="GetIndependentWindowCoordinate"/>; -1 outside the reels.</summary>
    public static int GetIndependentReelIndex((int reel, int row) cell, IReadOnlyList<int> visible)
    {
        if (cell.reel < 0 || cell.reel >= visible.Count)
            return -1;
        int index = cell.row;
        for (int reel = 0; reel < cell.reel; reel++)
            index += visible[reel];
        return index;
    }

    /// <summary>
    /// Control points of a line that leaves a gap of <paramref name="radius"/> around each position,
    /// with a handle on both sides of every end.
    /// </summary>
    public static void CalculateBezierLinePoints(
        IReadOnlyList<Vector2> positions, float radius, float leftLength, float rightLength, List<Vector2> points)
    {
        points.Clear();
        for (int i = 0; i < positions.Count - 1; i++)
        {
            Vector2 way = Vector2.Normalize(positions[i + 1] - positions[i]);
            Vector2 start = positions[i] + way * radius;
            Vector2 end = positions[i + 1] - way * radius;
            if (i > 0)
                points.Add(start - way * leftLength);
            points.Add(start);
            points.Add(start + way * rightLength);
            points.Add(end - way * leftLength);
            points.Add(end);
            if (i + 1 < positions.Count - 1)
                points.Add(end + way * rightLength);
        }
    }

    /// <summary>Calls back after the wait, unless the component stops being active before.</summary>
    public static Routine DelayCall(Component component, Wait wait, Action callback)
    {
        return component.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return wait;
            callback();
        }
    }

    /// <inheritdoc cref="DelayCall(Component, Wait, Action)"/>
    public static Routine DelayCall(Component component, float seconds, Action callback)
    {
        return component.StartRoutine(Steps());

        IEnumerator Steps()
        {
            while (seconds > 0)
            {
                yield return null;
                seconds -= Game.Current.Clock.Delta;
            }
            callback();
        }
    }
}
