using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Turns its object for ever.</summary>
public sealed class AutoRotate : Component
{
    /// <summary>Degrees a second about each axis. Only the last one is a turn on the screen; the second is a squeeze.</summary>
    public Vector3 rote;
    public float speed = 1;

    protected override void OnFrame()
    {
        Node.Turn += rote.Z * speed * Game.Clock.Delta;
        Node.Tilt += rote.Y * speed * Game.Clock.Delta;
    }
}

/// <summary>Stands between two objects.</summary>
public sealed class BetweenAnchor : Component
{
    [Needed] public Node targetA = null!, targetB = null!;
    public float rate;

    protected override void OnStarted() => RefreshPosition();

    public void RefreshPosition() => Node.WorldPosition = Vector3.Lerp(targetA.WorldPosition, targetB.WorldPosition, rate);
}
