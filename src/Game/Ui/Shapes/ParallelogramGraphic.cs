using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A rectangle that leans within its bounds, filled or as a ring.</summary>
public sealed class ParallelogramGraphic : Picture
{
    /// <summary>To the right by a share of the width; below 0 to the left.</summary>
    public float Skew;

    /// <summary>Draws a ring, as wide as this share of the sides.</summary>
    public bool Puncture;
    public float Thickness;

    public void Refresh() { }

    protected override void Fill(Mesh mesh)
    {
        Vector2 size = Node.Rect.Size, half = size / 2, lean = new(size.X * Skew * 0.5f, 0);
        // From the upper right corner against the clock; two opposite ones move inwards.
        int moved = Skew > 0 ? 1 : 0;
        Span<Vector2> corners = [half, new(-half.X, half.Y), -half, new(half.X, -half.Y)];
        corners[moved] += lean;
        corners[moved + 2] -= lean;
        if (!Puncture)
        {
            foreach (Vector2 corner in corners)
                Add(corner);
            mesh.Triangle(0, 1, 2);
            mesh.Triangle(2, 3, 0);
            return;
        }

        Vector2 edge = size * Thickness * 0.5f;
        Span<Vector2> inner = [corners[0] - edge, corners[1] + new Vector2(edge.X, -edge.Y), corners[2] + edge, corners[3] + new Vector2(-edge.X, edge.Y)];
        inner[1 - moved] -= lean * Thickness;
        inner[3 - moved] += lean * Thickness;
        for (int i = 0; i < 4; i++)
        {
            Add(inner[i]);
            Add(corners[i]);
        }
        for (int i = 0; i < 8; i += 2)
        {
            mesh.Triangle(i, i + 1, (i + 3) % 8);
            mesh.Triangle(i, (i + 3) % 8, (i + 2) % 8);
        }

        void Add(Vector2 point) => mesh.Vertex(point, point / size + new Vector2(0.5f));
    }
}
