using System.Collections;

namespace Beaconry.Ui;

/// <summary>Fades a group in and out, and is active only as long as it can be seen.</summary>
public sealed class FadeInOut : Component
{
    public float inTime;
    public float outTime;

    /// <summary>How long it stays between fading in and out.</summary>
    public float duration;
    public Fader group = null!;

    Routine? running;
    Tween fading;

    public void SetEnable(bool active) => Node.Active = active;

    public Routine PlayIn() => Play(In());
    public Routine PlayOut() => Play(Out());

    /// <summary>Does nothing while it can be seen.</summary>
    public void PlayInOut()
    {
        if (!Node.Active)
            Play(InOut());
    }

    // The host is not this component, which may be inactive for a part of the time.
    Routine Play(IEnumerator steps)
    {
        running?.Stop();
        fading.Kill();
        return running = GameCoroutine.self.StartRoutine(steps);
    }

    IEnumerator In()
    {
        SetEnable(true);
        group.Alpha = 0;
        fading = Tween.To(group, Props.Fade, 1f, inTime);
        yield return new Wait(inTime);
        yield return null;
    }

    IEnumerator Out()
    {
        SetEnable(true);
        group.Alpha = 1;
        fading = Tween.To(group, Props.Fade, 0f, outTime);
        yield return new Wait(outTime);
        SetEnable(false);
        yield return null;
    }

    IEnumerator InOut()
    {
        yield return In();
        yield return new Wait(duration);
        yield return Out();
    }
}
