/*
 * Loads one deliberately wrong content file per table row and compares the complete error text,
 * place included. Faults cuts the table into pairs of file text and message, and the theory puts
 * each text into a fresh content folder as "faulty", beside a sound "base" and one picture. The
 * rows depend on those three names, on the fields of Board and Sign and on the two types at the
 * end, so renaming one of them changes the expected messages.
 */
namespace Engine.Tests.Content;

public class FaultTests
{
    /// <summary>
    /// Panel has no components and its child Amount has a Sign and nothing else. The rows on
    /// "#Panel", "#Panel/Amout" and Amount's methods rely on exactly that.
    /// </summary>
    const string Base = """
        {
          "Board": { "amount": "#Panel/Amount" },
          "children": { "Panel": { "children": { "Amount": { "Sign": {} } } } }
        }
        """;

    // The text of a file, and below it the message.
    const string Table = """
        { "Bord": {} }
        (1,3): error: there is no component "Bord"; did you mean "Board"?

        { "sise": [1, 2] }
        (1,3): error: a node has no "sise"; did you mean "size"?

        { "children": { "Panel": { "Sign": { "Texd": "a" } } } }
        (1,38): error: Panel: Sign has no field "Texd"; did you mean "Text"?

        { "Sign": {}, "Sign": {} }
        (1,15): error: "Sign" is here twice

        { "Sign": { "count": 1.5 } }
        (1,22): error: Sign.Count wants a whole number from -2147483648 to 2147483647, not 1.5

        { "Sign": { "text": 5 } }
        (1,21): error: Sign.Text wants a text, not 5

        { "Sign": { "place": [1, 2, 3] } }
        (1,22): error: Sign.Place wants [x, y], not [...]

        { "Sign": { "color": "blue" } }
        (1,22): error: Sign.Color wants a colour "#rrggbb", not "blue"

        { "Sign": { "style": "Pain" } }
        (1,22): error: SignStyle has no "Pain"; did you mean "Plain"?

        { "Needy": {} }
        (1,12): error: Needy needs "Sign"

        { "size": 5, 
        (1,14): error: Expected start of a property name or value, but instead reached end of data

        { "from": "base", "Board": { "amount": "#Panel/Amout" } }
        (1,40): error: "#Panel/Amout" leads nowhere: "Panel" has no child "Amout"; did you mean "Amount"?

        { "from": "base", "Board": { "amount": "#Panel" } }
        (1,40): error: "Panel" has no Sign; it has no components

        { "Board": { "sprite": "art/coim" } }
        (1,24): error: there is no "art/coim"; did you mean "art/coin.svg"?

        { "Board": { "sprite": "../secret.svg" } }
        (1,24): error: "../secret.svg" leaves the content folder

        { "from": "base", "Board": { "pressed": ["#Panel/Amount.Shaw(1)"] } }
        (1,42): error: "#Panel/Amount" has no method "Shaw"; did you mean "Show"?

        { "from": "base", "Board": { "pressed": ["#Panel/Amount.Show()"] } }
        (1,42): error: Sign.Show takes (Int32), not ()

        { "from": "base", "Board": { "pressed": ["#Panel/Amount.Show(\"a\")"] } }
        (1,42): error: Sign.Show(number) wants a whole number from -2147483648 to 2147483647, not "a"

        { "Sign": { "text": "${label}" } }
        (1,21): error: argument "label" of "faulty" is missing and has no default

        { "from": "base?size=3" }
        (1,11): error: "base" has no argument "size"

        { "Board": { "sprite": "art/coin.svg?tint=red" } }
        (1,24): error: "art/coin.svg" has no argument "tint"

        { "from": "bass" }
        (1,11): error: there is no "bass"; did you mean "base"?

        { "from": "faulty" }
        (1,11): error: "from" goes in a circle: faulty -> faulty

        { "children": { "Slot": { "repeat": ["i", 3] } } }
        (1,17): error: "Slot" repeats, but its name lacks ${i}

        { "Board": { "other": "faulty" } }
        (1,23): error: files need each other in a circle: faulty -> faulty
        """;

    /// <summary>
    /// An empty line parts the rows and a single line end parts text from message, so both must
    /// stay on one line each. A raw string takes its line ends from the source file, so this needs
    /// "\n" there, not "\r\n".
    /// </summary>
    public static IEnumerable<object[]> Faults() => Table.Split("\n\n").Select(row => row.Split('\n'));

    [Theory, MemberData(nameof(Faults))]
    public void A_fault_is_told_with_its_place_and_what_was_meant(string text, string message)
    {
        using ContentFolder content = new(("faulty.json", text), ("base.json", Base), ("art/coin.svg", "<svg width='8' height='8'/>"));

        // Row and column count from 1. An unknown name is marked at its key, as "Bord" at 3, and a
        // wrong value at the value, as 1.5 at 22.
        Assert.Equal("content/faulty.json" + message, content.ErrorOf<Node>("faulty"));
    }
}

/// <summary>
/// Plain lies one letter from the misspelt "Pain" in the table, which is what brings up the
/// suggestion.
/// </summary>
public enum SignStyle { Plain, Loud }

public sealed class Needy : Component
{
    /// <summary>
    /// The row that gives Needy an empty object expects the complaint at column 12, where that
    /// object opens, as there is no key to point at.
    /// </summary>
    [Needed] public Sign? Sign;
}
