/*
 * Loads small sets of files that build on each other through "from" and checks what the merged
 * result holds. The three tests cover overriding and arguments, the identity of loaded assets, and
 * the file from which a "#" path is followed. Menu is the plain object that the first two fill,
 * while the last one uses the Board and Sign components.
 */
namespace Engine.Tests.Content;

public class MergeTests
{
    [Fact]
    public void A_file_starts_from_another_one_and_says_only_what_differs()
    {
        using ContentFolder content = new(
            ("base.json", """{ "title": "${title:Plain}", "speed": 2, "curve": [[0, 0], [1, 1]], "prizes": { "small": 1, "large": 10 }, "lines": [1, 2, 3] }"""),
            ("middle.json", """{ "from": "base?title=10", "prizes": { "large": null, "huge": "${huge}" }, "lines": [4] }"""),
            ("top.json", """{ "from": "middle?huge=5000000000", "type": "Menu", "speed": 3 }"""));

        Menu menu = content.Load<Menu>("top");

        // The title was given as 10 in an address but stays a text, because the field is one. The
        // speed of the topmost file wins over the 2 in base.
        Assert.Equal(("10", 3f), (menu.Title, menu.Speed));
        // Dictionaries merge key by key: null takes "large" out, "small" stays and "huge" comes
        // last.
        Assert.Equal(["small", "huge"], menu.Prizes.Keys);
        // The quoted "${huge}" ends up as a number, and one too large for an int.
        Assert.Equal(5_000_000_000, menu.Prizes["huge"]);
        // Lists are replaced as a whole, so nothing of [1, 2, 3] is left.
        Assert.Equal([4], menu.Lines);
    }

    [Fact]
    public void Same_path_and_arguments_in_any_order_are_one_asset_and_texts_survive_the_address()
    {
        using ContentFolder content = new(
            ("symbol.json", """{ "title": "${label}", "inner": { "from": "inner?title=${label}&speed=${speed}" } }"""),
            ("inner.json", """{ "title": "${title}", "speed": "${speed}" }"""));

        Menu menu = content.Load<Menu>("symbol?label=Salt%20%26%20100%25&speed=7");

        Assert.Equal("Salt & 100%", menu.Title);
        // The label holds "&" and "%", which have a meaning in an address. It must pass through
        // inner's address as one value, or the title would end at the "&".
        Assert.Equal(("Salt & 100%", 7f), (menu.Inner!.Title, menu.Inner.Speed));
        Assert.Same(menu, content.Load<Menu>("symbol?speed=7&label=Salt%20%26%20100%25"));
        Assert.NotSame(menu, content.Load<Menu>("symbol?speed=8&label=x"));
    }

    [Fact]
    public void Hash_starts_at_the_file_in_which_it_is_written()
    {
        using ContentFolder content = new(
            ("button.json", """{ "Board": { "amount": "#Label", "other": "#" }, "children": { "Label": { "Sign": { "text": "${text}" } } } }"""),
            ("window.json", """
                { "children": {
                    "Label": { "Sign": { "text": "mine" } },
                    "Yes": { "from": "button?text=Yes", "children": { "Label": { "Sign": { "count": 1 } } } },
                    "No": { "from": "button?text=No", "Board": { "other": "#Label" } }
                } }
                """));

        Node window = content.Load<Node>("window").Clone();
        Board yes = window.Find("Yes")!.Get<Board>()!, no = window.Find("No")!.Get<Board>()!;

        // Text comes from button.json and Count from window.json, so both were merged into one
        // Sign.
        Assert.Equal(("Yes", 1), (yes.Amount!.Text, yes.Amount.Count));
        // "#" alone is the root of button.json, which became the node Yes.
        Assert.Same(yes.Node, yes.Other);
        Assert.Equal("No", no.Amount!.Text);
        // This "#Label" is written in window.json and so means the window's own Label, not the one
        // below No.
        Assert.Same(window.Find("Label"), no.Other);
    }
}

public sealed class Menu
{
    public string Title = "";
    public float Speed;
    public Curve? Curve;
    public Dictionary<string, long> Prizes = [];
    public int[] Lines = [];
    public Menu? Inner;
}
