/*
 * Lets a graph condition hold its comparison as data and apply it to any numeric type.
 */
using System.Numerics;

namespace Beaconry.Slots;

/// <summary>How a condition compares what it finds with its value.</summary>
public enum CompareMethod { EqualTo = 0, GreaterThan = 1, LessThan = 2, GreaterOrEqualTo = 3, LessOrEqualTo = 4 }

static class Comparing
{
    /// <summary>
    /// The found number stands on the left: LessThan with found 3 and value 5 holds. EqualTo has no
    /// arm and takes the default.
    /// </summary>
    public static bool Holds<T>(this CompareMethod method, T found, T value) where T : INumber<T> => method switch
    {
        CompareMethod.GreaterThan => found > value,
        CompareMethod.LessThan => found < value,
        CompareMethod.GreaterOrEqualTo => found >= value,
        CompareMethod.LessOrEqualTo => found <= value,
        _ => found == value,
    };
}
