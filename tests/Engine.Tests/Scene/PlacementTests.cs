/*
 * Checks how a node's anchors, offsets, scale and turn become its size and its place in the world.
 * The tests build small trees of nodes while a TestEngine lives, change a value and read the
 * results straight away, with no frame run in between. Near compares only X and Y, to four
 * decimals, because scaled and turned places carry rounding errors.
 */
using System.Numerics;

namespace Engine.Tests.Scene;

public class PlacementTests
{
    [Fact]
    public void A_hundred_canvas_units_are_one_world_unit_and_places_are_right_at_once()
    {
        using var engine = new TestEngine();
        var canvas = new Node("Canvas") { Size = new(2000, 1000) };
        var panel = new Node("Panel", canvas) { Size = new(400, 200), AnchoredPosition = new(100, 50), Scale = new(2, 2, 1) };
        var corner = new Node("Corner", panel) { AnchorMin = Vector2.One, AnchorMax = Vector2.One };

        Near(new(1, 0.5f), panel.WorldPosition);
        // The corner hangs at half the panel's size, doubled by the panel's scale: (200, 100) * 2
        // + (100, 50) = (500, 250) canvas units.
        Near(new(5, 2.5f), corner.WorldPosition);
        panel.AnchoredPosition = new(0, 0);
        Near(new(4, 2), corner.WorldPosition);
        canvas.Destroy();
    }

    [Fact]
    public void Stretched_anchors_follow_the_parent_and_keep_their_offsets()
    {
        using var engine = new TestEngine();
        var parent = new Node("Parent") { Size = new(1000, 500) };
        var child = new Node("Child", parent) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new(10, 20), OffsetMax = new(-30, -40) };

        Assert.Equal(new Vector2(960, 440), child.Size);
        parent.Size = new(500, 500);
        Assert.Equal(new Vector2(460, 440), child.Size);
        Assert.Equal(new Vector2(10, 20), child.OffsetMin);
        // Around the parent's middle the child reaches from -240 to 220 across and from -230 to
        // 210 upwards, so its centre lies at -10 both ways.
        Assert.Equal(new Vector3(-10, -10, 0), child.LocalPosition);
        // The size is kept relative to the stretched anchors: 100 - 500 = -400, so a parent 600
        // wide leaves 200.
        child.Size = new(100, 440);
        parent.Size = new(600, 500);
        Assert.Equal(new Vector2(200, 440), child.Size);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Changing_the_parent_keeps_the_place_on_the_screen_on_demand(bool keepPlace)
    {
        using var engine = new TestEngine();
        var from = new Node("From") { AnchoredPosition = new(300, 100), Turn = 30 };
        var to = new Node("To") { AnchoredPosition = new(-200, 40), Scale = new(2, 2, 1), Turn = -45 };
        var node = new Node("Node", from) { AnchoredPosition = new(50, 10) };
        Vector3 before = node.WorldPosition;

        node.SetParent(to, keepPlace);

        if (keepPlace)
        {
            Near(new(before.X, before.Y), node.WorldPosition);
            // 30 - (-45) = 75 and 1 / 2 = 0.5 make up for the new parent's turn and scale.
            Assert.Equal(75, node.Turn, 2);
            Assert.Equal(0.5f, node.Scale.X, 3);
        }
        else
        {
            Assert.Equal(new Vector2(50, 10), node.AnchoredPosition);
        }
    }

    [Fact]
    public void Turns_read_back_from_0_to_360()
    {
        using var engine = new TestEngine();
        var node = new Node("Wheel") { Turn = -90 };
        Assert.Equal(270, node.Turn);
        node.Turn = 725;
        Assert.Equal(5, node.Turn);
    }

    static void Near(Vector2 expected, Vector3 actual)
    {
        Assert.Equal(expected.X, actual.X, 4);
        Assert.Equal(expected.Y, actual.Y, 4);
    }
}
