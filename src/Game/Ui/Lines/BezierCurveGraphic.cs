/*
 * Samples one cubic curve into CurvePoints and hands them to GenerateLineMesh, which builds the
 * ribbon. The curve runs from the first position to the second, bent by the two TangentHandles.
 * GetPoint and GetTangent evaluate the same four points, so Positions must already hold two.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A line along one cubic curve between its first two points.</summary>
public sealed class BezierCurveGraphic : LineGraphic
{
    public Vector2[] TangentHandles = new Vector2[2];
    public int SmoothingSteps = 30;

    public List<Vector2> CurvePoints { get; } = [];

    /// <summary>A place in the scene.</summary>
    public Vector3 GetPoint(float t) => Node.ToWorld(LocalPoint(t));

    /// <summary>The way on in the scene.</summary>
    public Vector3 GetTangent(float t) =>
        Node.ToWorld(Bezier.GetFirstDerivative(new(Positions[0], 0), new(TangentHandles[0], 0), new(TangentHandles[1], 0), new(Positions[1], 0), t)) - Node.WorldPosition;

    Vector3 LocalPoint(float t) =>
        Bezier.GetPoint(new(Positions[0], 0), new(TangentHandles[0], 0), new(TangentHandles[1], 0), new(Positions[1], 0), t);

    public override void GenerateLine(Mesh mesh)
    {
        // Dead anchors can leave fewer than two positions; CurvePoints then keeps its earlier
        // samples.
        if (!TakeAnchors() || Positions.Count < 2)
            return;
        CurvePoints.Clear();
        // Both ends count, so 30 steps give 31 points.
        for (int i = 0; i <= SmoothingSteps; i++)
        {
            Vector3 point = LocalPoint(i / (float)SmoothingSteps);
            CurvePoints.Add(new(point.X, point.Y));
        }
        GenerateLineMesh(mesh, CurvePoints);
    }
}
