using System.Collections;
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Lets particles burst, and after a while draws each of them to a target, where it vanishes.</summary>
public sealed class CoinParticleFly : Component
{
    [Needed] public Particles particle = null!;
    public Node? target;

    /// <summary>Where to when there is no target.</summary>
    public Vector3 pos;

    /// <summary>Seconds before the first is drawn, for each way, and between two.</summary>
    public float delay = 1, duration = 1, interval = 0.02f;
    public Curve? curveMoveX, curveMoveY;

    public void Execute() => StartFly();

    void StartFly()
    {
        particle.Play();
        StartRoutine(Steps());
    }

    IEnumerator Steps()
    {
        yield return new Wait(delay);
        if (target != null)
            pos = target.WorldPosition;
        Vector3 end = particle.Node.ToLocal(pos);
        int count = particle.Live.Length;
        for (int i = 0; i < count; i++)
        {
            Draw(i, end);
            yield return new Wait(interval);
        }
    }

    void Draw(int index, Vector3 end)
    {
        if (index >= particle.Live.Length)
            return;
        Vector2 start = particle.Live[index].At;
        if (curveMoveX != null)
            Move(curveMoveX, share => Change(index, (ref Particle one) => one.At.X = start.X + (end.X - start.X) * share));
        if (curveMoveY != null)
            Move(curveMoveY, share => Change(index, (ref Particle one) => one.At.Y = start.Y + (end.Y - start.Y) * share));

        void Move(Curve ease, Action<float> step) => Tween.Run(duration, share => step((float)share)).Ease(ease).For(this)
            .OnDone(() => Change(index, (ref Particle one) => one.Size = 0));
    }

    delegate void ParticleChange(ref Particle one);

    // Particles that die meanwhile shift the others.
    void Change(int index, ParticleChange change)
    {
        if (index < particle.Live.Length)
            change(ref particle.Live[index]);
    }
}
