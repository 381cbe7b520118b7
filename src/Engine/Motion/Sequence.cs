namespace Engine;

/// <summary>Puts a sequence together. Its parts run only through it; assign it to a <see cref="Tween"/> to keep a handle.</summary>
public readonly struct Sequence
{
    readonly Tween whole;

    internal Sequence(Tween whole) => this.whole = whole;

    /// <summary>Starts the tween when all so far is over.</summary>
    public Sequence Then(Tween t) => Add(t, beside: false);

    /// <summary>Starts the tween together with the part added last.</summary>
    public Sequence With(Tween t) => Add(t, beside: true);

    public Sequence Wait(float seconds) => Then(new(Game.Current.Tweens.Make(seconds)));

    public Sequence Call(Action f) => Then(Tween.After(0, f));

    public static implicit operator Tween(Sequence s) => s.whole;

    /// <summary>One ease over the whole; linear when none is given.</summary>
    public Tween Ease(Ease ease) => whole.Ease(ease);
    public Tween Delay(float seconds) => whole.Delay(seconds);
    public Tween Loop(int count, LoopKind kind = LoopKind.Restart) => whole.Loop(count, kind);
    public Tween Fixed() => whole.Fixed();
    public Tween For(object target) => whole.For(target);
    public Tween OnDone(Action f) => whole.OnDone(f);

    Sequence Add(Tween t, bool beside)
    {
        if (whole.Running is not { HasBegun: false } open)
            throw new InvalidOperationException("A sequence that has begun takes no further parts");
        if (t.Running is { } part)
            open.Take(part, beside);
        return this;
    }
}
