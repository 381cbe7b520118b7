using System.Numerics;

namespace Engine;

/// <summary>
/// Handle of something that happens over time. It is a plain value: copy and keep it freely, also after the end,
/// when it does nothing any more. A default one is "none".
/// </summary>
/// <remarks>
/// A tween begins in the first tween phase after its creation; until then its options can be set.
/// It reads its start value when it begins, after the delay. The default ease is OutQuad.
/// </remarks>
public readonly struct Tween
{
    readonly RunningTween? running;
    readonly int generation;

    internal Tween(RunningTween running)
    {
        this.running = running;
        generation = running.Generation;
    }

    internal RunningTween? Running => running is { IsAlive: true } && running.Generation == generation ? running : null;

    RunningTween? Open => Running is { HasBegun: false, IsPart: false } open ? open : null;

    /// <summary>Moves a property to a value.</summary>
    public static Tween To<T, V>(T target, Prop<T, V> prop, V to, float seconds) where T : class =>
        Game.Current.Tweens.Make(seconds).Animates(target, prop, Prop<T, V>.Pack(to), relative: false);

    /// <summary>Moves a property by a difference. The end is wherever the ease leads, so a curve may come back to the start.</summary>
    public static Tween By<T, V>(T target, Prop<T, V> prop, V change, float seconds) where T : class =>
        Game.Current.Tweens.Make(seconds).Animates(target, prop, Prop<T, V>.Pack(change), relative: true);

    /// <summary>Calls the function with the eased share: 0 to 1, and beyond with eases that overshoot.</summary>
    public static Tween Run(float seconds, Action<double> step) => Game.Current.Tweens.Make(seconds).Calls(step);

    /// <summary>A delayed call.</summary>
    public static Tween After(float seconds, Action done) => new Tween(Game.Current.Tweens.Make(seconds)).OnDone(done);

    /// <summary>Knocks the node out of its local position; it swings back to where it was.</summary>
    /// <param name="vibrato">Swings per second.</param>
    public static Tween Punch(Node target, Vector3 by, float seconds, int vibrato = 10, float elasticity = 1) =>
        Game.Current.Tweens.Make(seconds).Punches(target, by, vibrato, elasticity);

    /// <summary>Shakes the node about its local position, fading out.</summary>
    /// <param name="vibrato">Changes of direction per second.</param>
    public static Tween Shake(Node target, Vector3 strength, float seconds, int vibrato = 10, float randomness = 90) =>
        Game.Current.Tweens.Make(seconds).Shakes(target, strength, vibrato, randomness);

    /// <summary>Tweens, pauses and calls, one after another or side by side.</summary>
    public static Sequence Sequence() => new(Game.Current.Tweens.Make(0).Plays());

    public Tween Ease(Ease ease)
    {
        if (Open is { } open)
            open.Ease = ease;
        return this;
    }

    public Tween Delay(float seconds)
    {
        if (Open is { } open)
            open.Delay = seconds;
        return this;
    }

    /// <param name="count">Rounds in all; -1 goes on for ever. The done callback comes after the last.</param>
    public Tween Loop(int count, LoopKind kind = LoopKind.Restart)
    {
        if (Open is { } open)
            (open.Rounds, open.LoopKind) = (count == 0 ? 1 : count, kind);
        return this;
    }

    /// <summary>
    /// Advances in steps of 0.005 s: a chain of such tweens, each started by the one before,
    /// takes exactly the sum of their times at any frame rate.
    /// </summary>
    public Tween Fixed()
    {
        if (Open is { } open)
            open.IsFixed = true;
        return this;
    }

    /// <summary>Goes on at real speed when the game's time is scaled.</summary>
    public Tween Unscaled()
    {
        if (Open is { } open)
            open.IsUnscaled = true;
        return this;
    }

    /// <summary>Ties the tween to an object: it is dropped when that dies, and found by it.</summary>
    public Tween For(object target)
    {
        if (Running is { } running)
            running.Owner = target;
        return this;
    }

    /// <summary>After the delay, before the start value is read.</summary>
    public Tween OnBegin(Action f)
    {
        if (Running is { } running)
            running.Begun += f;
        return this;
    }

    /// <summary>After each change of the value.</summary>
    public Tween OnStep(Action f)
    {
        if (Running is { } running)
            running.Stepped += f;
        return this;
    }

    /// <summary>When it reaches its end, by itself or by <see cref="Finish"/>; never when it is killed or its target dies.</summary>
    public Tween OnDone(Action f)
    {
        if (Running is { } running)
            running.Done += f;
        return this;
    }

    /// <summary>Waiting, moving or paused.</summary>
    public bool IsActive => Running is { HasLivingTarget: true };

    /// <summary>It was started and is over, for whatever reason.</summary>
    public bool IsDone => running != null && !IsActive;

    /// <summary>Length of one round without the delay; 0 when it is over.</summary>
    public float Seconds => Running?.Seconds ?? 0;

    /// <summary>Applies the end and calls back, all inside this call. An endless one ends with its present round.</summary>
    public void Finish() => Running?.Finish();

    /// <summary>Ends it where it stands, without the done callback.</summary>
    public void Kill() => Running?.End();

    public void Pause()
    {
        if (Running is { } running)
            running.IsPaused = true;
    }

    public void Resume()
    {
        if (Running is { } running)
            running.IsPaused = running.IsPausedWithAll = false;
    }
}
