using System.Numerics;

namespace Beaconry.Ui;

/// <summary>
/// A ribbon through a list of points. Its texture lies across and along it and starts over beyond its edges,
/// so that shifting it lets a line grow and leave.
/// </summary>
public class LineGraphic : Picture
{
    public float Thickness = 1;
    public List<Vector2> Positions = [];

    /// <summary>Takes the points from the places of nodes.</summary>
    public bool UseAnchors;
    public List<Node?> PositionAnchors = [];

    /// <summary>How much of the texture lies across and along the line, and by how much it is shifted back.</summary>
    public Vector2 UVScale = Vector2.One;
    public Vector2 UVOffset;

    readonly List<NodeInfo> _nodeInfos = [];
    Vector2[] corners = [];

    /// <summary>A point with the share of the line's length that lies before it.</summary>
    public readonly record struct NodeInfo(float progress, Vector2 position);

    /// <summary>Every point but the first, and the last once more at progress 2. Made with the mesh.</summary>
    public IReadOnlyList<NodeInfo> Nodes => _nodeInfos;

    public static float GetLength(IReadOnlyList<Vector2> path)
    {
        float length = 0;
        for (int i = 1; i < path.Count; i++)
            length += Vector2.Distance(path[i - 1], path[i]);
        return length;
    }

    public float GetTotalLength() => GetLength(Positions);

    /// <summary>The start of the piece in which that share of the length lies; the end of the first piece within the first.</summary>
    public Vector3 GetExactlyPosition(float progress)
    {
        int piece = PieceAt(progress);
        return new(_nodeInfos[Math.Max(0, piece)].position, 0);
    }

    /// <summary>The direction of that piece, zero in the first two and beyond the end.</summary>
    public Vector3 GetExactlyTangent(float progress)
    {
        int piece = PieceAt(progress);
        return piece < 0 ? default : new(_nodeInfos[piece + 1].position - _nodeInfos[piece].position, 0);
    }

    int PieceAt(float progress)
    {
        for (int i = 1; i < _nodeInfos.Count - 1; i++)
        {
            if (_nodeInfos[i].progress <= progress && progress <= _nodeInfos[i + 1].progress)
                return i;
        }
        return -1;
    }

    /// <summary>Whether the nodes stand elsewhere than the points that were taken from them.</summary>
    public virtual bool ShouldRebuild()
    {
        if (!UseAnchors)
            return false;
        if (PositionAnchors.Count != Positions.Count)
            return true;
        foreach (Node? anchor in PositionAnchors)
        {
            if (anchor.IfAlive() is { } living && !Positions.Contains(PlaceOf(living)))
                return true;
        }
        return false;
    }

    public virtual void GenerateLine(Mesh mesh)
    {
        if (TakeAnchors() && Positions.Count >= 2)
            GenerateLineMesh(mesh, Positions);
    }

    /// <returns>False when there are too few nodes for a line.</returns>
    protected bool TakeAnchors()
    {
        if (!UseAnchors)
            return true;
        if (PositionAnchors.Count < 2)
            return false;
        if (ShouldRebuild())
        {
            Positions.Clear();
            foreach (Node? anchor in PositionAnchors)
            {
                if (anchor.IfAlive() is { } living)
                    Positions.Add(PlaceOf(living));
            }
        }
        return true;
    }

    Vector2 PlaceOf(Node anchor)
    {
        Vector3 local = Node.ToLocal(anchor.WorldPosition);
        return new(local.X, local.Y);
    }

    /// <summary>The ribbon with mitred corners, in four vertices a piece.</summary>
    public virtual void GenerateLineMesh(Mesh mesh, IReadOnlyList<Vector2> points)
    {
        mesh.Clear();
        FindCorners(points);
        float total = _nodeInfos[^1].progress, length = 0;
        for (int i = 0; i < _nodeInfos.Count; i++)
            _nodeInfos[i] = _nodeInfos[i] with { progress = _nodeInfos[i].progress / total };
        _nodeInfos.Add(new(2, points[^1]));

        float left = -UVOffset.X, right = UVScale.X - UVOffset.X;
        for (int i = 0; i < points.Count - 1; i++)
        {
            float from = length / total * UVScale.Y - UVOffset.Y;
            length += Vector2.Distance(points[i], points[i + 1]);
            float to = length / total * UVScale.Y - UVOffset.Y;
            int first = mesh.Vertex(corners[2 * i], new(left, from));
            mesh.Vertex(corners[2 * i + 1], new(right, from));
            mesh.Vertex(corners[2 * i + 2], new(left, to));
            mesh.Vertex(corners[2 * i + 3], new(right, to));
            mesh.Triangle(first, first + 1, first + 3);
            mesh.Triangle(first + 3, first + 2, first);
        }
    }

    /// <summary>The ribbon as one strip with shared vertices; its texture runs by the length of its edges.</summary>
    public void AltGenerateLine(Mesh mesh)
    {
        mesh.Clear();
        if (!TakeAnchors() || Positions.Count < 2)
            return;
        FindCorners(Positions);
        float left = 0, right = 0;
        mesh.Vertex(corners[0], new(0, 0));
        mesh.Vertex(corners[1], new(1, 0));
        for (int i = 1; i < Positions.Count; i++)
        {
            float ahead = right - left;
            left += 2 * Math.Max(ahead, 0) + Vector2.Distance(corners[2 * i], corners[2 * i - 2]) * UVScale.Y;
            right += 2 * Math.Max(-ahead, 0) + Vector2.Distance(corners[2 * i + 1], corners[2 * i - 1]) * UVScale.Y;
            int last = mesh.Vertex(corners[2 * i], new(0, left)) - 2;
            mesh.Vertex(corners[2 * i + 1], new(1, right));
            mesh.Triangle(last, last + 1, last + 3);
            mesh.Triangle(last + 3, last + 2, last);
        }
    }

    /// <summary>Left and right edge at every point; notes the way to each point on the side.</summary>
    void FindCorners(IReadOnlyList<Vector2> points)
    {
        if (corners.Length < points.Count * 2)
            corners = new Vector2[points.Count * 2];
        _nodeInfos.Clear();
        float half = Thickness / 2, length = 0;
        Vector2 pivot = Node.Pivot, side = SideOf(points[1] - points[0]) * half;
        corners[0] = points[0] - side + pivot;
        corners[1] = points[0] + side + pivot;
        for (int i = 1; i < points.Count; i++)
        {
            Vector2 way = points[i] - points[i - 1], mitre = default;
            length += way.Length();
            side = SideOf(way) * half;
            if (i + 1 < points.Count)
                mitre = Direction(way) * MathF.Tan(Bend(way, points[i + 1] - points[i]) / 2) * half;
            corners[2 * i] = points[i] - side - mitre + pivot;
            corners[2 * i + 1] = points[i] + side + mitre + pivot;
            _nodeInfos.Add(new(length, points[i]));
        }
    }

    static Vector2 SideOf(Vector2 way) => Direction(new(way.Y, -way.X));

    // Points that coincide have no direction.
    static Vector2 Direction(Vector2 way) => way.LengthSquared() > 1e-10f ? Vector2.Normalize(way) : default;

    /// <summary>The angle from one way to the next, positive to the left.</summary>
    static float Bend(Vector2 way, Vector2 next) => MathF.Atan2(way.X * next.Y - way.Y * next.X, Vector2.Dot(way, next));

    /// <summary>Puts the points right after they were changed.</summary>
    public virtual void Refresh() => Validate();

    public virtual void Validate() { }

    protected override void Fill(Mesh mesh)
    {
        if (Texture is { Repeat: false } texture)
            texture.Repeat = true;
        GenerateLine(mesh);
    }
}
