/*
 * Checks the particle system by running a game without a window and looking at the live particles.
 * The shared helper builds a system that sends 20 a second, each living 0.5 seconds, so about 10
 * are in the air once it has run in; the tests change these settings and derive their numbers from
 * them. The test class is created anew for each test, so each gets a game of its own, closed by
 * Dispose. The last test replaces that game with one that also draws.
 */
using System.Numerics;

namespace Engine.Tests.Particles;

public sealed class ParticlesTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), "");

    public void Dispose() => game.Dispose();

    static Engine.Particles Make(Action<Engine.Particles>? set = null)
    {
        // The node is inactive while the settings are made, so they are in place when it is
        // switched on. Bursts and the skip ahead already act at that moment.
        var system = new Node("Effect") { Active = false }.Add<Engine.Particles>();
        (system.Rate, system.Life, system.Speed) = (20, 0.5f, 100);
        set?.Invoke(system);
        system.Node.Active = true;
        return system;
    }

    [Fact]
    public void It_sends_for_its_duration_and_plays_until_the_last_has_gone()
    {
        Engine.Particles system = Make(p => (p.Loop, p.Duration) = (false, 1));
        game.Run(0.5f);
        // 20 a second for 0.5 seconds gives 10; the tolerance lets one particle fall on either
        // side of the border.
        Assert.Equal(10, system.Live.Length, 1.1);
        game.Run(0.9f);
        // At 1.4 seconds nothing has been sent since 1.0, but the last particles live until about
        // 1.5, and until then the system counts as playing.
        Assert.True(system.IsPlaying);
        game.Run(0.2f);
        Assert.Equal((0, false), (system.Live.Length, system.IsPlaying));

        system.Play();
        game.Run(0.3f);
        Assert.True(system.Live.Length > 3);
    }

    [Fact]
    public void Rate_and_sending_can_be_cut_off_and_restored()
    {
        Engine.Particles system = Make();
        game.Run(1);
        CurveRange rate = system.Rate;
        system.Rate = 0;
        // Longer than a life of 0.5 seconds, so what was in the air is gone. The system still
        // plays, as a rate of 0 does not end it.
        game.Run(0.6f);
        Assert.Equal((0, true), (system.Live.Length, system.IsPlaying));
        system.Rate = rate;
        game.Run(0.6f);
        Assert.NotEqual(0, system.Live.Length);
        system.Emits = false;
        game.Run(0.6f);
        Assert.Equal(0, system.Live.Length);
    }

    [Fact]
    public void Stop_lets_fly_on_and_pause_holds_everything_below_too()
    {
        Engine.Particles system = Make(), inner = new Node("Inner", system.Node).Add<Engine.Particles>();
        game.Run(0.3f);
        // Pausing reaches the system on the child node too; so does Play below, while Stop is told
        // to leave it out.
        system.Pause();
        int flying = system.Live.Length;
        Vector2 place = system.Live[0].At;
        game.Run(1);
        Assert.Equal((flying, place, true, true), (system.Live.Length, system.Live[0].At, system.IsPaused, inner.IsPaused));

        system.Play();
        Assert.Equal((true, true), (system.IsPlaying, inner.IsPlaying));
        system.Stop(below: false);
        Assert.Equal((false, true), (system.IsPlaying, inner.IsPlaying));
        Assert.Equal(flying, system.Live.Length);
        // Stopped, it sends nothing more, but the particles in the air go on ageing and are gone
        // after their 0.5 seconds.
        game.Run(0.6f);
        Assert.Equal(0, system.Live.Length);
    }

    [Fact]
    public void Live_particles_can_be_moved_from_outside()
    {
        Engine.Particles system = Make(p => (p.Rate, p.Burst, p.Life, p.Speed) = (0, 5, 10, 0));
        Assert.Equal(5, system.Live.Length);
        // Writes to the particle itself and not to a copy. With a speed of 0 nothing else moves
        // it, so the place must still be there after the run.
        system.Live[2].At = new(300, 200);
        game.Run(0.1f);
        Assert.Equal(new(300, 200), system.Live[2].At);
    }

    [Fact]
    public void It_never_sends_more_than_its_maximum()
    {
        Engine.Particles system = Make(p => (p.Rate, p.Burst, p.Max) = (5000, 30, 50));
        game.Run(0.2f);
        // Without the limit there would be 30 from the burst and about 1000 from the rate, none of
        // them old enough to have gone.
        Assert.Equal(50, system.Live.Length);
    }

    [Fact]
    public void Skipping_shows_it_as_it_looks_after_a_while()
    {
        Engine.Particles late = Make(p => p.Ahead = 2), early = Make();
        Assert.Equal(0, early.Live.Length);
        Assert.Equal(10, late.Live.Length, 1.1);
        early.Skip(0.25f);
        Assert.Equal(5, early.Live.Length, 1.1);
        // The oldest has flown a quarter of a second.
        Assert.InRange(early.Live[0].At.Length(), 15, 26);
    }

    [Fact]
    public void A_trail_stays_behind_its_moving_node()
    {
        Engine.Particles system = Make(p => (p.Trails, p.Rate, p.Burst, p.Life, p.Speed) = (true, 0, 1, 10, 0));
        system.Node.LocalPosition += new Vector3(100, 0, 0);
        game.RunFrames(1);
        // Places are relative to the node. The node went 100 to the right and the particle stayed,
        // so it is now at -100.
        Assert.Equal(-100, system.Live[0].At.X, 2);
    }

    [Fact]
    public void Gravity_bends_and_spin_turns()
    {
        Engine.Particles system = Make(p =>
        {
            (p.Rate, p.Burst, p.Life, p.Speed) = (0, 1, 10, 0);
            (p.Gravity, p.Spin) = (new(0, -100), 90);
        });
        game.Run(1);
        // Half of 100 times one second squared is 50; the tolerance covers the error of moving in
        // steps.
        Assert.Equal(-50, system.Live[0].At.Y, 1.5);
        Assert.Equal(90, system.Live[0].Turn, 0.1);
    }

    [Fact]
    public void Each_particle_is_a_picture_and_a_sheet_shows_its_tiles_in_turn()
    {
        // Closes the game from the field before another is made. Dispose runs again after the
        // test, so closing twice has to be harmless.
        game.Dispose();
        using var shown = new Game(new HeadlessHost { ShowsPicture = true }, "");
        new Node("Canvas").Add<Canvas>();
        var system = new Node("Effect", shown.Find<Canvas>()!.Node) { Active = false }.Add<Engine.Particles>();
        (system.Rate, system.Burst, system.Life, system.Speed, system.Loop) = (0, 3, 1, 0, false);
        (system.Sprite, system.HasTiles, system.Tiles) = (new(new Texture("sheet", new(40, 20))), true, new(4, 1));
        system.Node.Active = true;
        shown.Run(0.6f);
        DrawList drawn = ((HeadlessHost)shown.Host).Drawn!;
        // Three particles with four corners each.
        Assert.Equal(12, drawn.Vertices.Length);
        // At 0.6 of a life of 1 second the tile is 0.6 * 4 = 2.4, so the third of four, which
        // spans 0.5 to 0.75 of the sheet's width.
        Assert.Equal((0.5f, 0.75f), (drawn.Vertices.ToArray().Min(vertex => vertex.Uv.X), drawn.Vertices.ToArray().Max(vertex => vertex.Uv.X)));
    }
}
