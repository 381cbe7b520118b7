/*
 * Checks tweens that run on the fixed step of 0.005 seconds and are chained, so that the end
 * callback of one starts the next. The helper class moves one node through such a chain and counts
 * down its links, while the tests hook the game's fixed step to time the stop, compare frames, or
 * measure allocation. A step lost or gained in one link would add up along the chain, which is why
 * the chains are long.
 */
namespace Engine.Tests.Motion;

public class FixedTweenTests
{
    const float StepSeconds = 0.005f;

    /// <summary>A column that moves on row by row; each step is started by the end of the one before.</summary>
    sealed class Column
    {
        readonly Node node;
        readonly Action moveOn;
        readonly float seconds;
        int left;

        public Column(Node node, int steps, float first, float seconds)
        {
            this.node = node;
            this.seconds = seconds;
            left = steps;
            // Made once and handed to each tween, because naming the method at each link would
            // create a new delegate. It must be set before the first Move, which passes it on.
            moveOn = MoveOn;
            Move(first);
        }

        public bool HasStopped => left == 0;

        void MoveOn()
        {
            if (--left > 0)
                Move(seconds);
        }

        void Move(float seconds) => Tween.By(node, Props.AnchoredY, -230, seconds).Ease(Ease.Linear).Fixed().OnDone(moveOn);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(45)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_chain_takes_the_sum_of_its_times_at_any_frame_rate(int framesPerSecond)
    {
        using var game = new TestEngine();
        Node[] nodes = [.. Enumerable.Range(0, 5).Select(i => new Node("Column" + i))];
        // Column 0 has 21 links and takes 0.2 + 20 * 0.05 = 1.20 seconds; each further column has
        // six links more and stops 0.3 seconds later.
        Column[] columns = [.. nodes.Select((node, i) => new Column(node, 21 + 6 * i, 0.2f, 0.05f))];
        double[] stops = new double[5];
        // Starts at -1 so that the first fixed step counts as time 0.
        int steps = -1;
        game.Game.FixedStep += () =>
        {
            steps++;
            for (int i = 0; i < 5; i++)
            {
                if (columns[i].HasStopped && stops[i] == 0)
                    stops[i] = Math.Round(steps * StepSeconds, 4);
            }
        };
        game.Game.Run(2.6f, 1f / framesPerSecond);

        Assert.Equal([1.20, 1.50, 1.80, 2.10, 2.40], stops);
        Assert.Equal([-21 * 230f, -27 * 230f, -33 * 230f, -39 * 230f, -45 * 230f], nodes.Select(node => node.AnchoredPosition.Y));
    }

    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.03f)]
    [InlineData(0.025f)]
    [InlineData(0.02f)]
    public void A_thousand_links_lose_no_step(float seconds)
    {
        using var game = new TestEngine();
        var column = new Column(new("Column"), 1000, seconds, seconds);
        int steps = -1;
        game.Game.FixedStep += () => steps += column.HasStopped ? 0 : 1;
        game.Game.RunUntil(() => column.HasStopped, 60);
        // One step lost or gained is 0.005 seconds and already fails at three decimals.
        Assert.Equal(1000 * seconds, (steps + 1) * StepSeconds, 3);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(144)]
    public void Each_frame_shows_the_same_way(int framesPerSecond)
    {
        using var game = new TestEngine();
        var node = new Node("Column");
        _ = new Column(node, int.MaxValue, 0.05f, 0.05f);
        game.Game.Run(0.1f, 1f / framesPerSecond);
        for (int frame = 0; frame < 20; frame++)
        {
            float before = node.AnchoredPosition.Y;
            game.Game.Run(1f / framesPerSecond, 1f / framesPerSecond);
            // At 144 frames a second a frame covers 1.39 fixed steps of 23 units each. The node
            // must still move 31.9 units in each frame, not 23 in one and 46 in the next.
            Assert.Equal(-230 / 0.05f / framesPerSecond, node.AnchoredPosition.Y - before, 0.1f);
        }
    }

    [Fact]
    public void Rolling_allocates_nothing()
    {
        using var game = new TestEngine();
        for (int i = 0; i < 15; i++)
            _ = new Column(new("Column" + i), int.MaxValue, 0.02f, 0.02f);
        // Lets the chains run in first, so that only steady rolling is measured.
        game.Game.Run(2);

        Assert.Equal(0, Allocation.Of(() => game.Game.RunFrames(600)));
    }
}
