using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Moves and scales its node to a target, each axis along a curve of its own; an axis without one stays.</summary>
public sealed class CoinFly : Component
{
    public Node? target;

    /// <summary>Where to when there is no target.</summary>
    public Vector2 pos;
    public float duration = 1;
    public Curve? curveMoveX, curveMoveY;
    public Vector2 scale = Vector2.One;
    public Curve? curveScaleX, curveScaleY;

    public void DoIt() => StartFly();

    void StartFly()
    {
        if (target != null)
            pos = target.AnchoredPosition;
        if (curveMoveX != null)
            Tween.To(Node, Props.AnchoredX, pos.X, duration).Ease(curveMoveX);
        if (curveMoveY != null)
            Tween.To(Node, Props.AnchoredY, pos.Y, duration).Ease(curveMoveY);
        Vector3 start = Node.Scale;
        if (curveScaleX != null)
            Tween.Run(duration, share => Node.Scale = Node.Scale with { X = start.X + (scale.X - start.X) * (float)share }).Ease(curveScaleX).For(this);
        if (curveScaleY != null)
            Tween.Run(duration, share => Node.Scale = Node.Scale with { Y = start.Y + (scale.Y - start.Y) * (float)share }).Ease(curveScaleY).For(this);
    }
}
