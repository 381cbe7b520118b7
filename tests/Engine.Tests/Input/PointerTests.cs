/*
 * Checks which object hears which pointer event, and in what order. Area puts hit areas on the
 * canvas whose handlers write their name and the event kind into the shared events list. Press,
 * Release and Move hand input to the host and run one frame so that it is delivered, and Take
 * returns the log and empties it, so each assertion sees only what came since the last one. The
 * last test reads the polled state of pointer and keys instead.
 */
using System.Numerics;

namespace Engine.Tests;

public class PointerTests
{
    readonly List<string> events = [];

    /// <summary>A hit area that notes what it gets.</summary>
    PointerTrigger Area(DrawnGame game, string name, float x, float width, Node? parent = null, params PointerKind[] kinds)
    {
        // The x is measured from the middle of the screen, which the pointer knows as 500: an area
        // at -100 with width 100 covers 350 to 450.
        Graphic graphic = game.Put<Graphic>(x, 0, width, 100, parent);
        graphic.Node.Name = name;
        var trigger = graphic.Node.Add<PointerTrigger>();
        foreach (PointerKind kind in kinds)
            trigger.On(kind, _ => events.Add($"{name} {kind}"));
        return trigger;
    }

    /// <summary>
    /// The order matters to tests that reach an entry by its index: Entries[1] is Up.
    /// </summary>
    static readonly PointerKind[] press = [PointerKind.Down, PointerKind.Up, PointerKind.Click];

    string Take()
    {
        string all = string.Join(", ", events);
        events.Clear();
        return all;
    }

    static void Press(DrawnGame game, float x, float y = 250)
    {
        game.Host.Press(new(x, y));
        game.Frame();
    }

    static void Release(DrawnGame game, float x, float y = 250)
    {
        game.Host.Release(new(x, y));
        game.Frame();
    }

    static void Move(DrawnGame game, float x, float y = 250)
    {
        game.Host.Move(new(x, y));
        game.Frame();
    }

    [Fact]
    public void The_pressed_object_gets_up_wherever_and_a_click_only_over_itself()
    {
        using var game = new DrawnGame();
        Area(game, "A", -100, 100, null, press);
        Area(game, "B", 100, 100, null, press);

        Press(game, 400);
        Release(game, 405);
        Assert.Equal("A Down, A Up, A Click", Take());

        // The pointer comes up over B, which hears nothing because it was not pressed; A gets its
        // Up but no Click.
        Press(game, 400);
        Release(game, 600);
        Assert.Equal("A Down, A Up", Take());

        // Both within one frame: no click is too short.
        game.Host.Press(new(600, 250));
        game.Host.Release(new(600, 250));
        game.Frame();
        Assert.Equal("B Down, B Up, B Click", Take());
    }

    [Fact]
    public void An_object_that_dies_in_its_up_handler_is_not_clicked()
    {
        using var game = new DrawnGame();
        PointerTrigger trigger = Area(game, "A", 0, 100, null, press);
        // Added behind the handler that logs, so "A Up" is noted before the node is destroyed.
        trigger.Entries[1].Calls += _ => trigger.Node.Destroy();
        Press(game, 500);
        Release(game, 500);
        Assert.Equal("A Down, A Up", Take());
    }

    [Fact]
    public void The_front_most_visible_graphic_hides_everything_behind_it()
    {
        using var game = new DrawnGame();
        Area(game, "Back", 0, 100, null, press);
        // It has no trigger, yet it lies in front and takes the hit, so Back hears nothing.
        Graphic veil = game.Put<Graphic>(0, 0, 1000, 500);
        void Click()
        {
            Press(game, 500);
            Release(game, 500);
        }

        Click();
        Assert.Equal("", Take());
        veil.Visible = false;
        Click();
        Assert.Equal("Back Down, Back Up, Back Click", Take());
        (veil.Visible, veil.Hits) = (true, false);
        Click();
        Assert.Equal("Back Down, Back Up, Back Click", Take());
        veil.Hits = true;
        // The graphic itself takes hits again here, so it is the fader that lets the press
        // through.
        veil.Node.Add<Fader>().Hits = false;
        Click();
        Assert.Equal("Back Down, Back Up, Back Click", Take());
        veil.Node.Add<ClipBox>();
        // The clip on the canvas leaves out everything left of 510, so a press at 500 misses Back
        // too.
        game.Canvas.Node.Add<ClipBox>().Insets = new(510, 0, 0, 0);
        Click();
        Assert.Equal("", Take());
    }

    [Fact]
    public void Each_kind_of_event_finds_its_own_handler_upwards()
    {
        using var game = new DrawnGame();
        PointerTrigger outer = Area(game, "Outer", 0, 200, null, PointerKind.Click, PointerKind.Scroll);
        PointerTrigger inner = Area(game, "Inner", 0, 100, outer.Node, PointerKind.Down);
        // A second trigger on the same node hears the same Down, while the Click, which neither of
        // them handles, goes up to Outer.
        inner.Node.Add<PointerTrigger>().On(PointerKind.Down, data => events.Add("second " + data!.Pressed!.Name));
        Press(game, 500);
        Release(game, 500);
        Assert.Equal("Inner Down, second Inner, Outer Click", Take());

        game.Host.Scroll(new(0, 1));
        game.Frame();
        Assert.Equal("Outer Scroll", Take());

        inner.Enabled = false;
        // The second trigger on Inner is still enabled, so its silence shows that the fader on
        // Outer also covers the children.
        outer.Node.Add<Fader>().Usable = false;
        Press(game, 500);
        Release(game, 500);
        Assert.Equal("", Take());
    }

    [Fact]
    public void A_drag_begins_after_ten_units_and_takes_the_click_from_what_lies_on_it()
    {
        using var game = new DrawnGame();
        PointerTrigger list = Area(game, "List", 0, 400, null, PointerKind.BeginDrag, PointerKind.Drag, PointerKind.EndDrag);
        Area(game, "Tile", 0, 100, list.Node, press);
        Press(game, 500);
        // Nine units are not yet a drag, so the tile keeps its click.
        Move(game, 509);
        Release(game, 509);
        Assert.Equal("Tile Down, Tile Up, Tile Click", Take());

        Press(game, 500);
        Move(game, 505);
        // Now 12 units from the press: the tile gets its Up early and no click, and the list gets
        // BeginDrag and its first Drag in the same frame. The release then brings only EndDrag.
        Move(game, 512);
        Move(game, 520);
        Release(game, 520);
        Assert.Equal("Tile Down, Tile Up, List BeginDrag, List Drag, List Drag, List EndDrag", Take());
    }

    [Fact]
    public void Enter_and_exit_also_come_while_pressed()
    {
        using var game = new DrawnGame();
        Area(game, "A", -100, 100, null, PointerKind.Enter, PointerKind.Exit, PointerKind.Up);
        Move(game, 400);
        Press(game, 400);
        // Leaves A, which ends at 450, with the button held: Exit comes at once, and the Up still
        // goes to A.
        Move(game, 480);
        Release(game, 480);
        Assert.Equal("A Enter, A Exit, A Up", Take());
    }

    [Fact]
    public void Handlers_may_change_their_list_and_one_that_throws_stops_only_itself()
    {
        using var game = new DrawnGame();
        PointerTrigger trigger = Area(game, "A", 0, 100);
        void Late(PointerData? data) => events.Add("late");
        PointerTrigger.Entry entry = trigger.On(PointerKind.Down, _ => throw new InvalidOperationException("oops"));
        // Changes made during a call count from the next one: Late is removed here but still runs
        // this time, and the "new" handler added below does not run yet.
        entry.Calls += _ => entry.Calls -= Late;
        entry.Calls += _ => trigger.On(PointerKind.Down, _ => events.Add("new"));
        entry.Calls += Late;
        Press(game, 500);
        Assert.Equal("late", Take());
        Assert.Equal("Canvas/A: InvalidOperationException: oops", game.TakeErrors());

        // Calls the handlers directly, without a pointer. Late is gone and one "new" answers; the
        // other "new" added during this call has to wait.
        trigger.Take(PointerKind.Down, null);
        Assert.Equal("new", Take());
        // The throwing handler ran again and left a second error.
        game.TakeErrors();
    }

    [Fact]
    public void Polls_see_every_press_of_the_frame()
    {
        using var game = new DrawnGame();
        Pointer pointer = game.Game.Pointer;
        game.Host.Press(new(3, 4));
        game.Host.Release(new(3, 4));
        game.Host.Hold(Key.Escape, true);
        game.Host.Hold(Key.Escape, false);
        game.Frame();
        // Down and up fell into one frame, so WentDown holds although IsDown is already false; the
        // next frame clears it.
        Assert.Equal((true, false, new Vector2(3, 4)), (pointer.WentDown, pointer.IsDown, pointer.Position));
        Assert.Equal((true, false), (game.Game.Keys.WentDown(Key.Escape), game.Game.Keys.IsDown(Key.Escape)));
        game.Frame();
        Assert.False(pointer.WentDown || game.Game.Keys.WentDown(Key.Escape));
    }
}
