/*
 * Draws a fan of triangles from the pivot to the vertices, which are sorted by angle, so their
 * order in the list does not matter.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A free shape around the pivot.</summary>
public sealed class PolygonGraphic : Graphic
{
    public List<Vector2> Vertices = [];

    protected override void Fill(Mesh mesh)
    {
        if (Vertices.Count < 3)
            return;
        Vector2 pivot = Node.Pivot, middle = new(0.5f);
        int center = mesh.Vertex(pivot, middle), count = Vertices.Count;
        foreach (Vector2 vertex in Vertices.OrderBy(vertex => MathF.Atan2(vertex.X, vertex.Y)))
            mesh.Vertex(pivot + vertex, middle);
        // Rim vertices are numbered 1 to count, after the centre.
        for (int i = 1; i < count; i++)
            mesh.Triangle(i + 1, center, i);
        mesh.Triangle(count, center, 1);
    }
}
