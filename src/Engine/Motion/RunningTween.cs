using System.Numerics;

namespace Engine;

/// <summary>
/// The part of a tween that lives in the engine and is used again for later ones. Each end raises the generation,
/// which makes the handles of the past inert.
/// </summary>
internal sealed partial class RunningTween(Tweens tweens)
{
    // Frame times and lengths are not exact in binary: an end that is this close has come.
    const double Tolerance = 1e-4;

    enum Kind : byte { Pause, Property, Steps, Punch, Shake, Sequence }

    public int Generation { get; private set; }
    public bool IsAlive { get; private set; }
    public bool HasBegun { get; private set; }

    /// <summary>Runs only through its sequence.</summary>
    public bool IsPart { get; private set; }

    public Ease Ease;
    public float Seconds, Delay;
    public int Rounds;
    public LoopKind LoopKind;
    public bool IsFixed, IsUnscaled, IsPaused, IsPausedWithAll;
    public object? Owner;
    public Action? Begun, Stepped, Done;

    Kind kind;
    object? target;
    Prop? prop;
    Vector4 from, to;
    bool isRelative, isFinishing, hasStarted;
    Action<double>? steps;
    int swings, seed;
    float looseness;
    double time;

    public void Reuse(float seconds)
    {
        IsAlive = true;
        HasBegun = IsPart = IsFixed = IsUnscaled = IsPaused = IsPausedWithAll = isFinishing = hasStarted = false;
        Ease = default;
        Seconds = Math.Max(0, seconds);
        Delay = 0;
        Rounds = 1;
        LoopKind = LoopKind.Restart;
        kind = Kind.Pause;
        time = position = lastStart = 0;
        round = 0;
    }

    public Tween Animates(object target, Prop prop, Vector4 to, bool relative)
    {
        ArgumentNullException.ThrowIfNull(target);
        kind = Kind.Property;
        (this.target, this.prop, this.to, isRelative) = (target, prop, to, relative);
        return new(this);
    }

    public Tween Calls(Action<double> steps)
    {
        kind = Kind.Steps;
        this.steps = steps;
        return new(this);
    }

    public Tween Punches(Node target, Vector3 by, int vibrato, float elasticity) => Swings(Kind.Punch, target, by, vibrato, elasticity);

    public Tween Shakes(Node target, Vector3 strength, int vibrato, float randomness)
    {
        seed = target.Game.Dice.Int(0, int.MaxValue);
        return Swings(Kind.Shake, target, strength, vibrato, randomness);
    }

    Tween Swings(Kind kind, Node target, Vector3 by, int vibrato, float looseness)
    {
        Animates(target, Props.LocalPosition, by.AsVector4(), relative: true);
        this.kind = kind;
        this.looseness = looseness;
        swings = Math.Max(2, (int)MathF.Round(vibrato * Seconds));
        Ease = Ease.Linear;
        return new(this);
    }

    double Whole => Delay + (double)Seconds * Math.Max(1, Rounds);

    /// <summary>False as soon as an object that it moves or belongs to was destroyed. A sequence outlives some of its parts, not all.</summary>
    public bool HasLivingTarget
    {
        get
        {
            if (IsDead(target) || IsDead(Owner))
                return false;
            bool anyDead = false;
            for (int i = 0; i < partCount; i++)
            {
                RunningTween part = parts[i].Tween;
                if (!part.HasLivingTarget)
                    anyDead = true;
                else if (part.HasTarget)
                    return true;
            }
            return !anyDead;
        }
    }

    bool HasTarget
    {
        get
        {
            if (target != null || Owner != null)
                return true;
            for (int i = 0; i < partCount; i++)
            {
                if (parts[i].Tween.HasTarget)
                    return true;
            }
            return false;
        }
    }

    /// <summary>Whether it moves or belongs to the object; a sequence, when all its moving parts do.</summary>
    public bool IsOf(object wanted)
    {
        if (target == wanted || Owner == wanted)
            return true;
        bool any = false;
        for (int i = 0; i < partCount; i++)
        {
            if (parts[i].Tween.IsOf(wanted))
                any = true;
            else if (parts[i].Tween.HasTarget)
                return false;
        }
        return any;
    }

    public bool IsBelow(Node root)
    {
        if (IsBelow(target, root) || IsBelow(Owner, root))
            return true;
        for (int i = 0; i < partCount; i++)
        {
            if (parts[i].Tween.IsBelow(root))
                return true;
        }
        return false;
    }

    static bool IsDead(object? thing) => thing switch
    {
        Node node => !node.IsAlive,
        Component component => !component.IsAlive,
        _ => false,
    };

    static bool IsBelow(object? thing, Node root)
    {
        for (Node? node = thing as Node ?? (thing as Component)?.Node; node != null; node = node.Parent)
        {
            if (node == root)
                return true;
        }
        return false;
    }

    /// <summary>One phase: the first one begins it, with no time gone.</summary>
    public void Advance(double seconds)
    {
        if (!HasLivingTarget)
        {
            End();
            return;
        }
        if (hasStarted)
            time += seconds;
        hasStarted = true;
        MoveTo(time);
    }

    /// <summary>Shows the moment to come. Nobody is called, and the next step goes on from the last one.</summary>
    public void ShowAhead(double seconds)
    {
        if (HasBegun && Rounds == 1 && Seconds > 0 && kind is (Kind.Property or Kind.Punch) && HasLivingTarget)
            Apply(Ease.At(Math.Clamp((time + seconds - Delay) / Seconds, 0, 1)), 0);
    }

    public void Finish()
    {
        if (isFinishing || IsPart)
            return;
        if (!HasLivingTarget)
        {
            End();
            return;
        }
        isFinishing = true;
        if (Rounds < 0)
            Rounds = RoundAt(time - Delay) + 1;
        MoveTo(Whole);
    }

    public void End()
    {
        IsAlive = false;
        Generation++;
        tweens.NeedSweep();
    }

    /// <summary>Forgets what it held, and gives back the parts of a sequence.</summary>
    public void Clear()
    {
        for (int i = 0; i < partCount; i++)
        {
            if (parts[i].Tween.IsAlive)
                parts[i].Tween.End();
            tweens.GiveBack(parts[i].Tween);
        }
        Array.Clear(parts, 0, partCount);
        partCount = 0;
        target = Owner = null;
        prop = null;
        steps = null;
        Begun = Stepped = Done = null;
    }

    /// <summary>Applies the moment, counted from the start of the delay.</summary>
    void MoveTo(double moment)
    {
        int run = Generation;
        double local = moment - Delay;
        if (!HasBegun)
        {
            if (local < -Tolerance)
                return;
            HasBegun = true;
            Call(Begun);
            if (Generation != run)
                return;
            from = prop?.Read(target!) ?? default;
        }
        bool isOver = Rounds > 0 && local >= (double)Seconds * Rounds - Tolerance;
        int round = isOver ? Rounds - 1 : RoundAt(local);
        double share = isOver || Seconds <= 0 ? 1 : Math.Clamp((local - (double)round * Seconds) / Seconds, 0, 1);
        if (LoopKind == LoopKind.BackAndForth && round % 2 == 1)
            share = 1 - share;
        Apply(Ease.At(share), round);
        if (Generation != run)
            return;
        Call(Stepped);
        if (Generation != run || !isOver)
            return;
        // What is done is over before its callback runs, which may start the next tween with this very part.
        Action? done = Done;
        if (!IsPart)
            End();
        Call(done);
    }

    int RoundAt(double local) => Seconds <= 0 ? 0 : Math.Max(0, (int)((local + Tolerance) / Seconds));

    void Apply(double share, int round)
    {
        try
        {
            Write(share, round);
        }
        catch (Exception e)
        {
            Log(e);
        }
    }

    void Write(double share, int round)
    {
        double summed = LoopKind == LoopKind.AddUp ? share + round : share;
        switch (kind)
        {
            case Kind.Property:
                Vector4 change = isRelative ? to : to - from;
                // Without the detour over the difference, so that the goal is met to the last digit.
                prop!.Write(target!, summed == 1 && !isRelative ? to : from + change * (float)summed);
                break;
            case Kind.Steps:
                steps!(summed);
                break;
            case Kind.Punch:
                prop!.Write(target!, from + Shapes.Punch(share, to.AsVector3(), swings, looseness).AsVector4());
                break;
            case Kind.Shake:
                prop!.Write(target!, from + Shapes.Shake(share, to.AsVector3(), swings, looseness, seed).AsVector4());
                break;
            case Kind.Sequence:
                PlayTo(Math.Clamp(share, 0, 1) * Seconds, round);
                break;
        }
    }

    void Call(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        catch (Exception e)
        {
            Log(e);
        }
    }

    void Log(Exception e)
    {
        object? place = target ?? Owner;
        tweens.Game.Log.Exception(e, place as Node ?? (place as Component)?.Node);
    }
}
