/*
 * Checks how the reader turns JSON into fields of many types, and how callbacks written as text
 * become delegates. The first test loads one Values object, whose field types alone decide how
 * each value is understood. The second clones a window twice and calls the delegates of the last
 * clone, which must act there and leave the first alone. The types below exist to be filled: Jump
 * and Pause are chosen by "type", and Extent has a default worth keeping.
 */
using System.Numerics;

namespace Engine.Tests.Content;

public class ValueTests
{
    [Fact]
    public void The_type_of_a_field_decides_how_its_value_is_read()
    {
        using ContentFolder content = new(("prizes/gold.json", """{ "title": "Gold" }"""), ("values.json", """
            {
              "large": 18446744073709551615, "maybe": 2, "style": "loud", "colors": ["#ff0000", "#00ff0080"],
              "corners": 12, "place": [1, 2], "range": { "between": [1, 3] }, "ease": "OutBack", "steep": [[0, 0, 0, 2], [1, 1, 2, 0]],
              "ordered": { "3": "c", "1": "a", "2": "b" }, "byStyle": { "Loud": 1 }, "byClass": { "Sign": true }, "kind": "Menu",
              "prize": "prizes/gold", "samePrize": "prizes/gold", "own": { "title": "Own" },
              "steps": [{ "type": "Jump", "height": 2 }, { "type": "Pause" }],
              "size": { "width": 3 }, "pairs": [[1, 2], [3]], "any": [1, 2.5, "x", true]
            }
            """));

        Values values = content.Load<Values>("values");

        // The largest ulong fits neither a long nor a double exactly, so it must not pass through
        // either. "loud" finds Loud whatever the case.
        Assert.Equal((ulong.MaxValue, 2, SignStyle.Loud), (values.Large, values.Maybe, values.Style));
        // Two more digits give the opacity: 80 is 128 of 255. Without them a colour is opaque.
        Assert.Equal([new Color(1, 0, 0), new Color(0, 1, 0, 128 / 255f)], values.Colors);
        // A single number fills all four parts of a Vector4.
        Assert.Equal((new Vector4(12), new Vector2(1, 2)), (values.Corners, values.Place));
        // With 0 as second argument the range gives its first bound, and without it the second.
        Assert.Equal((1f, 3f), (values.Range.At(0, 0), values.Range.At(0)));
        // OutBack shoots past its end before it settles, so a value over 1 tells it from a plain
        // ease.
        Assert.True(values.Ease.At(0.7) > 1);
        // A key may have four numbers, the last of which is the slope going out.
        Assert.Equal(2, values.Steep.Keys[0].Out);
        Assert.Equal([3, 1, 2], values.Ordered.Keys);
        Assert.Equal(1, values.ByStyle[SignStyle.Loud]);
        Assert.True(values.ByClass[typeof(Sign)]);
        Assert.Equal(typeof(Menu), values.Kind);
        // Two fields that name the same path get one shared object, while "own" is written in
        // place and gets its own.
        Assert.Same(values.Prize, values.SamePrize);
        Assert.Equal(("Gold", "Own"), (values.Prize!.Title, values.Own!.Title));
        Assert.Equal(2, Assert.IsType<Jump>(values.Steps[0]).Height);
        Assert.IsType<Pause>(values.Steps[1]);
        // Height is not in the file and keeps the 7 of its initializer.
        Assert.Equal((3, 7), (values.Size.Width, values.Size.Height));
        Assert.Equal([[1, 2], [3]], values.Pairs);
        Assert.Equal([1, 2.5, "x", true], values.Any);
        Assert.Equal("Own", Members.Get(values, "own.title"));
        // A path that breaks off gives null instead of an exception.
        Assert.Null(Members.Get(values, "own.nothing.more"));
    }

    [Fact]
    public void Callbacks_call_into_the_clone_that_they_belong_to()
    {
        using ContentFolder content = new(("window.json", """
            {
              "Bell": { "rung": ["#Sign.Show(3)", "#Sign.Active(false)"], "told": "#Sign.Show", "pulled": "#Sign:Sign.Show(4)" },
              "children": { "Sign": { "Sign": {} } }
            }
            """));
        Node template = content.Load<Node>("window");
        // A clone of a clone, so the targets have to be found anew twice.
        Node first = template.Clone(), second = first.Clone();

        // Both calls of the list run: Show belongs to the Sign component, Active to the node.
        second.Get<Bell>()!.Rung!();
        Assert.Equal((3, false), (second.Find("Sign")!.Get<Sign>()!.Count, second.Find("Sign")!.Active));
        // No argument is written in the file, so the caller's 9 is passed on. It arrives although
        // the node is inactive by now.
        second.Get<Bell>()!.Told!(9);
        Assert.Equal(9, second.Find("Sign")!.Get<Sign>()!.Count);
        // The file fixes the argument at 4, so the caller's "x" and 1 are dropped.
        second.Get<Bell>()!.Pulled!("x", 1);
        Assert.Equal(4, second.Find("Sign")!.Get<Sign>()!.Count);
        Assert.Equal((0, true), (first.Find("Sign")!.Get<Sign>()!.Count, first.Find("Sign")!.Active));
    }
}

public sealed class Values
{
    public ulong Large;
    public int? Maybe;
    public SignStyle Style;
    public List<Color> Colors = [];
    public Vector4 Corners;
    /// <summary>
    /// A property that can only be set at creation, which the reader must fill as well.
    /// </summary>
    public Vector2 Place { get; init; }
    public CurveRange Range = 0;
    public Ease Ease;
    public Curve Steep = new();
    public OrderedDictionary<int, string> Ordered = [];
    public Dictionary<SignStyle, int> ByStyle = [];
    public Dictionary<Type, bool> ByClass = [];
    public Type? Kind;
    public Menu? Prize, SamePrize, Own;
    public List<IStep> Steps = [];
    public Extent Size = new();
    public int[][] Pairs = [];
    public List<object> Any = [];
}

public interface IStep;

public sealed class Jump : IStep { public float Height; }

public sealed class Pause : IStep;

/// <summary>
/// The empty parameter list makes "new Extent()" run the initializer of Height, while "default"
/// would leave it 0.
/// </summary>
public struct Extent()
{
    public int Width, Height = 7;
}

public sealed class Bell : Component
{
    public Action? Rung;
    public Action<int>? Told;
    public Action<string, int>? Pulled;
}
