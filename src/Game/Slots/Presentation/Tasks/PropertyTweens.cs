using System.Numerics;

namespace Beaconry.Slots;

/// <summary>
/// Brings one value of a scene object to another, at once or over some time. A run that is cut short still reaches
/// its end, unless the task is executed again meanwhile.
/// </summary>
public abstract class PropertyTween : GraphAction
{
    public float duration;

    /// <summary>Otherwise the graph goes on at once.</summary>
    public bool waitForComplete;

    Tween tween;

    protected sealed override void OnExecute()
    {
        tween.Kill();
        if (duration == 0)
        {
            SetEnd();
            EndAction();
            return;
        }
        tween = Start();
        if (waitForComplete)
            tween.OnDone(() => EndAction());
        else
            EndAction();
    }

    protected abstract void SetEnd();
    protected abstract Tween Start();
}

public sealed class SetCanvasGroupAlpha : PropertyTween
{
    [Needed] public Fader target = null!;
    public float from, to;
    public Ease ease;

    protected override void SetEnd() => target.Alpha = to;

    protected override Tween Start()
    {
        target.Alpha = from;
        return Tween.To(target, Props.Fade, to, duration).Ease(ease);
    }
}

/// <summary>Tints a graphic.</summary>
public abstract class ColorTween<T> : PropertyTween where T : Graphic
{
    [Needed] public T target = null!;
    public Color color = Color.White;

    protected override void SetEnd() => target.Color = color;
    protected override Tween Start() => Tween.To(target, Props.Color, color, duration);
}

public sealed class SetImageColor : ColorTween<Picture>;

public sealed class SetTextColor : ColorTween<Label>;

public sealed class SetSkeletonGraphicColor : ColorTween<SkeletonView>;

/// <summary>Moves or sizes an object, once or back and forth.</summary>
public abstract class TransformTween(Prop<Node, Vector3> prop) : PropertyTween
{
    [Needed] public Node target = null!;
    public Vector3 value;
    public Ease ease;
    public int loopTime = 1;
    public LoopKind loopType;

    protected override void SetEnd() => prop.Set(target, value);
    protected override Tween Start() => Tween.To(target, prop, value, duration).Ease(ease).Loop(loopTime, loopType);
}

public sealed class SetLocalMove() : TransformTween(Props.LocalPosition);

public sealed class SetLocalScale() : TransformTween(Props.Scale);
