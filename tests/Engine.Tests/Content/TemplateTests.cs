/*
 * Builds a window from one file and checks that a clone is complete and independent. Paths that
 * start with "#" must lead into the clone itself, repeated children must be spread out, and the
 * curve and the menu must not be shared between clones. Board collects the kinds of field that the
 * file fills, and Sign is the component that its paths lead to. Other tests in this namespace load
 * the same two classes.
 */
using System.Numerics;

namespace Engine.Tests.Content;

public class TemplateTests
{
    [Fact]
    public void A_template_becomes_a_dormant_tree_whose_clones_point_into_themselves()
    {
        using ContentFolder content = new(("windows/prize.json", """
            {
              // Keeps clicks off what lies behind.
              "anchors": "fill",
              "Board": { "amount": "#Panel/Amount", "parts": ["#Panel/Amount", "#"], "sprite": "art/coin.png", "slots": "#Panel/Slot*",
                         "byName": { "b": "#Panel/Amount", "a": "#Panel/Slot0" }, "speed": [[0, 0], [1, 1]], "menu": { "title": "Own" } },
              "children": {
                "Panel": {
                  "at": [10, -20], "size": [900, 560],
                  "children": {
                    "Amount": { "anchors": "top left", "Sign": { "text": "Hello", "count": 3 } },
                    "Slot${i}": { "repeat": ["i", 3], "at": [0, 100], "step": [50, 0], "Sign": { "count": "${i}" } },
                  }
                }
              }
            }
            """), ("art/coin.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='64' height='32'/>"));

        // The file has a comment and a trailing comma, both of which the reader has to accept.
        Node template = content.Load<Node>("windows/prize");
        Board copy = template.Clone().Get<Board>()!;

        Assert.True(template.IsDormant);
        // The root is named after the last part of the path.
        Assert.Equal("prize", copy.Node.Name);
        Assert.Equal("Hello", copy.Amount!.Text);
        Assert.Same(copy.Node.Find("Panel/Amount"), copy.Amount.Node);
        Assert.Equal([copy.Amount.Node, copy.Node], copy.Parts);
        // The "*" gathers all three repeated slots in tree order, each with its own ${i} as count.
        Assert.Equal([0, 1, 2], copy.Slots.Select(sign => sign.Count));
        // "step" is added once per repetition: 0, 0 + 50, 0 + 100.
        Assert.Equal([0, 50, 100], copy.Slots.Select(sign => (int)sign.Node.AnchoredPosition.X));
        Assert.Equal(new Vector2(900, 560), copy.Node.Find("Panel")!.Size);
        // Keys keep the order of the file, which is deliberately not alphabetical.
        Assert.Equal(["b", "a"], copy.ByName.Keys);
        Assert.Same(copy.Amount, copy.ByName["b"]);
        Board other = template.Clone().Get<Board>()!;
        // Emptying one clone's curve and renaming its menu must leave the other with both keys and
        // the title "Own".
        copy.Speed.Keys.Clear();
        copy.Menu!.Title = "changed";
        Assert.Equal((2, "Own"), (other.Speed.Keys.Count, other.Menu!.Title));
        // The file asks for coin.png while the folder has coin.svg, whose size the texture takes.
        Assert.Equal((64, 32), (copy.Sprite!.Texture.Width, copy.Sprite.Texture.Height));
    }
}

public sealed class Board : Component
{
    public Sign? Amount;
    public List<Node> Parts = [];
    public List<Sign> Slots = [];
    public Sprite? Sprite;
    public Node? Other;
    public Action? Pressed;
    public OrderedDictionary<string, Sign> ByName = [];
    public Curve Speed = new();
    public Menu? Menu;
}

public sealed class Sign : Component
{
    public string Text = "";
    public int Count;
    public Vector2 Place;
    public Color Color;
    public SignStyle Style;

    /// <summary>
    /// Files call this by name, and error messages quote the parameter too, as in
    /// "Sign.Show(number)", so renaming either breaks tests.
    /// </summary>
    public void Show(int number) => Count = number;
}
