/*
 * Checks the meshes that the shape graphics build, by vertex count, by the position of chosen
 * vertices and by total area. Make puts a graphic on a node of a given size, Point reads one
 * vertex and AreaOf adds up the triangles. Coordinates have their origin in the middle of the
 * rectangle. After a property of a shape already drawn is changed, the tests call Redraw before
 * they measure again.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class ShapeTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), AppContext.BaseDirectory);

    public void Dispose() => game.Dispose();

    T Make<T>(float width, float height) where T : Graphic, new() => new Node("Shape") { Size = new(width, height) }.Add<T>();

    static Vector2 Point(Graphic shape, int index) => shape.MeshAt(1).Points[index].At;

    static void AssertNear(Vector2 expected, Vector2 found) => Assert.True(Vector2.Distance(expected, found) < 0.01f, $"{found} in place of {expected}");

    /// <summary>The area of all triangles; one that lies the other way round counts as well.</summary>
    static float AreaOf(Mesh mesh)
    {
        float area = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector2 a = mesh.Points[mesh.Indices[i]].At, b = mesh.Points[mesh.Indices[i + 1]].At - a, c = mesh.Points[mesh.Indices[i + 2]].At - a;
            // Half of the cross product of two edges is a triangle's area; its sign depends on the
            // winding, so it is dropped.
            area += MathF.Abs(b.X * c.Y - b.Y * c.X) / 2;
        }
        return area;
    }

    [Fact]
    public void Corners_are_no_rounder_than_the_rectangle_allows()
    {
        RoundedRectGraphic shape = Make<RoundedRectGraphic>(100, 60);
        (shape.CornerRadius, shape.CornerResolution) = (50, 4);
        // Four corners of 4 + 1 points each make 20, and one more vertex makes 21. The radius of
        // 50 is cut to just under half of the shorter side, 30.
        Assert.Equal(21, shape.MeshAt(1).VertexCount);
        Assert.Equal(29.999f, shape.CornerRadius, 0.0001f);
        AssertNear(new(50, 0), Point(shape, 1));
        float area = AreaOf(shape.MeshAt(1));

        Mesh alternative = new();
        shape.AltGenerateMesh(alternative);
        Assert.InRange(AreaOf(alternative), area, area * 1.02f);

        (shape.Puncture, shape.ThicknessMultiplier) = (true, 0.5f);
        shape.Redraw();
        Assert.Equal(20 * 4, shape.MeshAt(1).VertexCount);
        // The frame is half of the radius thick, 0.5 * 30 = 15, so its inner edge lies at 50 - 15
        // = 35.
        AssertNear(new(35, 0), Point(shape, 0));
    }

    [Fact]
    public void A_polygon_can_be_drawn_for_a_part_of_its_turn()
    {
        RegularPolygonGraphic shape = Make<RegularPolygonGraphic>(100, 20);
        shape.SetCornerCount(6);
        // Two corners make no polygon, so the call leaves the six in place.
        shape.SetCornerCount(2);
        (shape.FillKind, shape.Filled) = (FillKind.Radial, 0.25f);
        // The radius is half of the width, 50. A quarter turn ends at 90 degrees, in the middle of
        // the edge between the corners at 60 and 120, where a hexagon is 50 * cos(30°) = 43.3 from
        // its centre.
        AssertNear(new(0, 50 * MathF.Cos(MathF.PI / 6)), Point(shape, 7));

        shape.FillKind = FillKind.None;
        float whole = AreaOf(shape.MeshAt(1));
        (shape.Puncture, shape.Thickness, shape.OffsetAngle) = (true, 0.5f, -30);
        shape.Redraw();
        // A hole of half the radius takes a quarter of the area, and turning the shape changes
        // nothing about that. The ring has two vertices for each corner, so vertex 12 closes it on
        // vertex 0.
        Assert.Equal(whole * 0.75f, AreaOf(shape.MeshAt(1)), 0.1f);
        AssertNear(Point(shape, 0), Point(shape, 12));
    }

    [Theory]
    [InlineData(0.2f, 1, -40, 3, 40)]
    [InlineData(-0.2f, 0, 40, 2, -40)]
    public void A_parallelogram_leans_inside_its_rectangle(float skew, int upper, float upperX, int lower, float lowerX)
    {
        ParallelogramGraphic shape = Make<ParallelogramGraphic>(100, 50);
        shape.Skew = skew;
        // The rectangle's corners lie at 50 to either side. The lean moves one upper and the
        // opposite lower corner 10 inwards, and the sign of the skew decides which pair.
        AssertNear(new(upperX, 25), Point(shape, upper));
        AssertNear(new(lowerX, -25), Point(shape, lower));
        (shape.Puncture, shape.Thickness) = (true, 0.2f);
        shape.Redraw();
        Assert.InRange(AreaOf(shape.MeshAt(1)), 1000, 2000);
    }

    [Fact]
    public void Free_shapes_and_grids()
    {
        PolygonGraphic polygon = Make<PolygonGraphic>(10, 10);
        polygon.Vertices = [new(10, 0), new(0, 10)];
        Assert.Equal(0, polygon.MeshAt(1).VertexCount);
        polygon.Vertices.Add(new(-10, -10));
        polygon.Redraw();
        // Two points enclose nothing and give no vertices; three give three triangles, one for
        // each side. The list was changed in place, hence the Redraw before.
        Assert.Equal(9, polygon.MeshAt(1).Indices.Length);

        GridPolyGraphic grid = Make<GridPolyGraphic>(10, 10);
        (grid.xNum, grid.yNum, grid.width, grid.height, grid.xSpace) = (2, 1, 10, 10, 4);
        // Two cells of 10 with a space of 4 are 24 wide, so the first begins at -12 and the second
        // at -12 + 10 + 4 = 2. Each cell has four vertices, which makes 4 the first index of the
        // second.
        AssertNear(new(-12, -5), Point(grid, 0));
        AssertNear(new(2, -5), Point(grid, 4));
    }
}
