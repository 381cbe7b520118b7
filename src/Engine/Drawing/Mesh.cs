using System.Numerics;

namespace Engine;

/// <summary>
/// The triangles of one graphic in the units of its node: the pivot is the origin, y up. Texture coordinates run from 0 to 1
/// over the whole texture, y up too, so that coordinates taken from the place show a picture upright.
/// </summary>
public sealed class Mesh
{
    internal struct Point
    {
        public Vector2 At, Uv;

        /// <summary>Four bytes, red lowest, not premultiplied.</summary>
        public uint Tint;
    }

    /// <summary>A run of triangles with one texture; null is the graphic's own.</summary>
    internal record struct Part(Texture? Texture, bool Additive, int FirstPoint, int FirstIndex);

    const uint White = uint.MaxValue;

    Point[] points = new Point[4];
    ushort[] indices = new ushort[6];
    Part[] parts = new Part[1];
    int indexCount, partCount;
    Vector2 min, max;

    public int VertexCount { get; private set; }
    internal int PartCount => partCount;
    internal ReadOnlySpan<Point> Points => points.AsSpan(0, VertexCount);
    internal ReadOnlySpan<ushort> Indices => indices.AsSpan(0, indexCount);
    internal Vector2 Min => min;
    internal Vector2 Max => max;

    public void Clear()
    {
        VertexCount = indexCount = partCount = 0;
        min = new(float.MaxValue);
        max = new(float.MinValue);
    }

    /// <summary>
    /// What follows is drawn from this texture; null means the graphic's own. Additive light is added to what lies behind.
    /// A triangle can't join vertices from before and after the call.
    /// </summary>
    public void Use(Texture? texture, bool additive = false)
    {
        if (partCount > 0 && parts[partCount - 1] is var last && last.Texture == texture && last.Additive == additive)
            return;
        if (partCount == parts.Length)
            Array.Resize(ref parts, partCount * 2);
        parts[partCount++] = new(texture, additive, VertexCount, indexCount);
    }

    /// <returns>The number of the vertex, for <see cref="Triangle"/>.</returns>
    public int Vertex(Vector2 at, Vector2 uv, Color? color = null) => Vertex(at, uv, color is { } own ? Pack(own) : White);

    internal int Vertex(Vector2 at, Vector2 uv, uint tint)
    {
        if (partCount == 0)
            Use(null);
        if (VertexCount == points.Length)
            Array.Resize(ref points, VertexCount * 2);
        min = Vector2.Min(min, at);
        max = Vector2.Max(max, at);
        points[VertexCount] = new() { At = at, Uv = uv, Tint = tint };
        return VertexCount++;
    }

    public void Triangle(int a, int b, int c)
    {
        if (indexCount + 3 > indices.Length)
            Array.Resize(ref indices, indices.Length * 2);
        indices[indexCount++] = (ushort)a;
        indices[indexCount++] = (ushort)b;
        indices[indexCount++] = (ushort)c;
    }

    public void Quad(Rect at, Rect uv, Color? color = null)
    {
        uint tint = color is { } own ? Pack(own) : White;
        Quad(at, uv, tint, tint);
    }

    internal void Quad(Rect at, Rect uv, uint top, uint bottom)
    {
        int first = Vertex(at.Min, uv.Min, bottom);
        Vertex(new(at.Right, at.Y), new(uv.Right, uv.Y), bottom);
        Vertex(at.Max, uv.Max, top);
        Vertex(new(at.X, at.Top), new(uv.X, uv.Top), top);
        Triangle(first, first + 1, first + 2);
        Triangle(first, first + 2, first + 3);
    }

    internal Part PartAt(int index, out int pointEnd, out int indexEnd)
    {
        bool isLast = index == partCount - 1;
        pointEnd = isLast ? VertexCount : parts[index + 1].FirstPoint;
        indexEnd = isLast ? indexCount : parts[index + 1].FirstIndex;
        return parts[index];
    }

    internal static uint Pack(Color color)
    {
        Vector4 c = Vector4.Clamp(new(color.R, color.G, color.B, color.A), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }
}
