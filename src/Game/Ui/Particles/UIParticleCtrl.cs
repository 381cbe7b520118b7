namespace Beaconry.Ui;

/// <summary>Starts particles each time that it becomes active: after a while, or as they look some time after their start.</summary>
public sealed class UIParticleCtrl : Component
{
    [Needed] public Particles particle = null!;
    public float delayTime, simulateTime;

    Wait? wait;

    protected override void OnCreated()
    {
        if (delayTime > 0)
            wait = new(delayTime);
    }

    protected override void OnEnabled()
    {
        if (wait == null)
            Play();
        else
            Utilities.DelayCall(this, wait, Play);
    }

    void Play()
    {
        if (simulateTime > 0)
            particle.Skip(simulateTime);
        particle.Play();
    }
}
