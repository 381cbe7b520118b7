using System.Numerics;

namespace Engine;

/// <summary>
/// Moves its content behind a viewport: by dragging, by the wheel, or by code. The content coasts after a drag and
/// springs back from beyond its ends.
/// </summary>
public class ScrollView : Component, IPointerTarget
{
    const float SpringSeconds = 0.1f, CoastingKeptPerSecond = 0.135f, UnitsPerNotch = 160;

    Node? viewport;
    Vector2 velocity, grip, gripContent, lastContent, lastShare = new(float.NaN);
    long setInFrame = -1;
    bool isDragging;

    /// <summary>A child of the viewport.</summary>
    [Needed]
    public Node? Content { get; set; }

    /// <summary>The node itself by default.</summary>
    public Node Viewport { get => viewport ?? Node; set => viewport = value; }

    /// <summary>Place of the content from 0 to 1; vertically 1 is the top. Overshoot leaves that range.</summary>
    public Vector2 Share
    {
        get
        {
            if (Content.IfAlive() == null)
                return new(0, 1);
            (Vector2 hidden, Vector2 before) = Measure();
            return new(hidden.X > 0.01f ? before.X / hidden.X : 0, hidden.Y > 0.01f ? before.Y / hidden.Y : 1);
        }
        set
        {
            if (Content.IfAlive() == null)
                return;
            (Vector2 hidden, Vector2 before) = Measure();
            Move(before - value * hidden, hidden);
            velocity = default;
            setInFrame = Game.Clock.Frame;
        }
    }

    /// <summary>Which ways the player can move it.</summary>
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; }

    /// <summary>Whether it can be pulled beyond its ends.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>The scroll bar's handle, if there is one: it is stretched within its parent to the part that is seen.</summary>
    public Node? VerticalHandle { get; set; }

    /// <summary>The new share, once a frame while it changes, whatever moved it.</summary>
    public Action<Vector2>? Changed { get; set; }
    public Action<PointerData>? DragBegun { get; set; }
    public Action<PointerData>? Dragged { get; set; }
    public Action<PointerData>? DragEnded { get; set; }

    /// <summary>How much of the content does not fit, and how much of that lies before the viewport's lower left corner.</summary>
    (Vector2 Hidden, Vector2 Before) Measure()
    {
        Rect content = Content!.Rect, view = Viewport.Rect;
        Vector3 low = Viewport.ToLocal(Content.ToWorld(new(content.Min, 0))), high = Viewport.ToLocal(Content.ToWorld(new(content.Max, 0)));
        return (new Vector2(high.X - low.X, high.Y - low.Y) - view.Size, view.Min - new Vector2(low.X, low.Y));
    }

    /// <summary>Moves the content along the ways in which it does not fit.</summary>
    void Move(Vector2 by, Vector2 hidden)
    {
        if (by == Vector2.Zero)
            return;
        Vector3 at = Content!.LocalPosition;
        Content.LocalPosition = at + new Vector3(hidden.X > 0.01f ? by.X : 0, hidden.Y > 0.01f ? by.Y : 0, 0);
    }

    public bool Takes(PointerKind kind) => kind is PointerKind.BeginDrag or PointerKind.Drag or PointerKind.EndDrag or PointerKind.Scroll;

    public void Take(PointerKind kind, PointerData data)
    {
        if (Content.IfAlive() == null)
            return;
        switch (kind)
        {
            case PointerKind.BeginDrag:
                isDragging = true;
                velocity = default;
                grip = Viewport.ScreenToLocal(data.Position);
                gripContent = lastContent = ContentPlace;
                DragBegun?.Invoke(data);
                break;
            case PointerKind.Drag when isDragging:
                Follow(Viewport.ScreenToLocal(data.Position) - grip);
                Dragged?.Invoke(data);
                break;
            case PointerKind.EndDrag when isDragging:
                isDragging = false;
                DragEnded?.Invoke(data);
                break;
            case PointerKind.Scroll:
                Vector2 by = data.Delta * UnitsPerNotch;
                velocity = Allowed(Vertical ? new(by.X, -by.Y) : new(by.X - by.Y, 0)) * -MathF.Log(CoastingKeptPerSecond);
                break;
        }
    }

    Vector2 ContentPlace => new(Content!.LocalPosition.X, Content.LocalPosition.Y);

    Vector2 Allowed(Vector2 by) => new(Horizontal ? by.X : 0, Vertical ? by.Y : 0);

    void Follow(Vector2 pulled)
    {
        (Vector2 hidden, Vector2 before) = Measure();
        Vector2 wanted = gripContent + Allowed(pulled) - ContentPlace, over = Beyond(hidden, before - wanted), view = Viewport.Rect.Size;
        // Beyond the ends the content follows less and less.
        wanted -= over - (Elastic ? new Vector2(Resist(over.X, view.X), Resist(over.Y, view.Y)) : Vector2.Zero);
        Move(wanted, hidden);
    }

    static float Resist(float over, float view) => (1 - 1 / (MathF.Abs(over) * 0.55f / Math.Max(1, view) + 1)) * view * MathF.Sign(over);

    /// <summary>How far the content is moved away from where it must end.</summary>
    static Vector2 Beyond(Vector2 hidden, Vector2 before) => new(Beyond(hidden.X, before.X), Beyond(hidden.Y, before.Y));

    static float Beyond(float hidden, float before) => hidden <= 0.01f ? 0 : before < 0 ? -before : before > hidden ? hidden - before : 0;

    protected override void OnFrame()
    {
        // A touch holds the coasting content.
        if (Game.Pointer.WentDown && Game.Pointer.IsPressedAtOrBelow(Viewport))
            velocity = default;
    }

    protected override void OnLateFrame()
    {
        float seconds = Game.Clock.UnscaledDelta;
        if (Content.IfAlive() == null || seconds <= 0)
            return;
        if (isDragging)
            velocity = Vector2.Lerp(velocity, (ContentPlace - lastContent) / seconds, Math.Min(1, seconds * 10));
        else if (setInFrame < Game.Clock.Frame - 1)
            Coast(seconds);
        lastContent = ContentPlace;

        Vector2 share = Share;
        if (share == lastShare)
            return;
        lastShare = share;
        ShowHandle(share);
        Changed?.Invoke(share);
    }

    void Coast(float seconds)
    {
        (Vector2 hidden, Vector2 before) = Measure();
        Vector2 over = Beyond(hidden, before);
        if (velocity == Vector2.Zero && over == Vector2.Zero)
            return;
        Vector2 by = new(Coast(ref velocity.X, over.X, hidden.X, before.X, seconds), Coast(ref velocity.Y, over.Y, hidden.Y, before.Y, seconds));
        Move(by, hidden);
    }

    float Coast(ref float speed, float over, float hidden, float before, float seconds)
    {
        if (over != 0 && !Elastic)
        {
            speed = 0;
            return -over;
        }
        if (over != 0)
        {
            // A spring without swing: it takes up the speed and ends at the edge.
            float pull = 2 / SpringSeconds, x = pull * seconds, left = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
            float push = (speed + pull * over) * seconds, next = (over + push) * left;
            speed = (speed - pull * push) * left;
            if (MathF.Abs(next) > 0.1f || MathF.Abs(speed) > 20)
                return next - over;
            speed = 0;
            return -over;
        }
        speed *= MathF.Pow(CoastingKeptPerSecond, seconds);
        if (MathF.Abs(speed) < 1 || hidden <= 0.01f)
            speed = 0;
        float by = speed * seconds;
        return Elastic ? by : by + -Beyond(hidden, before - by);
    }

    void ShowHandle(Vector2 share)
    {
        if (VerticalHandle.IfAlive() is not { } handle)
            return;
        float whole = Content!.Rect.Height, seen = whole <= 0 ? 1 : Math.Clamp(Viewport.Rect.Height / whole, 0.05f, 1), low = Math.Clamp(share.Y, 0, 1) * (1 - seen);
        handle.AnchorMin = handle.AnchorMin with { Y = low };
        handle.AnchorMax = handle.AnchorMax with { Y = low + seen };
    }

    protected override void OnDisabled()
    {
        isDragging = false;
        velocity = default;
    }
}
