using System.Numerics;

namespace Engine;

/// <summary>
/// The triangles of one graphic in the units of its node: the pivot is the origin, y up. Texture coordinates run from 0 to 1
/// over the whole texture, y up too, so that coordinates taken from the place show a picture upright.
/// </summary>
public sealed class Mesh
{
    public int VertexCount { get; private set; }

    public void Clear() => throw new NotImplementedException();

    /// <summary>
    /// What follows is drawn from this texture; null means the graphic's own. Light is added to what lies behind.
    /// </summary>
    public void Use(Texture? texture, bool additive = false) => throw new NotImplementedException();

    /// <returns>The number of the vertex, for <see cref="Triangle"/>.</returns>
    public int Vertex(Vector2 at, Vector2 uv, Color? color = null) => throw new NotImplementedException();
    public void Triangle(int a, int b, int c) => throw new NotImplementedException();
    public void Quad(Rect at, Rect uv, Color? color = null) => throw new NotImplementedException();
}
