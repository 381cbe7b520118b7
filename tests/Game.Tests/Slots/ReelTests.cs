/*
 * Plays the reels of one staged machine and checks when they stop, where they land, which reel
 * keeps the player waiting and what a spin allocates. The usual path is a press through the stage,
 * an answer of five strip stops, and then frames run by hand until the graph leaves "Spin" or the
 * machine is idle. The order matters: the answer belongs to the press before it. xUnit builds a
 * new instance for each test case, so the stage and the dice start afresh every time.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Tests;

namespace Beaconry.Slots.Tests;

public sealed class ReelTests : IDisposable
{
    /// <summary>
    /// Symbol ids as they are written into the strips; Jar is also the key of the base stage's
    /// hyper spin settings.
    /// </summary>
    const int Jar = 11, Acorn = 12;

    readonly MachineStage stage = new();
    /// <summary>
    /// The fixed seed repeats the same spins on every run, so the spin number in a failure can be
    /// played again.
    /// </summary>
    readonly Random dice = new(7);

    public void Dispose() => stage.Dispose();

    TestGame game => stage.Game;
    SlotsWindow machine => stage.Machine;
    FakeHud hud => stage.Hud;
    GraphRunner Graph => stage.Graph;
    ReelsController Controller => stage.Controller;
    HyperSpinSettings.Settings Jars => machine.audioSettings!.StageSettings[Stage.Base].HyperSpin.SettingsBySymbol[Jar];

    /// <summary>
    /// Times are seconds after the press, and -1 never comes because the clock starts at 0. An
    /// answer at 1.5 gives a first stop at 1.8 and then one every 0.3. With a second press, the
    /// later of the two times counts: 0.3 and 0.41 in either order give 0.55, then steps of 0.02.
    /// </summary>
    [Theory]
    [InlineData(0.1, -1, new[] { 1.2, 1.5, 1.8, 2.1, 2.4 })]
    [InlineData(0.9, -1, new[] { 1.2, 1.5, 1.8, 2.1, 2.4 })]
    [InlineData(1.5, -1, new[] { 1.8, 2.1, 2.4, 2.7, 3 }, 0.1)] // they have waited for the answer
    [InlineData(0.3, 0.41, new[] { 0.55, 0.57, 0.59, 0.61, 0.63 })] // the player was in a hurry
    [InlineData(0.41, 0.3, new[] { 0.55, 0.57, 0.59, 0.61, 0.63 })] // and did not wait for the answer
    public void Reels_stop_one_after_the_other(double answered, double slammed, double[] stops, double tolerance = 0.006)
    {
        const float step = 0.005f;
        // With no start delays, the gaps measured below come from the stopping alone.
        machine.stageCtrls[Stage.Base].slotsSettings!.spinnerSettings.reelStartDelay = [0, 0, 0, 0, 0];
        stage.Press();
        double[] stopped = new double[5];
        for (double time = 0; stopped.Contains(0); time += step)
        {
            Assert.True(time < 10, "the reels don't stop");
            // The sum of float steps may miss the exact time, so half a step either way picks the
            // one nearest step.
            if (Math.Abs(time - answered) < step / 2)
                stage.Answer(1, 2, 3, 4, 5);
            if (Math.Abs(time - slammed) < step / 2)
                hud.Press();
            game.Run(step, step);
            for (int reel = 0; reel < 5; reel++)
            {
                // Zero stands for a reel still turning, so only the first step that shows its stop
                // light running is kept.
                if (stopped[reel] == 0 && Controller.stopLights[reel].Current() is { Animation.Name: "Stop", IsComplete: false })
                    stopped[reel] = time;
            }
        }
        Assert.All(stops.Zip(stopped), pair => Assert.Equal(pair.First, pair.Second, tolerance));
    }

    [Fact]
    public void Whatever_happens_the_reels_land_where_the_server_says()
    {
        // Jars and acorns here and there, so that some spins keep the player waiting, for the last reel or for one before it.
        for (int reel = 0; reel < 5; reel++)
        {
            for (int place = reel; place < MachineStage.StripLength; place += 7)
            {
                if (reel % 2 == 0)
                    stage.StripOf(reel)[place] = Jar;
                if (reel is > 0 and < 4)
                    stage.StripOf(reel)[place + 1] = Acorn;
            }
        }
        // Not every reel hides one row below the window.
        (stage.Reels[1].numVisible, stage.Reels[1].numBelow) = (2, 2);
        (stage.Reels[3].numVisible, stage.Reels[3].numBelow) = (4, 0);
        // Counts frames, not spins, in which some reel's waiting effect was on.
        int waited = 0;
        for (int spin = 0; spin < 200; spin++)
        {
            hud.IsTurboSpin = dice.Next(3) == 0;
            machine.stageCtrls[Stage.Base].slotsSettings!.precogSettings = dice.Next(4) == 0 ? new() { triggerBetRatio = 0, triggerProbability = 100 } : null;
            int[] stops = [.. Enumerable.Range(0, 5).Select(_ => dice.Next(MachineStage.StripLength))];
            float answered = dice.NextSingle() * (spin % 10 == 0 ? 3 : 1);
            // Up to three presses in the first four seconds; one that falls after the spin's end
            // is never made.
            float[] presses = [.. Enumerable.Range(0, dice.Next(4)).Select(_ => dice.NextSingle() * 4)];
            float frame = 1 / (float)dice.Next(24, 120);

            stage.Press();
            bool isAnswered = false;
            for (float time = 0; Graph.State == "Spin"; time += frame)
            {
                if (!isAnswered && time >= answered)
                {
                    stage.Answer(stops);
                    isAnswered = true;
                }
                if (presses.Any(press => press >= time && press < time + frame))
                    hud.Press();
                game.Run(frame, frame);
                waited += Controller.hyperEffectController!.hyperObjs.Any(effect => effect.Active) ? 1 : 0;
                Assert.True(time < 30, $"spin {spin} does not end: {Graph}");
            }

            foreach (Reel reel in stage.Reels)
            {
                for (int i = 0; i < reel.segments.Count; i++)
                {
                    Segment segment = reel.segments[i];
                    // Segment 0 lies one row above the stop: i = 0 expects index -1 at height 460,
                    // i = 1 expects index 0 at 230 with the symbol at the stop itself. Spin and
                    // reel are in the tuple only to be named in a failure.
                    Assert.Equal((spin, reel.reelIndex, i - 1, 460 - 230 * i, stage.At(reel.reelIndex, stops[reel.reelIndex] + i - 1)),
                        (spin, reel.reelIndex, segment.segIndex, (int)MathF.Round(segment.Node.LocalPosition.Y), segment.symbol!.id));
                }
            }
            stage.RunToIdle();
        }
        // Without this, the test could pass though no spin had ever taken the waiting path.
        Assert.True(waited > 0, "no reel kept the player waiting");
    }

    [Fact]
    public void The_first_press_leaves_the_reel_that_may_bring_the_last_jar()
    {
        stage.StripOf(0)[10] = stage.StripOf(2)[10] = Jar;
        List<Node> waiting = Controller.hyperEffectController!.hyperObjs;
        float Spin(int presses)
        {
            stage.Press();
            game.Run(0.1f);
            // Reels 0 and 2 stop on their jars, which leaves the last reel to decide.
            stage.Answer(10, 3, 10, 3, 10);
            for (int i = 0; i < presses; i++)
                hud.Press();
            float time = 0;
            bool isSeen = false;
            for (; Graph.State == "Spin"; time += Stepping.Frame)
            {
                game.Game.RunFrames(1);
                // The effect is off again later, so having seen it once must be remembered.
                isSeen |= waiting[4].Active;
                Assert.False(waiting[3].Active); // no jars there
            }
            Assert.Equal(presses < 2, isSeen);
            game.Run(0.5f);
            return time;
        }

        float wait = Jars.numberOfSymbolsSpinBy * Jars.perSymbolAdvanceDuration;
        Assert.InRange(Spin(0), 2 + wait, 3 + wait);
        Assert.InRange(Spin(1), 0.2 + wait, 0.6 + wait);
        Assert.InRange(Spin(2), 0.2, 0.8);
        Assert.DoesNotContain(waiting, effect => effect.Active);
    }

    [Fact]
    public void Spinning_makes_no_new_symbols_and_hardly_any_garbage()
    {
        void Spin()
        {
            stage.Press();
            game.Run(0.1f);
            stage.Answer(4, 8, 15, 16, 23);
            stage.RunToIdle();
        }
        // Hidden symbols count too, otherwise one merely switched off would look like one that is
        // gone.
        int Symbols() => machine.Node.GetAllBelow<Symbol>(inactiveToo: true).Count;

        // Two spins warm things up first, so that one-time allocations stay out of the measured
        // third.
        Spin();
        Spin();
        int symbols = Symbols();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Spin();
        long garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.Equal(symbols, Symbols());
        Assert.InRange(garbage, 0, 60_000);
    }

    [Fact]
    public void Symbols_come_lit_onto_dimmed_reels()
    {
        stage.Press();
        stage.Answer(4, 8, 15, 16, 23);
        stage.RunToIdle();
        Controller.SetAllSymbolsDark();
        Assert.All(stage.Reels, reel => Assert.Equal(Color.White, reel.segments[1].ChangeSymbolTo(machine, 3).skeletonGraphic.Color));
    }
}
