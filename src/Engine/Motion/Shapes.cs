using System.Numerics;

namespace Engine;

/// <summary>Motions as pure functions of a share from 0 to 1.</summary>
public static class Shapes
{
    /// <summary>An offset that swings out to <paramref name="by"/>, ever less, and ends at zero.</summary>
    /// <param name="elasticity">How far it swings to the other side, 0 to 1.</param>
    public static Vector3 Punch(double share, Vector3 by, int swings, float elasticity)
    {
        double offset = (1 - share) * Math.Sin(Math.PI * swings * share);
        return share >= 1 ? default : by * (float)(offset < 0 ? offset * elasticity : offset);
    }

    /// <summary>An offset that jumps about in the plane, fading out; the same for the same seed.</summary>
    /// <param name="randomness">Degrees by which a jump may miss the opposite direction; 0 shakes along one line.</param>
    public static Vector3 Shake(double share, Vector3 strength, int swings, float randomness, int seed)
    {
        if (share is <= 0 or >= 1)
            return default;
        double at = share * swings;
        int swing = (int)at;
        return Vector3.Lerp(Turn(swing), Turn(swing + 1), (float)(at - swing));

        Vector3 Turn(int index)
        {
            if (index <= 0 || index >= swings)
                return default;
            double degrees = Noise(0) * 180 + index * 180 + Noise(index) * randomness;
            (double y, double x) = Math.SinCos(degrees * Math.PI / 180);
            return new Vector3((float)x, (float)y, 0) * strength * (1 - (float)index / swings);
        }

        double Noise(int index) => (uint)HashCode(seed, index) / (double)uint.MaxValue * 2 - 1;
    }

    /// <summary>A place on the smooth curve through all points; its length is shared out by their distances.</summary>
    public static Vector3 Path(double share, IReadOnlyList<Vector3> points)
    {
        if (points.Count == 0)
            return default;
        if (share <= 0 || points.Count == 1)
            return points[0];
        float length = 0;
        for (int i = 1; i < points.Count; i++)
            length += Vector3.Distance(points[i - 1], points[i]);
        float way = (float)share * length;
        for (int i = 1; i < points.Count; i++)
        {
            float part = Vector3.Distance(points[i - 1], points[i]);
            if (way < part)
                return Between(points, i, way / part);
            way -= part;
        }
        return points[^1];
    }

    static Vector3 Between(IReadOnlyList<Vector3> points, int to, float t)
    {
        Vector3 a = points[to - 1], b = points[to];
        Vector3 before = to >= 2 ? points[to - 2] : 2 * a - b;
        Vector3 after = to + 1 < points.Count ? points[to + 1] : 2 * b - a;
        return 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * t * t + (3 * a - before - 3 * b + after) * t * t * t);
    }

    static int HashCode(int seed, int index)
    {
        uint h = (uint)seed * 2654435761 + (uint)index * 2246822519;
        h = (h ^ h >> 15) * 2246822519;
        h = (h ^ h >> 13) * 3266489917;
        return (int)(h ^ h >> 16);
    }
}
