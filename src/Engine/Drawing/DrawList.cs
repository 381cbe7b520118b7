using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

public enum Blend { Normal, Additive, Multiply, Screen }

/// <summary>How a graphic is drawn when a plain picture is not enough; one can be shared by many.</summary>
public sealed class Paint
{
    public Texture? Texture { get; set; }
    public Blend Blend { get; set; }

    /// <summary>A named effect of the host, such as "grey"; empty for none.</summary>
    public string Shader { get; set; } = "";
    public Dictionary<string, Vector4> Values { get; set; } = [];
}

/// <summary>One corner of a triangle: place in pixels from the upper left corner of the screen, premultiplied colour, texture coordinates.</summary>
[StructLayout(System.Runtime.InteropServices.LayoutKind.Sequential, Pack = 1)]
public record struct Vertex(Vector3 At, uint Color, Vector2 Uv);

/// <summary>Triangles drawn at once. Indices count from <see cref="FirstVertex"/>; at most 32,767 vertices. Clip is in pixels from the upper left corner.</summary>
public record struct Batch(Texture? Texture, Paint? Paint, Rect Clip, int FirstVertex, int VertexCount, int FirstIndex, int IndexCount);

/// <summary>One frame's picture: what a host draws, in order.</summary>
public sealed class DrawList
{
    public ReadOnlySpan<Vertex> Vertices => throw new NotImplementedException();
    public ReadOnlySpan<short> Indices => throw new NotImplementedException();
    public ReadOnlySpan<Batch> Batches => throw new NotImplementedException();
}

/// <summary>Lays out what is dirty, rebuilds meshes and, where somebody looks, fills the draw list.</summary>
internal sealed class Painter(Game game)
{
    readonly Game game = game;

    public void Step() { }
}
