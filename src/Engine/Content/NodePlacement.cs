/*
 * Turns the placement members of a content object into an action that sets them on a node. Read
 * binds the values and reports errors at once, so the returned action only assigns and can run on
 * several nodes. A missing or unusable member falls back to its default.
 */
using System.Numerics;

namespace Engine;

/// <summary>Reads where a node lies and its own switches.</summary>
static class NodePlacement
{
    public static readonly string[] Members = ["at", "size", "pivot", "anchors", "offsets", "scale", "turn", "z", "active", "tag", "layer", "step"];

    public static Action<Node> Read(ContentValue value, ContentReading reading)
    {
        // Copies made by "repeat" move on by "step": at [10, 0] with step [0, -20] puts copy 2 at
        // (10, -40).
        Vector2 at = Own<Vector2>(value, reading, "at") + Own<Vector2>(value, reading, "step") * value.Copy;
        Vector2 size = Own<Vector2>(value, reading, "size"), pivot = Own(value, reading, "pivot", new Vector2(0.5f));
        (Vector2 min, Vector2 max) = AnchorsOf(value["anchors"], reading);
        Vector3 scale = Own(value, reading, "scale", Vector3.One);
        // Two numbers say nothing of depth, so Z is set to 1 and not left to the binding.
        if (value["scale"]?.Items.Count == 2)
            scale.Z = 1;
        float turn = Own<float>(value, reading, "turn"), z = Own<float>(value, reading, "z");
        bool active = Own(value, reading, "active", true);
        string tag = Own(value, reading, "tag", ""), layer = Own(value, reading, "layer", "");
        Vector4? offsets = value["offsets"] == null ? null : Own<Vector4>(value, reading, "offsets");
        // Only reported: "offsets" still wins in the action below.
        if (offsets != null && (value["at"] ?? value["size"]) is { } other)
            reading.Error(other.NamePlace, "\"offsets\" stands in place of \"at\" and \"size\"; remove one of them");

        return node =>
        {
            (node.AnchorMin, node.AnchorMax, node.Pivot) = (min, max, pivot);
            // With at (10, 20), size (100, 40) and pivot (0.5, 0.5) the corners are (-40, 0) and
            // (60, 40).
            node.OffsetMin = offsets is { } low ? new(low.X, low.Y) : at - size * pivot;
            node.OffsetMax = offsets is { } high ? new(high.Z, high.W) : at + size * (Vector2.One - pivot);
            (node.Scale, node.Turn, node.Active, node.Tag, node.Layer) = (scale, turn, active, tag, layer);
            // A z of 0, written or missing, leaves the node's own Z alone.
            if (z != 0)
                node.LocalPosition = node.LocalPosition with { Z = z };
        };
    }

    /// <summary>
    /// Calls the plan's Make directly, not the reading's, which would give null for some plans
    /// until objects are being made.
    /// </summary>
    static T Own<T>(ContentValue node, ContentReading reading, string member, T other = default!)
    {
        if (node[member] is not { } value)
            return other;
        return reading.PlanFor(value, typeof(T), $"\"{member}\"").Make() is T made ? made : other;
    }

    static (Vector2, Vector2) AnchorsOf(ContentValue? value, ContentReading reading)
    {
        Vector2 middle = new(0.5f);
        if (value == null)
            return (middle, middle);
        if (value.Kind != ContentKind.Text)
        {
            Vector4 box = reading.PlanFor(value, typeof(Vector4), "\"anchors\"").Make() is Vector4 made ? made : new(0.5f);
            return (new(box.X, box.Y), new(box.Z, box.W));
        }
        if (value.Text == "fill")
            return (Vector2.Zero, Vector2.One);
        // Each word sets one axis and the other stays at 0.5: "top left" gives (0, 1) for both
        // anchors, "top" gives (0.5, 1). The later word wins on the same axis.
        foreach (string word in value.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (word)
            {
                case "left": middle.X = 0; break;
                case "right": middle.X = 1; break;
                case "bottom": middle.Y = 0; break;
                case "top": middle.Y = 1; break;
                case "center" or "centre" or "middle": break;
                default:
                    reading.Error(value, $"\"anchors\" are \"fill\", words such as \"top left\" or [minX, minY, maxX, maxY], not {value}");
                    return (middle, middle);
            }
        }
        return (middle, middle);
    }
}
