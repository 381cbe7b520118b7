using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A curved way between places of the scene, for things that fly. The stored places serve where a node is missing.</summary>
public sealed class BezierCurvePath : Component
{
    public Node? origin, control1, control2, target;
    public Vector3 originPos, controlPos1, controlPos2, targetPos;

    public Vector3 GetPoint(float rate)
    {
        Follow(origin, ref originPos);
        Follow(control1, ref controlPos1);
        Follow(control2, ref controlPos2);
        Follow(target, ref targetPos);
        return Bezier.GetPoint(originPos, controlPos1, controlPos2, targetPos, rate);
    }

    static void Follow(Node? node, ref Vector3 place)
    {
        if (node.IfAlive() is { } living)
            place = living.WorldPosition;
    }
}
