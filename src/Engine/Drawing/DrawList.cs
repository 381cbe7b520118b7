using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One corner of a triangle: place in pixels from the upper left corner of the screen, premultiplied colour, texture coordinates from the texture's upper left corner.</summary>
[StructLayout(System.Runtime.InteropServices.LayoutKind.Sequential, Pack = 1)]
public record struct Vertex(Vector3 At, uint Color, Vector2 Uv);

/// <summary>
/// Triangles drawn at once. Indices count from <see cref="FirstVertex"/>; at most 32,767 vertices. Clip is in pixels
/// from the upper left corner. No texture: plain colour. A paint is named only where it asks for another state than normal blending;
/// additive light needs none, for its vertices have an opacity of 0.
/// </summary>
public record struct Batch(Texture? Texture, Paint? Paint, Rect Clip, int FirstVertex, int VertexCount, int FirstIndex, int IndexCount);

/// <summary>One frame's picture: what a host draws, in order.</summary>
public sealed class DrawList
{
    Vertex[] vertices = [];
    short[] indices = [];
    Batch[] batches = [];
    int vertexCount, indexCount, batchCount;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    public ReadOnlySpan<short> Indices => indices.AsSpan(0, indexCount);
    public ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>The arrays behind the spans, longer than what is filled, for libraries that take nothing else.</summary>
    public Vertex[] VertexArray => vertices;
    public short[] IndexArray => indices;

    internal void Clear() => vertexCount = indexCount = batchCount = 0;
}
