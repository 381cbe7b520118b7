using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A regular polygon, filled or as a ring. With many corners it is a circle; a radial fill draws a part of the turn.</summary>
public sealed class RegularPolygonGraphic : Picture
{
    public new int Corners = 3;

    /// <summary>Degrees by which it is turned.</summary>
    public float OffsetAngle;

    /// <summary>Draws a ring, as wide as this share of the radius.</summary>
    public bool Puncture;
    public float Thickness = 0.5f;

    public void SetCornerCount(int count)
    {
        if (count <= 2)
            return;
        Corners = count;
        Redraw();
    }

    public void Refresh() { }

    float Limit => FillKind == FillKind.None ? 360 : Math.Clamp(Filled, 0, 1) * 360;

    protected override void Fill(Mesh mesh)
    {
        if (Puncture)
            FillRing(mesh);
        else
            FillWhole(mesh);
    }

    void FillWhole(Mesh mesh)
    {
        int center = mesh.Vertex(default, new(0.5f));
        for (int i = 0; i <= Corners; i++)
        {
            float angle = AngleOf(i);
            Vector2 way = Way(angle + OffsetAngle);
            mesh.Vertex(way * Reach(angle), way * 0.5f + new Vector2(0.5f));
            if (i > 0)
                mesh.Triangle(center, i, i + 1);
        }
    }

    void FillRing(Mesh mesh)
    {
        float hole = 1 - Thickness;
        for (int i = 0; i <= Corners; i++)
        {
            float angle = AngleOf(i);
            Vector2 point = Way(angle + OffsetAngle) * Reach(angle), uv = Way(angle) * 0.5f;
            int outer = mesh.Vertex(point, uv + new Vector2(0.5f));
            mesh.Vertex(point * hole, uv * hole + new Vector2(0.5f));
            if (i == 0)
                continue;
            mesh.Triangle(outer - 2, outer - 1, outer);
            mesh.Triangle(outer - 1, outer + 1, outer);
        }
    }

    float AngleOf(int corner) => Math.Min(corner * 360f / Corners, Limit);

    /// <summary>How far the edge is from the middle: between two corners less than at them.</summary>
    float Reach(float angle)
    {
        float half = 180f / Corners;
        return Node.Rect.Width / 2 * Cosine(half) / Cosine(angle % (2 * half) - half);
    }

    static float Cosine(float degrees) => MathF.Cos(degrees * (MathF.PI / 180));

    static Vector2 Way(float degrees)
    {
        (float sine, float cosine) = MathF.SinCos(degrees * (MathF.PI / 180));
        return new(cosine, sine);
    }
}
