/*
 * Loads clips from JSON files and checks both what they do and how their mistakes are reported.
 * The first test plays a clip through a cloned panel that refers to it by path and looks at the
 * lamp at several times; the second loads broken clips and reads the errors.
 */
using Engine.Tests.Content;
using Engine.Tests.Graphs;

namespace Engine.Tests.Motion;

public class ClipFileTests
{
    [Fact]
    public void A_template_plays_clips_from_files()
    {
        using ContentFolder content = new(
            ("clips/show.json", """
                {
                  "length": 1,
                  "Lamp.Scale": [[0, 0], [0.5, 2], [1, [1, 3, 1], "InQuad"]],
                  "Turn": [[0, 90]],
                  "on": { "Lamp:Plain": [[0, 0.5]] },
                  "signals": [[0.5, "half"]]
                }
                """),
            ("panel.json", """
                {
                  "ClipPlayer": { "clips": { "show": "clips/show" }, "signals": { "half": ["#Lamp:Shelf.Note(on)"] }, "signalled": ["#Lamp:Shelf.Note"] },
                  "children": { "Lamp": { "Plain": { "enabled": false }, "Shelf": {} } }
                }
                """));
        Node panel = content.Load<Node>("panel").Clone(), lamp = panel.Find("Lamp")!;
        var player = panel.Get<ClipPlayer>()!;
        player.Play("show");
        content.Game.Run(0.25f);
        // The first frame after Play shows time 0, so it takes one more to reach 0.25 s.
        content.Game.RunFrames(1);
        Assert.Equal((1f, 90f, true), (MathF.Round(lamp.Scale.X, 3), panel.Turn, lamp.Get<Plain>()!.Enabled));
        content.Game.Run(0.5f);
        // At 0.75 s InQuad is halfway, 0.5 * 0.5 = 0.25, so Y is 2 + 0.25 * (3 - 2) = 2.25. The
        // handler for "half" notes "on" before the general one notes the signal's name.
        Assert.Equal((2.25f, false, "on half"), (MathF.Round(lamp.Scale.Y, 3), lamp.Get<Plain>()!.Enabled, string.Join(" ", lamp.Get<Shelf>()!.Things)));
        content.Game.Run(0.3f);
        Assert.Equal(new(1, 3, 1), lamp.Scale);
        Assert.Equal("show", player.Clip!.Name);
    }

    [Theory]
    [InlineData("""{ "Lamp.Scael": [[0, 1]] }""", "did you mean \"Scale\"?")]
    [InlineData("""{ "Scale": [[0, "wide"]] }""", "wide")]
    [InlineData("""{ "Scale": [[1, 1], [0, 1]] }""", "not in order")]
    [InlineData("""{ "length": 1, "Scale": [[0, 1], [2, 1]] }""", "goes on until 2")]
    [InlineData("""{ "on": { "Lamp:Plane": [[0, 1]] } }""", "did you mean \"Plain\"?")]
    public void Mistakes_are_named(string text, string message)
    {
        using ContentFolder content = new(("clip.json", text));
        string error = content.ErrorOf<Clip>("clip");
        Assert.Contains(message, error);
        Assert.StartsWith("content/clip.json(1,", error);
    }
}
