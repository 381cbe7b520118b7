using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Tells which way the player swiped over it.</summary>
public sealed class SliceArea : Component
{
    /// <summary>The cosine of the angle up to which a swipe counts as straight.</summary>
    const float Straight = 0.9f;

    /// <summary>How far the last movement must have gone: a swipe that ends slowly is none.</summary>
    public float speedNeed = 10;

    PointerTrigger trigger = null!;
    Vector2 lastDelta;

    /// <summary>1 is right and up, -1 left and down, 0 neither.</summary>
    public Action<Vector2>? callback { get; set; }

    protected override void OnCreated()
    {
        trigger = Node.Get<PointerTrigger>() ?? Node.Add<PointerTrigger>();
        trigger.On(PointerKind.Down, _ => lastDelta = Vector2.Zero);
        trigger.On(PointerKind.Drag, data => lastDelta = data!.Delta);
        trigger.On(PointerKind.Up, _ => Tell());
    }

    protected override void OnDestroyed() => trigger.Entries.Clear();

    void Tell()
    {
        if (lastDelta.Length() <= speedNeed)
            return;
        Vector2 way = Vector2.Normalize(lastDelta);
        callback?.Invoke(new(Sign(way.X), Sign(way.Y)));
    }

    static float Sign(float cosine) => MathF.Abs(cosine) > Straight ? MathF.Sign(cosine) : 0;
}
