/*
 * Exercises buttons through the host's pointer, along with a click outside a rectangle, a
 * springing popup and a fading group. The constructor opens a window, finds its close button and
 * has the callbacks write to one list, so tests can compare both what was raised and in which
 * order. Press does a whole press and release at the button's middle; tests that need to look in
 * between press, move and release on their own.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class ButtonTests : IDisposable
{
    readonly TestGame game = new();
    readonly GameButton button;
    readonly List<string> heard = [];

    public ButtonTests()
    {
        game.Open("samples/window?title=Buttons");
        game.Run(1);
        button = game.Node("Buttons/Panel/Close").Get<GameButton>()!;
        button.pointClick = _ => heard.Add("click");
        button.pointDown = _ => heard.Add("down");
        button.pointUp = _ => heard.Add("up");
        button.hold = () => heard.Add("hold");
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Worked out anew at each use, so it follows a button that has moved under the pointer. The
    /// path goes from the node's own space to the world and from there to the screen.
    /// </summary>
    System.Numerics.Vector2 Middle
    {
        get
        {
            System.Numerics.Vector3 world = button.Node.ToWorld(new(button.Node.Rect.Center, 0));
            return game.Game.WorldToScreen(new(world.X, world.Y));
        }
    }

    /// <summary>
    /// The half second after the release gives the button time to return to rest before anything is
    /// compared.
    /// </summary>
    void Press(float seconds)
    {
        game.Host.Press(Middle);
        game.Run(seconds);
        game.Host.Release(Middle);
        game.Run(0.5f);
    }

    [Fact]
    public void A_short_press_clicks_and_a_long_one_holds()
    {
        button.useHold = true;
        button.holdTime = 0.8f;
        Press(0.3f);
        // 0.3 seconds stay below the hold time of 0.8, so the click comes, after the up. The press
        // of a whole second passes it, and then neither up nor click is heard.
        Assert.Equal(["down", "up", "click"], heard);
        heard.Clear();
        Press(1);
        Assert.Equal(["down", "hold"], heard);
    }

    [Fact]
    public void It_answers_within_the_frame_and_comes_back_wherever_it_is_released()
    {
        (button.usePosOffset, button.posOffset) = (true, new(0, -3));
        Node node = button.Node;
        (float y, Sprite? normal) = (node.LocalPosition.Y, button.targetGraph!.Sprite);

        game.Host.Press(Middle);
        game.Game.RunFrames(1);
        // Offset and sprite change within a single frame, but the scale takes time, which is why
        // it is looked at only after a further 0.2 seconds.
        Assert.Equal((y - 3, button.pressedSprite), (node.LocalPosition.Y, button.targetGraph.Sprite));
        game.Run(0.2f);
        Assert.Equal(0.95f, node.Scale.X, 3);

        // The pointer leaves the button before it is released. The button must still come back to
        // its place, sprite and size, but may not click.
        game.Host.Move(new(5, 5));
        game.Run(0.1f);
        game.Host.Release(new(5, 5));
        game.Run(0.5f);
        Assert.Equal((y, normal, 1f), (node.LocalPosition.Y, button.targetGraph.Sprite, node.Scale.X));
        Assert.DoesNotContain("click", heard);
    }

    [Fact]
    public void A_button_that_goes_in_the_middle_of_a_press_comes_back_as_it_was()
    {
        (button.usePosOffset, button.posOffset) = (true, new(0, -3));
        Node node = button.Node;
        var rest = (node.LocalPosition, node.Scale, button.targetGraph!.Sprite);
        // Both ways of switching off are tried in turn, hiding the node and refusing input. The
        // resting state was taken once before the loop, so the second round also shows that the
        // first left nothing behind.
        foreach (Action<bool> allow in new Action<bool>[] { button.SetActive, usable => button.enable = usable })
        {
            game.Host.Press(Middle);
            game.Run(0.2f);
            allow(false);
            game.Host.Release(Middle);
            game.Run(0.5f);
            allow(true);
            Assert.Equal(rest, (node.LocalPosition, node.Scale, button.targetGraph.Sprite));
        }
    }

    [Fact]
    public void A_press_right_after_a_refused_one_works_as_ever()
    {
        // Press and release both fall in the time when the button is off. Once it is on again, the
        // next press must click and end at full scale.
        button.enable = false;
        game.Host.Press(Middle);
        game.Game.RunFrames(2);
        game.Host.Release(Middle);
        game.Game.RunFrames(2);
        button.enable = true;
        Press(0.2f);
        Assert.Equal((1f, "click"), (button.Node.Scale.X, heard[^1]));
    }

    [Fact]
    public void Switched_off_it_is_grey_and_refuses()
    {
        button.useColorTint = true;
        button.targetGraph!.Alpha = 0.5f;
        button.enable = false;
        // The grey takes over the graphic's own alpha of 0.5, so a translucent button stays
        // translucent.
        Assert.Equal(button.disableColor.WithAlpha(0.5f), button.targetGraph.Color);
        Press(0.1f);
        Assert.Empty(heard);
        button.enable = true;
        Press(0.1f);
        Assert.Equal("click", heard[^1]);
    }

    [Fact]
    public void A_press_beside_a_menu_is_told_from_one_on_it()
    {
        var outside = game.Node("Buttons").Add<OutRectClick>();
        (outside.rect, outside.action) = (button.Node, () => heard.Add("outside"));
        Press(0.1f);
        Assert.DoesNotContain("outside", heard);
        game.Host.Press(new(5, 5));
        game.Run(0.5f);
        // The action comes while the pointer is still down, and once for the whole half second of
        // the press.
        Assert.Single(heard, "outside");
        game.Host.Release(new(5, 5));
    }

    [Fact]
    public void A_popup_springs_up_and_is_smaller_on_an_upright_canvas()
    {
        GameCenter.UIManager.canvasScaler.Reference = new(1125, 2436);
        var popup = new Node("Popup", game.Node("Buttons")).Add<PopupAnimation>();
        popup.enable_match = true;
        game.Game.RunFrames(2);
        Assert.InRange(popup.Node.Scale.X, 0, 0.3f);
        float largest = 0;
        for (int i = 0; i < 120; i++)
        {
            game.Game.RunFrames(1);
            largest = MathF.Max(largest, popup.Node.Scale.X);
        }
        // The popup settles at 0.7 and must first overshoot it a little. The largest scale is
        // therefore gathered frame by frame, as the last frame alone would not show it.
        Assert.InRange(largest, 0.705f, 0.72f);
        Assert.Equal(0.7f, popup.Node.Scale.X, 3);
    }

    [Fact]
    public void A_group_fades_in_and_out_and_is_gone_then()
    {
        Node node = new("Hint", game.Node("Buttons")) { Active = false };
        var group = node.Add<Fader>();
        var fade = node.Add<FadeInOut>();
        (fade.group, fade.inTime, fade.duration, fade.outTime) = (group, 0.5f, 1, 0.5f);
        // Playing activates the node, which started inactive. The looks fall at 0.25 seconds,
        // during the fade in, at 1.25, in the full second between 0.5 and 1.5, and at 2.25, after
        // the end at 2.
        fade.PlayInOut();
        game.Run(0.25f);
        Assert.InRange(group.Alpha, 0.3f, 0.9f);
        game.Run(1);
        Assert.Equal((true, 1f), (node.Active, group.Alpha));
        game.Run(1);
        Assert.False(node.Active);
    }
}
