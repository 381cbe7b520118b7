using System.Numerics;

namespace Beaconry.Ui;

/// <summary>How the two handles of a junction hang together.</summary>
public enum BezierControlPointMode { Free, Aligned, Mirrored }

/// <summary>
/// A line along a chain of cubic curves. <see cref="LineGraphic.Positions"/> holds the first point and then,
/// for each curve, two handles and its end.
/// </summary>
public sealed class BezierSplineGraphic : LineGraphic
{
    /// <summary>Pieces for each curve.</summary>
    public int SmoothingSteps = 30;

    /// <summary>One for each junction.</summary>
    public BezierControlPointMode[] ControlPointModes = new BezierControlPointMode[4];

    public List<Vector2> CurvePoints { get; } = [];

    public int CurveCount => (Positions.Count - 1) / 3;

    public Vector3 GetControlPoint(int index) => new(Positions[index], 0);

    /// <summary>A junction takes its handles along.</summary>
    public void SetControlPoint(int index, Vector3 point)
    {
        Vector2 place = new(point.X, point.Y);
        if (index % 3 == 0)
        {
            Vector2 delta = place - Positions[index];
            if (index > 0)
                Positions[index - 1] += delta;
            if (index + 1 < Positions.Count)
                Positions[index + 1] += delta;
        }
        Positions[index] = place;
        EnforceMode(index);
    }

    public BezierControlPointMode GetControlPointMode(int index) => ControlPointModes[(index + 1) / 3];

    public void SetControlPointMode(int index, BezierControlPointMode mode)
    {
        ControlPointModes[(index + 1) / 3] = mode;
        EnforceMode(index);
    }

    void EnforceMode(int index)
    {
        int junction = (index + 1) / 3, middle = junction * 3;
        if (junction + 1 >= ControlPointModes.Length || ControlPointModes[junction] is var mode && mode == BezierControlPointMode.Free || index <= 1)
            return;
        (int kept, int enforced) = index > middle ? (middle + 1, middle - 1) : (middle - 1, middle + 1);
        if (enforced >= Positions.Count)
            return;
        Vector2 tangent = Positions[middle] - Positions[kept];
        if (mode == BezierControlPointMode.Aligned)
            tangent = Vector2.Normalize(tangent) * Vector2.Distance(Positions[middle], Positions[enforced]);
        Positions[enforced] = Positions[middle] + tangent;
    }

    /// <summary>Goes on from the last point, half the rectangle's width further with each.</summary>
    public void AddCurve()
    {
        Vector2 step = new(Node.Rect.Width / 2);
        for (int i = 0; i < 3; i++)
            Positions.Add(Positions[^1] + step);
        ControlPointModes = [.. ControlPointModes, ControlPointModes[^1]];
        EnforceMode(Positions.Count - 4);
    }

    /// <summary>A place in the scene, for a share of the whole chain.</summary>
    public Vector3 GetPoint(float t) => Node.ToWorld(LocalPoint(t));

    /// <summary>The way on in the scene.</summary>
    public Vector3 GetTangent(float t)
    {
        int i = CurveAt(ref t);
        return Node.ToWorld(Bezier.GetFirstDerivative(GetControlPoint(i), GetControlPoint(i + 1), GetControlPoint(i + 2), GetControlPoint(i + 3), t)) - Node.WorldPosition;
    }

    Vector3 LocalPoint(float t)
    {
        int i = CurveAt(ref t);
        return Bezier.GetPoint(GetControlPoint(i), GetControlPoint(i + 1), GetControlPoint(i + 2), GetControlPoint(i + 3), t);
    }

    /// <summary>The first point of the curve in which the share lies; the share becomes the curve's own.</summary>
    int CurveAt(ref float t)
    {
        if (t >= 1)
        {
            t = 1;
            return Positions.Count - 4;
        }
        t = Math.Clamp(t, 0, 1) * CurveCount;
        int curve = (int)t;
        t -= curve;
        return curve * 3;
    }

    public override void GenerateLine(Mesh mesh)
    {
        if (!TakeAnchors())
            return;
        if (Positions.Count < 4)
        {
            Positions.Add(default);
            AddCurve();
            Redraw();
            return;
        }
        int steps = SmoothingSteps * CurveCount;
        CurvePoints.Clear();
        for (int i = 0; i <= steps; i++)
        {
            Vector3 point = LocalPoint(i / (float)steps);
            CurvePoints.Add(new(point.X, point.Y));
        }
        GenerateLineMesh(mesh, CurvePoints);
    }

    /// <summary>Drops points that make no whole curve.</summary>
    public override void Validate()
    {
        int extra = (Positions.Count - 4) % 3;
        if (extra > 0)
            Positions.RemoveRange(Positions.Count - extra, extra);
    }
}
