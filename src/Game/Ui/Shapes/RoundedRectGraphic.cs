/*
 * Builds the mesh of a rectangle centred on the origin whose corners are arcs. A redraw enters at
 * Fill, which bounds CornerRadius and then makes either a fan from the middle or a strip between
 * two outlines. Both take their points from FindOutline, which goes counter-clockwise from the top
 * right corner and joins the arcs of GenerateCornerVerts. AltGenerateMesh is an entry of its own
 * that builds the filled shape on fixed vertex numbers.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A rectangle with round corners, filled or as a ring.</summary>
public sealed class RoundedRectGraphic : Picture
{
    const float LeastRadius = 0.001f;

    public float CornerRadius = 20;

    /// <summary>Top right, top left, bottom left, bottom right.</summary>
    public float[] CornerRadii = new float[4];

    /// <summary>Pieces of a corner's arc.</summary>
    public int CornerResolution = 8;

    /// <summary>Draws a ring.</summary>
    public bool Puncture;
    public bool UseSeparateCornerRadii;

    /// <summary>How wide the ring is, as a share of the largest radius that the rectangle allows.</summary>
    public float ThicknessMultiplier = 0.2f;

    readonly List<Vector2> outline = [], inner = [];

    /// <summary>Of the ring last drawn.</summary>
    public float Thickness { get; private set; }

    /// <summary>
    /// AltGenerateMesh enters its four inner points and eight arc ends here; the points within an
    /// arc are not entered.
    /// </summary>
    internal Dictionary<Vector2, int> IndicesByVertex { get; } = [];

    /// <summary>
    /// Keeps the caller's array, not a copy, and asks for no redraw. With separate radii,
    /// FindOutline reads entries 0 to 3.
    /// </summary>
    public void SetCornerRadii(float[] radii) => CornerRadii = radii;

    /// <summary>
    /// Despite the name this is the largest radius: half the shorter side less LeastRadius. A
    /// rectangle of 200 by 100 gives 49.999.
    /// </summary>
    public float GetMinCornerRadius() => Math.Min(Node.Rect.Width, Node.Rect.Height) * 0.5f - LeastRadius;

    public void Refresh() { }

    protected override void Fill(Mesh mesh)
    {
        // On a tiny rectangle the upper bound would fall below the lower one and Math.Clamp would
        // throw, hence the Max. The result stays in the field, so a small rectangle lowers the
        // radius for later draws too.
        CornerRadius = Math.Clamp(CornerRadius, LeastRadius, Math.Max(LeastRadius, GetMinCornerRadius()));
        if (Puncture)
            FillRing(mesh);
        else
            FillWhole(mesh);
    }

    void FillWhole(Mesh mesh)
    {
        FindOutline(outline, 0);
        // The triangles count on the middle being vertex 0 and the outline 1 to count, so nothing
        // may be added to the mesh earlier.
        int center = mesh.Vertex(default, new(0.5f)), count = outline.Count;
        foreach (Vector2 point in outline)
            AddVertex(mesh, point);
        for (int i = 1; i < count; i++)
            mesh.Triangle(center, i + 1, i);
        mesh.Triangle(center, 1, count);
    }

    void FillRing(Mesh mesh)
    {
        IndicesByVertex.Clear();
        Thickness = ThicknessMultiplier * GetMinCornerRadius();
        FindOutline(outline, 0);
        // Same corner centres and angles with a changed radius, so inner[i] belongs to outline[i].
        FindOutline(inner, Thickness);
        for (int i = 0; i < outline.Count; i++)
        {
            int next = (i + 1) % outline.Count;
            int first = AddVertex(mesh, inner[i]);
            AddVertex(mesh, outline[i]);
            AddVertex(mesh, inner[next]);
            AddVertex(mesh, outline[next]);
            mesh.Triangle(first, first + 3, first + 1);
            mesh.Triangle(first, first + 2, first + 3);
        }
    }

    void FindOutline(List<Vector2> into, float inset)
    {
        into.Clear();
        Vector2 half = Node.Rect.Size / 2;
        for (int corner = 0; corner < 4; corner++)
        {
            float radius = UseSeparateCornerRadii ? CornerRadii[corner] : CornerRadius;
            Vector2 towards = new(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
            into.AddRange(GenerateCornerVerts((half - new Vector2(radius)) * towards, radius - inset, corner * 90, CornerResolution));
        }
    }

    /// <summary>The points of an arc of 90 degrees.</summary>
    public static Vector2[] GenerateCornerVerts(Vector2 center, float radius, float startAngle, int resolution)
    {
        // At least one piece, or the division below fails. A resolution of 8 gives nine points,
        // 11.25 degrees apart with both ends included.
        resolution = Math.Max(1, resolution);
        var points = new Vector2[resolution + 1];
        for (int i = 0; i <= resolution; i++)
        {
            (float sine, float cosine) = MathF.SinCos((startAngle + i * 90f / resolution) * (MathF.PI / 180));
            points[i] = center + radius * new Vector2(cosine, sine);
        }
        return points;
    }

    /// <summary>
    /// Spreads the texture over the rectangle: at 200 by 100, the point (100, -50) gets (1, 0).
    /// </summary>
    int AddVertex(Mesh mesh, Vector2 point) => mesh.Vertex(point, point / Node.Rect.Size + new Vector2(0.5f));

    /// <summary>The filled shape from an inner rectangle, four bands and four fans, which share their vertices.</summary>
    public void AltGenerateMesh(Mesh mesh)
    {
        mesh.Clear();
        IndicesByVertex.Clear();
        CornerRadius = Math.Clamp(CornerRadius, LeastRadius, Math.Max(LeastRadius, GetMinCornerRadius()));
        Vector2 half = Node.Rect.Size / 2, inside = half - new Vector2(CornerRadius);
        Vector2[] centers = [inside, inside * new Vector2(-1, 1), -inside, inside * new Vector2(1, -1)];
        foreach (Vector2 center in centers)
            Key(center);
        // Where the straight edges meet the arcs, counter-clockwise: first and last point of each corner.
        Vector2[] ends =
        [
            new(half.X, inside.Y), new(inside.X, half.Y), new(-inside.X, half.Y), new(-half.X, inside.Y),
            new(-half.X, -inside.Y), new(-inside.X, -half.Y), new(inside.X, -half.Y), new(half.X, -inside.Y),
        ];
        foreach (Vector2 end in ends)
            Key(end);

        mesh.Triangle(0, 1, 2);
        mesh.Triangle(0, 2, 3);
        for (int corner = 0; corner < 4; corner++)
        {
            // Corner n has its inner point at vertex n and its arc ends at 4 + 2n and 5 + 2n.
            // Corner 3 gives last 11, next 0 and nextFirst 4, which closes the turn.
            int last = 5 + 2 * corner, next = (corner + 1) % 4, nextFirst = 4 + 2 * next;
            mesh.Triangle(corner, last, nextFirst);
            mesh.Triangle(corner, nextFirst, next);
            BuildCorner(mesh, centers[corner], corner, last - 1, last);
        }

        void Key(Vector2 point) => IndicesByVertex[point] = AddVertex(mesh, point);
    }

    /// <summary>The fan from a corner's inner point over its arc.</summary>
    void BuildCorner(Mesh mesh, Vector2 center, int corner, int first, int last)
    {
        int before = first;
        // Both arc ends exist already, so only points between them are added: a resolution of 8
        // adds eight, at 10 to 80 degrees, and makes nine triangles.
        for (int i = 1; i <= CornerResolution; i++)
        {
            (float sine, float cosine) = MathF.SinCos((corner + i / (CornerResolution + 1f)) * (MathF.PI / 2));
            int point = AddVertex(mesh, center + CornerRadius * new Vector2(cosine, sine));
            mesh.Triangle(corner, before, point);
            before = point;
        }
        mesh.Triangle(corner, before, last);
    }
}
