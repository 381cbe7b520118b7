/*
 * Checks the geometry of lines, splines and Bézier curves by calling their methods directly,
 * without playing any frames. Make builds a line of thickness 10 from given points, GenerateLine
 * writes its ribbon into the shared mesh, and AssertCorners compares the mesh's points in order.
 * The game is needed here only as the ground on which nodes stand, so it is a bare one without the
 * project's content.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class LineTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), AppContext.BaseDirectory);
    readonly Mesh mesh = new();

    public void Dispose() => game.Dispose();

    T Make<T>(params Vector2[] points) where T : LineGraphic, new()
    {
        // With the pivot in the corner and a size of 40, the node's local origin is its lower left
        // corner and its centre lies at (20, 20).
        T line = new Node("Line") { Pivot = default, Size = new(40, 40) }.Add<T>();
        (line.Thickness, line.Positions) = (10, [.. points]);
        return line;
    }

    void AssertCorners(params Vector2[] expected) => AssertNear(expected, [.. mesh.Points.ToArray().Select(point => point.At)]);

    static void AssertNear(IReadOnlyList<Vector2> expected, IReadOnlyList<Vector2> found)
    {
        Assert.Equal(expected.Count, found.Count);
        for (int i = 0; i < expected.Count; i++)
            Assert.True(Vector2.Distance(expected[i], found[i]) < 0.001f, $"{i}: {found[i]} in place of {expected[i]}");
    }

    [Fact]
    public void A_line_is_a_ribbon_whose_texture_runs_along_it()
    {
        LineGraphic line = Make<LineGraphic>(new(0, 0), new(100, 0));
        line.UVScale = new(1, 0.5f);
        line.UVOffset = new(0, 0.2f);
        line.GenerateLine(mesh);
        AssertCorners(new(0, 5), new(0, -5), new(100, 5), new(100, -5));
        Assert.Equal(new Vector2(0, -0.2f), mesh.Points[0].Uv);
        // The offset is taken away after scaling: at the far lower corner 1 * 0.5 - 0.2 gives 0.3.
        Assert.Equal(new Vector2(1, 0.3f), mesh.Points[3].Uv);
        Assert.Equal([new(1, new(100, 0)), new(2, new(100, 0))], line.Nodes);
    }

    [Fact]
    public void A_corner_is_mitred_so_that_the_ribbon_keeps_its_width()
    {
        Make<LineGraphic>(new(0, 0), new(100, 0), new(100, 100)).GenerateLine(mesh);
        // The edges of the two pieces lie 5 from their middle lines and cross at (95, 5) and (105,
        // -5). These corners occur twice because each piece brings four points of its own.
        AssertCorners(new(0, 5), new(0, -5), new(95, 5), new(105, -5), new(95, 5), new(105, -5), new(95, 100), new(105, 100));
    }

    [Fact]
    public void Points_follow_the_nodes_that_they_are_taken_from()
    {
        LineGraphic line = Make<LineGraphic>();
        Node end = new("End", line.Node) { LocalPosition = new(60, 0, 0) };
        (line.UseAnchors, line.PositionAnchors) = (true, [new("Start", line.Node), null, end]);
        line.GenerateLine(mesh);
        // The empty anchor is skipped. The start node was given no position and so lies at the
        // centre of the line's node, (20, 20).
        AssertNear([new(20, 20), new(60, 0)], line.Positions);

        line.PositionAnchors.RemoveAt(1);
        // Removing the empty anchor changes no point, so nothing has to be built again; moving an
        // anchor does.
        Assert.False(line.ShouldRebuild());
        end.LocalPosition = new(60, 30, 0);
        Assert.True(line.ShouldRebuild());
        line.GenerateLine(mesh);
        AssertNear([new(20, 20), new(60, 30)], line.Positions);
    }

    [Fact]
    public void Something_can_travel_along_the_line()
    {
        LineGraphic line = Make<LineGraphic>(new(0, 0), new(10, 0), new(20, 0), new(30, 10), new(30, 20));
        line.GenerateLine(mesh);
        // The first and last points are not part of the way: 0 stands for the second point and 1
        // for the fourth. At 0.6 the answer is the middle point itself, with no blending, and the
        // tangent is the step to the next point, (30, 10) - (20, 0). Beyond 1 the tangent is zero.
        Assert.Equal(new(10, 0, 0), line.GetExactlyPosition(0));
        Assert.Equal(new(20, 0, 0), line.GetExactlyPosition(0.6f));
        Assert.Equal(new(10, 10, 0), line.GetExactlyTangent(0.6f));
        Assert.Equal(new(30, 10, 0), line.GetExactlyPosition(1));
        Assert.Equal(default, line.GetExactlyTangent(1.5f));
    }

    [Fact]
    public void Handles_of_a_spline_hang_together_as_its_junctions_say()
    {
        BezierSplineGraphic line = Make<BezierSplineGraphic>(new(0, 0), new(10, 0), new(20, 0), new(30, 0), new(40, 0), new(50, 0), new(60, 0));
        line.SetControlPointMode(2, BezierControlPointMode.Mirrored);
        line.SetControlPoint(2, new(20, 10, 0));
        // Point 3 is the junction at (30, 0). The handle set to (20, 10) lies (-10, 10) away from
        // it, so the mirrored one goes to (40, -10).
        Assert.Equal(new Vector2(40, -10), line.Positions[4]);

        line.SetControlPointMode(2, BezierControlPointMode.Aligned);
        line.SetControlPoint(4, new(30, -30, 0));
        // Aligned handles share a direction but keep their own lengths. Handle 4 now points
        // straight down, so handle 2 points straight up, still √200 from the junction.
        Assert.True(Vector2.Distance(new(30, MathF.Sqrt(200)), line.Positions[2]) < 0.001f);

        line.SetControlPoint(3, new(35, 0, 0));
        // Moving a junction takes its handles along, here by 5 in X.
        Assert.Equal(new Vector2(35, -30), line.Positions[4]);
    }

    [Fact]
    public void A_spline_without_enough_points_grows_to_a_curve_and_is_drawn_next_time()
    {
        BezierSplineGraphic line = Make<BezierSplineGraphic>();
        line.GenerateLine(mesh);
        // The first call only fills in four points and leaves the mesh empty. The second draws the
        // curve in 30 pieces of four points each.
        Assert.Equal((4, 0), (line.Positions.Count, mesh.VertexCount));
        line.GenerateLine(mesh);
        Assert.Equal(30 * 4, mesh.VertexCount);
        Assert.True(Vector3.Distance(new(60, 60, 0), line.Node.ToLocal(line.GetPoint(1))) < 0.01f);

        line.Positions.AddRange([default, default]);
        line.Refresh();
        // Curves share their end points, so 4, 7 or 10 points make whole ones. Six do not, and
        // Refresh drops the two that are left over.
        Assert.Equal(4, line.Positions.Count);
    }

    [Fact]
    public void Curves_end_at_their_last_point()
    {
        Vector3 a = new(0, 0, 0), b = new(0, 10, 0), c = new(10, 10, 0), d = new(10, 0, 0);
        // The parameter is held between 0 and 1, so 1.5 gives the end point, and the derivative at
        // -1 is that at 0, 3 * (b - a).
        Assert.Equal(c, Bezier.GetPoint(a, b, c, 1.5f));
        Assert.Equal(new(5, 7.5f, 0), Bezier.GetPoint(a, b, c, d, 0.5f));
        Assert.Equal(new(0, 30, 0), Bezier.GetFirstDerivative(a, b, c, d, -1));

        BezierCurvePath path = new Node("Path").Add<BezierCurvePath>();
        (path.targetPos, path.target) = (d, new("Target") { WorldPosition = c });
        // The target node goes before targetPos, which holds another place here. After the node is
        // destroyed the path still ends where it last was, and doesn't fall back to targetPos.
        Assert.Equal(c, path.GetPoint(1));
        path.target.Destroy();
        Assert.Equal(c, path.GetPoint(1));
    }
}
