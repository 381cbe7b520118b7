/*
 * Checks an emitter that shows its particles with a fixed set of pictures. The constructor gives
 * it four pictures, all switched off, so an enabled picture means a living particle. Tests set the
 * delay or gravity, call Play and let Watch run the time and note which pictures come on.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class EmitterTests : IDisposable
{
    readonly TestGame game = new();
    readonly SimpleGraphicParticle emitter;

    public EmitterTests()
    {
        game.Open("samples/window");
        Node canvas = game.Node("Sample");
        emitter = new Node("Emitter", canvas).Add<SimpleGraphicParticle>();
        for (int i = 0; i < 4; i++)
        {
            Picture picture = new Node($"Spark{i}", canvas).Add<Picture>();
            picture.Enabled = false;
            emitter.particleDatas.Add(new() { graphic = picture });
        }
        emitter.followTarget = emitter.Node;
        emitter.mainModule.duration = 2;
        emitter.mainModule.startLifetime = 0.3f;
        emitter.mainModule.startSpeed = 100;
        emitter.emissionModule.rateOverTime = 0.4f;
        emitter.shapeModule = new() { enabled = true, shapeType = ShapeType.Circle };
    }

    public void Dispose() => game.Dispose();

    /// <summary>Which particles appear, in order.</summary>
    string Watch(float seconds)
    {
        string order = "";
        bool[] seen = new bool[4];
        // The state is sampled once per step, and a picture is noted only when it turns from
        // hidden to shown. One that is already visible at the start of a call is noted in its
        // first step.
        for (float time = 0; time < seconds; time += 1 / 60f)
        {
            game.Run(1 / 60f);
            for (int i = 0; i < 4; i++)
            {
                bool shows = emitter.particleDatas[i].graphic.Enabled;
                order += shows && !seen[i] ? $"{i}" : "";
                seen[i] = shows;
            }
        }
        return order;
    }

    [Fact]
    public void Particles_take_turns_until_the_time_is_over_and_then_die_out()
    {
        emitter.mainModule.startDelay = 0.5f;
        emitter.Play();
        Assert.Equal("", Watch(0.5f));
        // A picture is used again once its particle has died. The lowest free one is taken, so the
        // fourth isn't needed in this stretch.
        Assert.StartsWith("0120120", Watch(2));
        // Half a second outlasts the lifetime of 0.3, so the last particles are gone before the
        // quiet second is checked.
        Watch(0.5f);
        Assert.Equal("", Watch(1));
        Assert.DoesNotContain(emitter.particleDatas, particle => particle.graphic.Enabled);
    }

    [Fact]
    public void Gravity_bends_their_way_down_and_a_stop_freezes_them()
    {
        // The pull is so strong against a start speed of 100 that even a particle that leaves
        // upwards soon lies below the emitter.
        emitter.mainModule.gravity = 5_000;
        emitter.mainModule.simulationSpace = SimulationSpace.World;
        emitter.Play();
        Watch(0.4f);
        Node flying = emitter.particleDatas.Find(particle => particle.graphic.Enabled)!.graphic.Node;
        Assert.True(flying.WorldPosition.Y < emitter.Node.WorldPosition.Y);

        emitter.Stop();
        Vector3 place = flying.WorldPosition;
        // A second is longer than a particle lives, so one that went on moving would be found out.
        game.Run(1);
        Assert.Equal(place, flying.WorldPosition);
    }
}
