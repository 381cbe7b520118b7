/*
 * Checks things that move over time: rewards along a curve, a single coin, particles drawn to a
 * goal, and a pause that holds a whole subtree. The tests share a canvas with a start node at
 * (-200, 0) and an end node at (200, 100), and add the component under test to these nodes. They
 * then run the game to chosen moments and compare positions, sizes or visibility.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class FlightTests : IDisposable
{
    /// <summary>
    /// Both tangents have the slope 1, so the curve is a straight line from 0 to 1 and progress
    /// equals the share of time that has passed.
    /// </summary>
    static readonly Curve steady = new() { Keys = { new(0, 0, 1, 1), new(1, 1, 1, 1) } };

    readonly TestGame game = new();
    readonly Node canvas, start, end;

    public FlightTests()
    {
        game.Open("samples/window");
        canvas = game.Node("Sample");
        start = new("Start", canvas) { AnchoredPosition = new(-200, 0) };
        end = new("End", canvas) { AnchoredPosition = new(200, 100) };
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Rewards_leave_one_after_the_other_and_vanish_at_their_goal()
    {
        BezierCurvePath path = canvas.Add<BezierCurvePath>();
        (path.origin, path.control1, path.control2, path.target) = (start, start, end, end);
        SimpleRewardCollect flight = canvas.Add<SimpleRewardCollect>();
        (flight.path, flight.interval, flight.scaleCurve) = (path, 0.5f, steady);
        for (int i = 0; i < 2; i++)
        {
            flight.graphics.Add(new Node($"Coin{i}", canvas).Add<Picture>());
            flight.graphics[i].Enabled = false;
        }

        flight.Play();
        game.Run(0.45f);
        // The second coin leaves at 0.5 seconds, so at 0.45 only the first is out. At 0.95 the
        // first has nearly arrived and the second is flying, and by 1.55 both have vanished.
        Assert.Equal([true, false], flight.graphics.Select(coin => coin.Enabled));
        game.Run(0.5f);
        Assert.True(flight.graphics[1].Enabled);
        Assert.Equal(200, flight.graphics[0].Node.AnchoredPosition.X, 5f);
        game.Run(0.6f);
        Assert.DoesNotContain(flight.graphics, coin => coin.Enabled);
    }

    [Fact]
    public void An_axis_without_a_curve_stays_as_it_is()
    {
        CoinFly coin = start.Add<CoinFly>();
        (coin.target, coin.curveMoveX, coin.scale, coin.curveScaleY) = (end, steady, new(3, 3), steady);
        coin.DoIt();
        game.Run(1.1f);
        // Only X has a movement curve and only Y a scale curve. So Y stays at 0 although the goal
        // lies at 100, and the X scale stays at 1 although 3 was asked for.
        Assert.Equal((new Vector2(200, 0), new Vector3(1, 3, 1)), (start.AnchoredPosition, start.Scale));
    }

    [Fact]
    public void Particles_that_burst_are_drawn_to_their_goal_one_by_one()
    {
        // The node is inactive until the settings are in place, so that activating it can't begin
        // with other values. Three particles come in one burst, and their life of 5 seconds
        // outlasts the test.
        Particles burst = new Node("Burst", canvas) { Active = false }.Add<Particles>();
        (burst.Life, burst.Rate, burst.Burst, burst.Loop, burst.Autoplay) = (5, 0, 3, false, false);
        burst.Node.Active = true;
        CoinParticleFly flight = burst.Node.Add<CoinParticleFly>();
        (flight.particle, flight.target, flight.curveMoveX, flight.curveMoveY) = (burst, end, steady, steady);
        (flight.delay, flight.duration, flight.interval) = (0.5f, 0.5f, 0.2f);
        flight.Execute();
        game.Run(1.1f);
        // The particles set out at 0.5, 0.7 and 0.9 seconds and fly for 0.5 each. At 1.1 only the
        // first has arrived, and arriving sets its size to 0 while it stays in the live list.
        Assert.Equal([0, 20, 20], burst.Live.ToArray().Select(one => one.Size));
        game.Run(0.5f);
        Assert.Equal([0, 0, 0], burst.Live.ToArray().Select(one => one.Size));
    }

    [Fact]
    public void Everything_can_be_held_in_the_middle_of_its_movement()
    {
        PauseController pause = canvas.Add<PauseController>();
        TextRolling number = end.Add<TextRolling>();
        number.text = end.Add<Label>();
        SkeletonView figure = start.Add<SkeletonView>();
        Tween.To(start, Props.AnchoredX, 0f, 1);
        number.RollTo(1000ul, 1);
        game.Run(0.3f);

        pause.Pause();
        (float X, string Text, float Speed) held = Now();
        game.Run(1);
        Assert.Equal(held, Now());
        Assert.Equal(0, held.Speed);
        pause.Resume();
        // With the 0.3 seconds before the pause this makes 1.05, just past the one second that the
        // movements last. The paused second doesn't count.
        game.Run(0.75f);
        Assert.Equal((0, "1000", 1), Now());

        (float X, string Text, float Speed) Now() => (start.AnchoredPosition.X, number.text!.Text, figure.Speed);
    }
}
