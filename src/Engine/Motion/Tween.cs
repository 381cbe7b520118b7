using System.Numerics;

namespace Engine;

public enum LoopKind { Restart, BackAndForth, AddUp }

/// <summary>
/// A handle of something that runs over time: a property on its way to a value, or a function that gets the eased share.
/// The default value is "none"; the handle of an ended tween does nothing. Options can be set until it begins.
/// </summary>
public readonly struct Tween
{
    public static Tween To<T, V>(T target, Prop<T, V> prop, V to, float seconds) where T : class => throw new NotImplementedException();
    public static Tween By<T, V>(T target, Prop<T, V> prop, V change, float seconds) where T : class => throw new NotImplementedException();

    /// <summary>Calls the function with the eased share, from 0 to 1 and, with some eases, beyond.</summary>
    public static Tween Run(float seconds, Action<double> step) => throw new NotImplementedException();
    public static Tween After(float seconds, Action done) => throw new NotImplementedException();
    public static Tween Punch(Node target, Vector3 by, float seconds, int vibrato = 10, float elasticity = 1) => throw new NotImplementedException();
    public static Tween Shake(Node target, Vector3 strength, float seconds, int vibrato = 10, float randomness = 90) => throw new NotImplementedException();
    public static Sequence Sequence() => throw new NotImplementedException();

    public Tween Ease(Ease ease) => throw new NotImplementedException();
    public Tween Delay(float seconds) => throw new NotImplementedException();

    /// <param name="count">How often it runs in all; -1 for ever.</param>
    public Tween Loop(int count, LoopKind kind = LoopKind.Restart) => throw new NotImplementedException();

    /// <summary>Advances in steps of 0.005 s, whatever the frame rate: for chains whose links must not lose time.</summary>
    public Tween Fixed() => throw new NotImplementedException();
    public Tween Unscaled() => throw new NotImplementedException();

    /// <summary>Ends with this target and is found by it.</summary>
    public Tween For(object target) => throw new NotImplementedException();
    public Tween OnBegin(Action call) => throw new NotImplementedException();
    public Tween OnStep(Action call) => throw new NotImplementedException();
    public Tween OnDone(Action call) => throw new NotImplementedException();

    public bool IsActive => throw new NotImplementedException();
    public bool IsDone => throw new NotImplementedException();
    public float Seconds => throw new NotImplementedException();

    /// <summary>Applies the end and runs the rest, done callback included, inside this call.</summary>
    public void Finish() => throw new NotImplementedException();

    /// <summary>Stops where it stands, without the done callback.</summary>
    public void Kill() => throw new NotImplementedException();
    public void Pause() => throw new NotImplementedException();
    public void Resume() => throw new NotImplementedException();
}

/// <summary>Tweens one after another or side by side, with pauses and calls.</summary>
public readonly struct Sequence
{
    public Sequence Then(Tween tween) => throw new NotImplementedException();
    public Sequence With(Tween tween) => throw new NotImplementedException();
    public Sequence Wait(float seconds) => throw new NotImplementedException();
    public Sequence Call(Action call) => throw new NotImplementedException();
    public static implicit operator Tween(Sequence sequence) => throw new NotImplementedException();
}

/// <summary>All running tweens of a game.</summary>
public sealed class Tweens
{
    internal Tweens(Game game) { }

    public void PauseAll() => throw new NotImplementedException();
    public void ResumeAll() => throw new NotImplementedException();
    public void KillAll() => throw new NotImplementedException();
    public void FinishOf(object target) => throw new NotImplementedException();
    public void KillOf(object target) => throw new NotImplementedException();

    /// <summary>Ends the tweens of everything below a node, and no others.</summary>
    public void KillBelow(Node root) => throw new NotImplementedException();

    internal void StepFixed(float seconds) { }
    internal void StepFrame() { }
}

/// <summary>Movements as pure functions of the share of their time.</summary>
public static class Shapes
{
    public static Vector3 Punch(double share, Vector3 by, int swings, float elasticity) => throw new NotImplementedException();
    public static Vector3 Shake(double share, Vector3 strength, int swings, float randomness, int seed) => throw new NotImplementedException();
    public static Vector3 Path(double share, IReadOnlyList<Vector3> points) => throw new NotImplementedException();
}
