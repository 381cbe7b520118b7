namespace Engine;

/// <summary>
/// A designer's curve: smooth between its keys, the end values outside of them.
/// Roll-up curves run over seconds, eases over a share from 0 to 1.
/// </summary>
public sealed class Curve
{
    /// <summary>One point of the curve with its slopes before and after it.</summary>
    public record struct Key(float Time, float Value, float In = 0, float Out = 0);

    public List<Key> Keys { get; } = [];

    public Curve() { }

    public Curve(IEnumerable<Key> keys) => Keys.AddRange(keys);

    /// <summary>A curve that runs smoothly through the points.</summary>
    public static Curve Through(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var curve = new Curve();
        for (int i = 0; i < points.Length; i++)
        {
            (float time, float value) = points[i];
            float before = i > 0 ? Slope(points[i - 1], points[i]) : 0;
            float after = i < points.Length - 1 ? Slope(points[i], points[i + 1]) : 0;
            float slope = i == 0 ? after : i == points.Length - 1 ? before : (before + after) / 2;
            curve.Keys.Add(new(time, value, slope, slope));
        }
        return curve;
    }

    /// <summary>The last key's time.</summary>
    public float Length => Keys.Count == 0 ? 0 : Keys[^1].Time;

    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (int i = 1; i < Keys.Count; i++)
        {
            if (time < Keys[i].Time)
                return Between(Keys[i - 1], Keys[i], time);
        }
        return Keys[^1].Value;
    }

    static float Slope((float Time, float Value) a, (float Time, float Value) b) => b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;

    static float Between(Key a, Key b, float time)
    {
        float length = b.Time - a.Time, t = (time - a.Time) / length, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.Out
             + (-2 * t3 + 3 * t2) * b.Value + (t3 - t2) * length * b.In;
    }
}
