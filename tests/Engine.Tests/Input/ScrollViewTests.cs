/*
 * Checks how a ScrollView moves its content by share, drag, coasting and wheel. Make builds a view
 * scrolled to its top, Drag presses and moves the pointer over several frames without letting go,
 * and Top turns the content's position into the distance scrolled, which the assertions compare.
 */
using System.Numerics;

namespace Engine.Tests;

public class ScrollViewTests
{
    /// <summary>A viewport of 200 x 100 in the middle of the screen over content of 200 x 400.</summary>
    static ScrollView Make(DrawnGame game)
    {
        ScrollView view = game.Put<Graphic>(0, 0, 200, 100).Node.Add<ScrollView>();
        view.Content = game.Put<Graphic>(0, 0, 200, 400, view.Node).Node;
        view.Vertical = true;
        view.Share = new(0, 1);
        return view;
    }

    /// <summary>
    /// Half the content's height less half the viewport's: 0 when the top edges meet, 300 (400 -
    /// 100) at the bottom. It holds only for the sizes set in Make.
    /// </summary>
    static float Top(ScrollView view) => view.Content!.LocalPosition.Y + 200 - 50;

    static void Drag(DrawnGame game, float from, float to, int frames)
    {
        game.Host.Press(new(500, from));
        game.Frame();
        for (int i = 1; i <= frames; i++)
        {
            game.Host.Move(new(500, from + (to - from) * i / frames));
            game.Frame();
        }
    }

    [Fact]
    public void The_share_is_one_at_the_top_and_can_overshoot()
    {
        using var game = new DrawnGame();
        ScrollView view = Make(game);
        Assert.Equal(0, Top(view));
        view.Share = new(0, 0);
        Assert.Equal(300, Top(view));
        // A share of 1.1 lies a tenth of the 300 units beyond the top, hence -30; the frames that
        // follow spring it back to 0.
        view.Share = new(0, 1.1f);
        Assert.Equal((-30, 1.1f), (Top(view), view.Share.Y));
        game.Frame(60);
        Assert.Equal(0, Top(view), 0.01f);

        // Content shorter than the viewport has nothing to scroll, and the share then reads as the
        // top.
        view.Content!.Size = new(200, 50);
        Assert.Equal(new Vector2(0, 1), view.Share);
    }

    [Fact]
    public void A_flick_coasts_and_tells_each_frame()
    {
        using var game = new DrawnGame();
        ScrollView view = Make(game);
        game.Frame();
        var heard = new List<string>();
        int changes = 0;
        (view.DragBegun, view.DragEnded) = (_ => heard.Add("begun"), _ => heard.Add("ended"));
        Drag(game, 220, 270, 5);
        float dragged = Top(view);
        Assert.Equal(40, dragged, 0.01f);       // the first ten units begin the drag
        game.Host.Release(new(500, 270));
        // Set only after the release, so the ten changes counted are those of coasting.
        view.Changed = _ => changes++;
        game.Frame(10);
        Assert.Equal(10, changes);
        Assert.InRange(Top(view), dragged + 20, 299);
        Assert.Equal(["begun", "ended"], heard);

        // A touch holds it.
        game.Host.Press(new(500, 250));
        game.Frame(2);
        float held = Top(view);
        game.Frame(5);
        Assert.Equal(held, Top(view));
    }

    [Fact]
    public void Pulled_beyond_its_end_it_resists_and_springs_back()
    {
        using var game = new DrawnGame();
        ScrollView view = Make(game);
        // Pulls 80 units past the top. Ten begin the drag, and of the other 70 the resistance lets
        // only 20 to 45 through.
        Drag(game, 290, 210, 8);
        Assert.InRange(Top(view), -45, -20);
        game.Host.Release(new(500, 210));
        game.Frame(60);
        Assert.Equal(0, Top(view));

        view.Elastic = false;
        Drag(game, 290, 210, 8);
        Assert.Equal(0, Top(view), 0.01f);
    }

    [Fact]
    public void A_locked_way_does_not_move_and_the_wheel_does()
    {
        using var game = new DrawnGame();
        ScrollView view = Make(game);
        view.Vertical = false;
        Drag(game, 220, 270, 5);
        game.Host.Release(new(500, 270));
        game.Frame();
        Assert.Equal(0, Top(view));

        view.Vertical = true;
        // A negative turn scrolls towards the bottom; the test fixes only a range of the way.
        game.Host.Scroll(new(0, -1));
        game.Frame(120);
        Assert.InRange(Top(view), 120, 170);
    }
}
