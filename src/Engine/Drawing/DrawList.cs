using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// One corner of a triangle: place in pixels from the upper left corner of the screen, premultiplied colour,
/// texture coordinates from the texture's upper left corner.
/// </summary>
[StructLayout(System.Runtime.InteropServices.LayoutKind.Sequential, Pack = 1)]
public record struct Vertex(Vector3 At, uint Color, Vector2 Uv);

/// <summary>
/// Triangles drawn at once. Indices count from <see cref="FirstVertex"/>; at most 32,767 vertices. Clip is in pixels
/// from the upper left corner. No texture: plain colour. A paint is named only where it asks for another state than normal blending;
/// additive light needs none, for its vertices have an opacity of 0.
/// </summary>
public record struct Batch(Texture? Texture, Paint? Paint, Rect Clip, int FirstVertex, int VertexCount, int FirstIndex, int IndexCount);

/// <summary>
/// One frame's picture: what a host draws, in order. A graphic joins an earlier batch of its kind
/// when nothing that it overlaps was drawn since.
/// </summary>
public sealed class DrawList
{
    const int MostVertices = short.MaxValue;
    const int MostItemsLookedAt = 96;

    /// <summary>Triangles of one mesh, waiting to be lined up with their batch.</summary>
    struct Item
    {
        public Mesh Mesh;
        public int FirstPoint, FirstIndex, IndexCount, FirstVertex, Next;
        public Box Box;
    }

    struct Open
    {
        public int FirstItem, LastItem, VertexEnd, IndexCount;
        public Box Box;
    }

    readonly record struct Box(Vector2 Min, Vector2 Max)
    {
        public bool Meets(in Box other) => Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;
        public bool LiesIn(Rect clip) => Min.X >= clip.X && Min.Y >= clip.Y && Max.X <= clip.Right && Max.Y <= clip.Top;
        public Box With(in Box other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));
    }

    Vertex[] vertices = new Vertex[256];
    short[] indices = new short[384];
    Batch[] batches = new Batch[16];
    Open[] open = new Open[16];
    Item[] items = new Item[64];
    int vertexCount, indexCount, batchCount, itemCount;
    Rect screen;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    public ReadOnlySpan<short> Indices => indices.AsSpan(0, indexCount);
    public ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>The arrays behind the spans, longer than what is filled, for libraries that take nothing else.</summary>
    public Vertex[] VertexArray => vertices;
    public short[] IndexArray => indices;

    internal void Begin(Vector2 size)
    {
        vertexCount = indexCount = batchCount = itemCount = 0;
        screen = new(0, 0, size.X, size.Y);
    }

    /// <param name="place">From the mesh's units to pixels from the upper left corner.</param>
    internal void Add(IHost host, Mesh mesh, in Matrix3x2 place, Color color, Texture? texture, Paint? paint, Rect clip)
    {
        if (mesh.VertexCount == 0)
            return;
        Box box = BoxOf(mesh, place);
        if (!box.Meets(new(clip.Min, clip.Max)))
            return;
        // What lies wholly inside its clip needs none, and can share a batch with what stands outside.
        if (box.LiesIn(clip))
            clip = screen;
        Paint? state = paint is { Shader: not "" } or { Blend: Blend.Multiply or Blend.Screen } ? paint : null;
        for (int i = 0; i < mesh.PartCount; i++)
        {
            Mesh.Part part = mesh.PartAt(i, out int pointEnd, out int indexEnd);
            if (indexEnd == part.FirstIndex)
                continue;
            Texture? from = part.Texture ?? texture;
            from?.Prepare(host, mesh.Points[part.FirstPoint..pointEnd]);
            if (from != null && pointEnd - part.FirstPoint > 1)
                from.Magnified = Math.Max(from.Magnified, Magnification(mesh.Points[part.FirstPoint], mesh.Points[part.FirstPoint + 1], place, from));
            int first = vertexCount;
            int batch = FindBatch(from?.Page, state, clip, box, pointEnd - part.FirstPoint);
            bool additive = part.Additive || paint?.Blend == Blend.Additive;
            Copy(mesh.Points[part.FirstPoint..pointEnd], place, color, additive, from, batches[batch].Texture);
            Append(batch, new() { Mesh = mesh, FirstPoint = part.FirstPoint, FirstIndex = part.FirstIndex, IndexCount = indexEnd - part.FirstIndex, FirstVertex = first, Next = -1, Box = box });
        }
    }

    static float Magnification(in Mesh.Point a, in Mesh.Point b, in Matrix3x2 place, Texture texture)
    {
        float own = ((b.Uv - a.Uv) * new Vector2(texture.Width, texture.Height)).Length();
        return own < 1 ? 0 : Vector2.TransformNormal(b.At - a.At, place).Length() / own;
    }

    static Box BoxOf(Mesh mesh, in Matrix3x2 place)
    {
        Vector2 half = (mesh.Max - mesh.Min) / 2, middle = Vector2.Transform(mesh.Min + half, place);
        var reach = new Vector2(MathF.Abs(half.X * place.M11) + MathF.Abs(half.Y * place.M21), MathF.Abs(half.X * place.M12) + MathF.Abs(half.Y * place.M22));
        return new(middle - reach, middle + reach);
    }

    int FindBatch(Texture? page, Paint? paint, Rect clip, in Box box, int points)
    {
        // As early as it may: then rows of like things, each drawn from several pages, need only as many batches as one of them.
        int looked = 0, joined = -1;
        for (int i = batchCount - 1; i >= 0 && looked < MostItemsLookedAt; i--)
        {
            ref Batch batch = ref batches[i];
            bool samePage = batch.Texture == page || page == null && batch.Texture!.White != null;
            if (samePage && batch.Paint == paint && batch.Clip == clip && vertexCount + points - batch.FirstVertex <= MostVertices)
                joined = i;
            if (MeetsItemOf(i, box, ref looked))
                break;
        }
        return joined < 0 ? StartBatch(page, paint, clip) : joined;
    }

    bool MeetsItemOf(int batch, in Box box, ref int looked)
    {
        if (!box.Meets(open[batch].Box))
            return false;
        for (int item = open[batch].FirstItem; item >= 0; item = items[item].Next, looked++)
        {
            if (box.Meets(items[item].Box))
                return true;
        }
        return false;
    }

    int StartBatch(Texture? page, Paint? paint, Rect clip)
    {
        if (batchCount == batches.Length)
        {
            Array.Resize(ref batches, batchCount * 2);
            Array.Resize(ref open, batchCount * 2);
        }
        batches[batchCount] = new(page, paint, clip, vertexCount, 0, 0, 0);
        open[batchCount] = new() { FirstItem = -1, LastItem = -1 };
        return batchCount++;
    }

    void Append(int batch, in Item item)
    {
        if (itemCount == items.Length)
            Array.Resize(ref items, itemCount * 2);
        items[itemCount] = item;
        ref Open end = ref open[batch];
        if (end.LastItem >= 0)
            items[end.LastItem].Next = itemCount;
        else
            end.FirstItem = itemCount;
        end.Box = end.LastItem >= 0 ? end.Box.With(item.Box) : item.Box;
        end.LastItem = itemCount++;
        end.VertexEnd = vertexCount;
        end.IndexCount += item.IndexCount;
    }

    void Copy(ReadOnlySpan<Mesh.Point> points, in Matrix3x2 place, Color color, bool additive, Texture? texture, Texture? page)
    {
        if (vertexCount + points.Length > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, vertexCount + points.Length));
        Rect on = texture?.OnPage ?? default;
        Vector2 uvSize = new(on.Width, -on.Height), uvStart = new(on.X, on.Top);
        if (texture == null && page?.White is { } white)
            uvStart = white;
        uint plain = color.Premultiplied(additive), lastTint = uint.MaxValue, lastColor = plain;
        Span<Vertex> into = vertices.AsSpan(vertexCount, points.Length);
        for (int i = 0; i < points.Length; i++)
        {
            ref readonly Mesh.Point point = ref points[i];
            if (point.Tint != lastTint)
            {
                lastTint = point.Tint;
                lastColor = lastTint == uint.MaxValue ? plain : (color * Unpack(lastTint)).Premultiplied(additive);
            }
            Vector2 at = Vector2.Transform(point.At, place);
            into[i] = new(new(at, 0), lastColor, uvStart + point.Uv * uvSize);
        }
        vertexCount += points.Length;
    }

    static Color Unpack(uint tint) => new((tint & 0xff) / 255f, (tint >> 8 & 0xff) / 255f, (tint >> 16 & 0xff) / 255f, (tint >> 24) / 255f);

    /// <summary>Lines the triangles up, batch by batch.</summary>
    internal void End()
    {
        for (int i = 0; i < batchCount; i++)
        {
            ref Batch batch = ref batches[i];
            ref Open end = ref open[i];
            batch = batch with { VertexCount = end.VertexEnd - batch.FirstVertex, FirstIndex = indexCount, IndexCount = end.IndexCount };
            if (indexCount + end.IndexCount > indices.Length)
                Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + end.IndexCount));
            for (int next = end.FirstItem; next >= 0; next = items[next].Next)
            {
                ref Item item = ref items[next];
                int shift = item.FirstVertex - batch.FirstVertex - item.FirstPoint;
                foreach (ushort index in item.Mesh.Indices.Slice(item.FirstIndex, item.IndexCount))
                    indices[indexCount++] = (short)(index + shift);
            }
        }
    }
}
