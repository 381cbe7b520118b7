/*
 * Plays a one-second clip, built in code, on a panel with a lamp below it and checks positions,
 * the lamp's light and the signals. The constructor registers the clip under its name and writes
 * signals and stops into the heard list, which Heard joins for comparison. Tests advance the game
 * by fixed steps where exact times count and by longer runs elsewhere.
 */
using System.Numerics;

namespace Engine.Tests.Motion;

public class ClipPlayerTests : IDisposable
{
    readonly TestEngine game = new();
    readonly Node panel, lamp;
    readonly Plain light;
    readonly ClipPlayer player;
    readonly List<string> heard = [];

    // One second: the panel moves to 100 and back to 50, the lamp is lit in between.
    readonly Clip clip = new("show", 1)
    {
        Lines =
        [
            new("", Props.LocalX, [new(0, Vector4.Zero, default), new(0.5f, new(100), Ease.Linear), new(1, new(50), Ease.Linear)]),
            new("Lamp", Props.LocalY, [new(0.5f, new(7), default)]),
        ],
        Spans = [new("Lamp", typeof(Plain), [(0.2f, 0.4f), (0.8f, 1)])],
        Signals = [new(0, "begin"), new(0.5f, "half"), new(1, "end")],
    };

    public ClipPlayerTests()
    {
        panel = new("Panel");
        lamp = new("Lamp", panel);
        light = lamp.Add<Plain>();
        // Starts switched off, so that only the clip's spans can light it.
        light.Enabled = false;
        player = panel.Add<ClipPlayer>();
        player.Clips["show"] = clip;
        player.Signalled += heard.Add;
        player.Stopped += stopped => heard.Add(stopped == player ? "stopped" : "other");
    }

    public void Dispose() => game.Dispose();

    string Heard => string.Join(" ", heard);

    [Fact]
    public void A_clip_moves_what_lies_below_its_player_and_stops()
    {
        // An unknown name is not an error that throws; the player just stays idle.
        player.Play("missing");
        Assert.False(player.IsPlaying);
        player.Play("show");
        var seen = new List<(int, bool)>();
        // The first step shows time 0, so step i shows i tenths. X gains 20 a step up to 100 and
        // then loses 10. A span includes its start and not its end: the light is on at 0.2 and off
        // at 0.4.
        for (int i = 0; i <= 10; i++)
        {
            game.Game.Step(0.1f);
            seen.Add(((int)MathF.Round(panel.LocalPosition.X), light.Enabled));
        }
        Assert.Equal([(0, false), (20, false), (40, true), (60, true), (80, false), (100, false), (90, false), (80, false), (70, true), (60, true), (50, false)], seen);
        Assert.Equal("begin half end stopped", Heard);
        Assert.Equal((false, 7f), (player.IsPlaying, lamp.LocalPosition.Y));
    }

    [Theory]
    [InlineData(Wrap.Hold, 50, "begin half end")]
    [InlineData(Wrap.Loop, 40, "begin half end begin half end begin")]
    public void What_follows_the_end(Wrap wrap, int x, string expected)
    {
        player.Wrap = wrap;
        player.Play("show");
        // Uses up the first frame, which shows time 0, so the 22 steps that follow reach 2.2 s.
        game.Game.Step(0);
        for (int i = 0; i < 22; i++)
            game.Game.Step(0.1f);
        // Looping, 2.2 s is 0.2 s into the third pass: X is 40 and the first span is lit. Holding,
        // the last pose stays at 50 with the span that reaches the end still on, until Stop
        // switches it off.
        Assert.Equal((x, true, true), ((int)MathF.Round(panel.LocalPosition.X), light.Enabled, player.IsPlaying));
        Assert.Equal(expected, Heard);
        player.Stop();
        Assert.Equal((expected + " stopped", false), (Heard, light.Enabled));
    }

    [Fact]
    public void Its_time_can_be_set_and_shown_without_playing()
    {
        player.Clip = clip;
        player.Time = 0.25f;
        // Shows the pose at 0.25 s, halfway to 100, without starting to play or giving signals.
        player.Apply();
        Assert.Equal((50f, ""), (panel.LocalPosition.X, Heard));
        player.Play(signals: false);
        game.Game.Run(0.2f);
        player.Pause();
        float there = panel.LocalPosition.X;
        game.Game.Run(0.2f);
        Assert.Equal((there, false), (panel.LocalPosition.X, player.IsPlaying));
        player.Resume();
        // Jumps close to the end, so the run passes it; with signals off only the stop is heard.
        player.Time = 0.9f;
        game.Game.Run(0.3f);
        Assert.Equal((50f, "stopped"), (panel.LocalPosition.X, Heard));
    }

    [Fact]
    public void A_signal_may_play_again_or_destroy_the_player()
    {
        int plays = 0;
        // Runs from within the player's own update: the first time it restarts the clip, the
        // second time it destroys the panel, so "end" is never reached.
        player.Signals["half"] = () =>
        {
            if (plays++ == 0)
                player.Play("show");
            else
                panel.Destroy();
        };
        player.Play("show");
        game.Game.Run(3);
        Assert.Equal((2, false), (plays, panel.IsAlive));
        Assert.DoesNotContain("end", Heard);
    }

    [Fact]
    public void A_clip_that_finds_nothing_to_move_says_so()
    {
        lamp.Destroy();
        player.Play("show");
        Assert.Contains("Panel: the clip show moves \"Lamp\", where there is no Node", game.TakeErrors()[0]);
        game.Game.Run(0.6f);
        // The missing lamp costs only its own line; the panel still moves and is near 90 at 0.6 s.
        Assert.InRange(panel.LocalPosition.X, 80, 100);
    }
}
