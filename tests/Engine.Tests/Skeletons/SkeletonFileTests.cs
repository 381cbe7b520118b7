/*
 * Checks the way of a skeleton from JSON text to the screen. The tests write small files into a
 * ContentFolder, load them through it, and then either read the finished Skeleton, play it in a
 * SkeletonView, or compare the messages of a load that must fail. The last test also runs a frame
 * and looks at the vertices the host was given. Positions in the expected messages are line and
 * column in the raw strings, so moving text inside those strings changes them.
 */
using System.Numerics;
using Engine.Tests.Content;

namespace Engine.Tests.Skeletons;

public class SkeletonFileTests
{
    /// <summary>
    /// At a hundred units to one world unit this picture is 2 by 1, which the corner checks below
    /// rely on.
    /// </summary>
    const string Picture = "<svg xmlns='http://www.w3.org/2000/svg' width='200' height='100'/>";

    [Fact]
    public void A_file_becomes_a_skeleton()
    {
        using ContentFolder content = new(("symbol.skeleton.json", """
            {
              "bones": { "root": {}, "tile": { "parent": "root", "x": 1 }, "face": { "parent": "tile", "scale": 0.5 } },
              "slots": {
                "glow": { "bone": "tile", "art": "${art}.svg", "color": "#ffffff00", "additive": true },
                "face": { "bone": "face", "art": "${art}.svg", "size": [4, 2], "pictures": { "shut": "lid.svg" } }
              },
              "skins": { "gold": { "face": "lid.svg" } },
              "animations": {
                "Idle": { "length": 2 },
                "Hit": { "tile.scale": [[0, 1], [0.2, 1.2], [0.6, 1, "OutBack"]], "glow.alpha": 1, "face.show": [[0, true], [0.3, "shut"]],
                         "events": [[0.3, "land", "softly", 7]] },
                "Transform": { "as": "Hit", "length": 1.2, "glow.alpha": 0.5, "events": [[0.4, "Transform"]] },
                "Reveal": "Long", "Long": { "as": "Hit", "length": 1.2 },
                "Level${i}": { "repeat": ["i", 2], "tile.turn": [[0, 0], ["${i}", 90]] }
              }
            }
            """), ("cherry.svg", Picture), ("lid.svg", Picture));

        Skeleton skeleton = content.Load<Skeleton>("symbol.skeleton?art=cherry");
        Assert.Equal("Idle Hit Transform Reveal Long Level0 Level1", string.Join(" ", skeleton.Animations.Select(animation => animation.Name)));
        // A length that is not given comes from the last key: 0.6 for Hit, 0 for Level0 and 1 for
        // Level1, whose second key stands at ${i}. Reveal is another name for Long and shares its
        // 1.2.
        Assert.Equal([2, 0.6f, 1.2f, 1.2f, 1.2f, 0, 1], skeleton.Animations.Select(animation => animation.Length));
        Assert.Equal(new SkeletonEvent(0.3f, "land", "softly", 7), Assert.Single(skeleton.Find("Hit")!.Events));
        // Long stretches Hit from 0.6 to 1.2 seconds, so the event at 0.3 moves to 0.6.
        Assert.Equal(0.6f, Assert.Single(skeleton.Find("Reveal")!.Events).Time);
        // Events given beside "as" replace the inherited ones instead of joining them, so "land"
        // is gone.
        Assert.Equal("Transform", Assert.Single(skeleton.Find("Transform")!.Events).Name);
        Assert.Equal(["default", "gold"], skeleton.Skins);
        Assert.Equal(200, skeleton.Region("face")!.Size.X);
        Assert.Equal("lid.svg", skeleton.Picture("gold", 1, "face")!.Sprite.Texture.Name);
        // Corners are measured from the middle: the slot's size of 4 by 2 gives (2, 1), also for
        // the picture that the gold skin swaps in. The glow has no size and no picture in that
        // skin, so it falls back to its own art at natural size.
        Assert.Equal(new Vector2(2, 1), skeleton.Picture("gold", 1, "face")!.Corners[2]);
        Assert.Equal(new Vector2(1, 0.5f), skeleton.Picture("gold", 0, "glow")!.Corners[2]);

        var view = new Node("View").Add<SkeletonView>();
        view.Skeleton = skeleton;
        view.Play("Transform").Time = 0.4f;
        // Stretched to twice its length, Hit has its 1.2 key at 0.4 instead of 0.2.
        Assert.Equal(1.2f, view.Bone("tile")!.ScaleY, 3);
        Assert.Equal((0.5f, "face"), (view.Slot("glow")!.Color.A, view.Slot("face")!.Shown));
        // The "shut" key moved from 0.3 to 0.6, so it is still ahead at 0.4 and passed at 0.7.
        view.Advance(0.3f);
        Assert.Equal("shut", view.Slot("face")!.Shown);
    }

    [Fact]
    public void Mistakes_are_reported_where_they_stand()
    {
        using ContentFolder content = new(("bad.json", """
            {
              "bones": { "root": {}, "tile": { "parent": "rot" } },
              "slots": { "glow": { "bone": "tile", "colour": "#fff" } },
              "animations": {
                "A": { "tile.scael": 1, "tiel.x": 1, "glow.alpha": [[0]] },
                "B": "C", "C": "B", "D": { "as": "AA" }
              }
            }
            """));
        string errors = content.ErrorOf<Skeleton>("bad");
        // Column 46 is where the value "rot" begins. One load has to report all of these, so
        // reading must go on after the first mistake.
        foreach (string expected in new[] { "bad.json(2,46)", "did you mean \"root\"", "did you mean \"color\"", "did you mean \"tile.scale\"", "did you mean \"tile\"", "a key is", "made of itself", "no animation \"AA\"" })
            Assert.Contains(expected, errors);
    }

    [Fact]
    public void A_file_can_name_an_animation()
    {
        using ContentFolder content = new(
            ("node.json", """{ "Poster": { "good": "face:Idle" } }"""), ("bad.json", """{ "Poster": { "good": "face:Idel" } }"""),
            ("face.json", """{ "animations": { "Idle": { "length": 2 } } }"""));
        AnimationRef idle = content.Load<Node>("node").Get<Poster>()!.Good;
        Assert.Equal(("face", "Idle"), (idle.Skeleton.Name, idle.Name));
        Assert.Contains("did you mean \"Idle\"", content.ErrorOf<Node>("bad"));
    }

    [Fact]
    public void A_template_that_names_what_the_skeleton_lacks_is_reported()
    {
        using ContentFolder content = new(("face.json", """{ "bones": { "jaw": {} }, "skins": { "gold": {} }, "animations": { "Idle": {} } }"""), ("node.json", """
            { "children": {
              "Face": { "SkeletonView": { "skeleton": "face", "animation": "Idel", "skin": "golt" } },
              "Pin": { "BoneFollower": { "view": "#Face", "boneName": "jaws" } }
            } }
            """));
        string errors = content.ErrorOf<Node>("node");
        // Names inside a template can only be checked against the loaded skeleton; the position
        // still points at the value "Idel" in the node's own file.
        foreach (string expected in new[] { "node.json(2,64): error: Face: face has no animation \"Idel\"; did you mean \"Idle\"?", "\"gold\"?", "Pin: face has no bone \"jaws\"; did you mean \"jaw\"?" })
            Assert.Contains(expected, errors);
    }

    /// <summary>
    /// The JSON key "Poster" finds this component by its class name, and "good" finds the property
    /// despite the small letter.
    /// </summary>
    public sealed class Poster : Component
    {
        public AnimationRef Good { get; set; }
    }

    [Fact]
    public void The_mesh_shows_each_slot_where_its_bone_stands()
    {
        using ContentFolder content = new(("face.json", """
            {
              "bones": { "root": { "x": 1, "turn": 90 } },
              "slots": { "back": { "art": "a.svg", "color": "#ff0000", "additive": true }, "hidden": { "art": "a.svg", "show": false }, "front": { "art": "a.svg" } }
            }
            """), ("a.svg", Picture));
        content.Host.ShowsPicture = true;
        new Node("Canvas").Add<Canvas>();
        var view = new Node("View", content.Game.Find<Canvas>()!.Node).Add<SkeletonView>();
        view.Skeleton = content.Load<Skeleton>("face");
        content.Game.RunFrames(1);

        DrawList drawn = content.Host.Drawn!;
        // Two visible slots with four corners each; the hidden one adds no vertices.
        Assert.Equal(8, drawn.Vertices.Length);
        // 200 by 100 units on their side, one unit to the right of the screen's middle; the window is half the canvas' size.
        var corners = drawn.Vertices[..4].ToArray().Select(vertex => new Vector2(vertex.At.X, vertex.At.Y) - content.Host.Screen / 2).ToArray();
        // In window pixels the bone stands 50 to the right. The quarter turn makes the picture 50
        // wide and 100 high, hence 25 to 75 and -50 to 50.
        Assert.Equal((25, 75), (MathF.Round(corners.Min(at => at.X)), MathF.Round(corners.Max(at => at.X))));
        Assert.Equal((-50, 50), (MathF.Round(corners.Min(at => at.Y)), MathF.Round(corners.Max(at => at.Y))));
        // Red sits in the lowest byte and alpha in the highest. The additive slot has alpha 0, the
        // plain white one is opaque, and their places in the list show that the slots are drawn in
        // file order.
        Assert.Equal((0x0000ffu, 0xffffffffu), (drawn.Vertices[0].Color, drawn.Vertices[7].Color));
    }
}
