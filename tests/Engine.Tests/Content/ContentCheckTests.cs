/*
 * Runs ContentCheck over a folder with faults sown in several files and compares the whole list
 * with the expected text. Positions are line and column counted from 1, so even a changed space in
 * a sample moves them. Files that the list does not name, such as a/unused.json and readme.txt,
 * show what must pass without a word.
 */
namespace Engine.Tests.Content;

public class ContentCheckTests
{
    [Fact]
    public void All_faults_of_all_files_are_listed_in_order()
    {
        using ContentFolder content = new(
            ("a/window.json", """
                { "Board": { "sprite": "art/lantern.svg", "other": "a/part?text=5&lenght=2" },
                  "children": { "Sign": { "Sign": { "texd": "" } } } }
                """),
            ("a/part.json", """{ "Sign": { "text": "${text}", "cont": 1 } }"""),
            ("a/unused.json", """{ "Sign": { "text": "${text}" } }"""),
            ("a/handing-on.json", """{ "children": { "Part": { "from": "a/part?text=${text}" } } }"""),
            ("art/coin.svg", "<svg width='8' height='8'><path></svg>"),
            ("menu.json", """{ "type": "Menu", "inner": { "title": 3 } }"""),
            ("what.json", """{ "value": 3 }"""),
            ("readme.txt", "not content"));

        Assert.Equal("""
            content/a/part.json(1,32): error: Sign has no field "cont"; did you mean "Count"?
            content/a/window.json(1,24): error: there is no "art/lantern.svg"
            content/a/window.json(1,52): error: "a/part" has no argument "lenght"
            content/a/window.json(2,37): error: Sign: Sign has no field "texd"; did you mean "Text"?
            content/art/coin.svg(1,35): error: The 'path' start tag on line 1 position 28 does not match the end tag of 'svg'. Line 1, position 35.
            content/menu.json(1,39): error: Menu.Title wants a text, not 3
            content/what.json(1,1): error: nothing tells what this file is; settings begin with "type": "ClassName"
            """, string.Join('\n', ContentCheck.Run(content.Folder, typeof(ContentFolder).Assembly)));
    }
}
