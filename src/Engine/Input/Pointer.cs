/*
 * Turns the host's input into pointer events for the scene's nodes. Once a frame Read replays the
 * presses in order: MoveTo brings position, hover and drag up to date, then Press or Release opens
 * or closes the press; the wheel and typing come last. FindUsable picks who may start something
 * and heeds faders, while Find lets a node already picked hear the rest. The state of the one
 * press that is tracked lies in hit, dragged, mayClick and data, and Send delivers the events.
 */
using System.Numerics;

namespace Engine;

/// <summary>The primary pointer, and who gets its events.</summary>
public sealed class Pointer
{
    /// <summary>Canvas units after which a press is a drag.</summary>
    const float DragDistance = 10;

    readonly Game game;
    readonly InputState state = new();
    /// <summary>
    /// Lists that Send uses again instead of making one for each event.
    /// </summary>
    readonly Stack<List<Component>> spareLists = new();
    PointerData data = new();
    /// <summary>
    /// The node that last got Enter, the one the press hit, and the one being dragged. The last two
    /// are null between presses.
    /// </summary>
    Node? hovered, hit, dragged;
    Vector2 last, pressedAt;
    int knownOrder;
    /// <summary>
    /// Whether the press can still end in Up and Click; lost when a drag hands it to another node.
    /// </summary>
    bool mayClick;

    internal Pointer(Game game) => this.game = game;

    /// <summary>Went down in this frame, whoever took it.</summary>
    public bool WentDown { get; private set; }
    public bool IsDown { get; private set; }

    /// <summary>In pixels from the lower left corner.</summary>
    public Vector2 Position => state.Position;

    /// <summary>The text field that gets what is typed.</summary>
    internal TextField? Focused { get; set; }

    /// <summary>The input phase of a frame; also feeds <see cref="Keys"/> and the focused text field.</summary>
    internal void Read()
    {
        game.Painter.FitScreen();
        game.Host.Read(state);
        // The keys go by the focus from before this frame's presses, while typing below goes to
        // the field that has it after them.
        game.Keys.Read(state, isWriting: Focused.IfAlive() is { IsActive: true });
        WentDown = false;
        // A press and its release within one frame both count: WentDown then ends up true and
        // IsDown false.
        foreach (InputState.Press press in state.Presses)
        {
            MoveTo(press.At);
            if (press.Down)
                Press(press.At);
            else if (IsDown)
                Release();
        }
        // A resting pointer is looked at again when the scene's order changes, as another node may
        // now lie under it.
        if (state.Position != last || knownOrder != game.Scene.OrderVersion)
            MoveTo(state.Position);
        if (state.Scrolled != Vector2.Zero)
        {
            data.Delta = state.Scrolled;
            Send(FindUsable(game.Painter.Hit(state.Position)?.Node, PointerKind.Scroll), PointerKind.Scroll);
        }
        if (Focused.IfAlive() is { IsActive: true } field)
            Type(field);
    }

    void Type(TextField field) => game.Guard(() => field.Type(state), field.Node);

    void Press(Vector2 at)
    {
        if (IsDown)
            return;
        WentDown = IsDown = mayClick = true;
        pressedAt = at;
        hit = game.Painter.Hit(at)?.Node;
        dragged = null;
        Node? target = FindUsable(hit, PointerKind.Down);
        // A node that takes Click but not Down still counts as pressed; the focus test below and
        // BeginDrag rely on that.
        data = new() { Position = at, Over = hit, Pressed = target ?? FindUsable(hit, PointerKind.Click) };
        if (Focused.IfAlive() is { } field && field.Node != data.Pressed)
            game.Guard(field.Leave, field.Node);
        Send(target, PointerKind.Down);
    }

    void Release()
    {
        IsDown = false;
        data.Over = game.Painter.Hit(data.Position)?.Node;
        // The click's node is picked before Up is sent, as handlers of Up may change the scene. It
        // gets the click only if it still lives and is also the one found under the pointer.
        Node? pressed = PressedPart, clicked = mayClick ? Find(pressed, PointerKind.Click) : null;
        // Without mayClick, BeginDrag has sent Up already. Find ignores faders, so a button that
        // became unusable through one since the press still comes up.
        if (mayClick)
            Send(Find(pressed, PointerKind.Up), PointerKind.Up);
        if (clicked is { IsAlive: true } && clicked == FindUsable(data.Over.IfAlive(), PointerKind.Click))
            Send(clicked, PointerKind.Click);
        Send(Find(dragged, PointerKind.EndDrag), PointerKind.EndDrag);
        hit = dragged = null;
    }

    /// <summary>Whether a click on the node's middle would be the node's: it is on the screen, switched on, and nothing covers it.</summary>
    public bool Reaches(Node node)
    {
        if (!node.ActiveInTree)
            return false;
        Vector3 middle = node.ToWorld(new(node.Rect.Center, 0));
        Graphic? hit = game.Painter.Hit(game.WorldToScreen(new(middle.X, middle.Y)));
        // A child in the middle that takes clicks itself also counts as covering the node.
        return FindUsable(hit?.Node, PointerKind.Click) == node;
    }

    /// <summary>
    /// Goes up from what the press hit, so it is false once the pointer is released.
    /// </summary>
    internal bool IsPressedAtOrBelow(Node node)
    {
        for (Node? above = hit; above != null; above = above.Parent)
        {
            if (above == node)
                return true;
        }
        return false;
    }

    /// <summary>The picture that was hit may have been exchanged by the press.</summary>
    Node? PressedPart => hit.IfAlive() ?? data.Pressed.IfAlive();

    void MoveTo(Vector2 at)
    {
        knownOrder = game.Scene.OrderVersion;
        data.Delta = at - last;
        data.Position = last = at;
        data.Over = game.Painter.Hit(at)?.Node;
        Hover(FindUsable(data.Over, PointerKind.Enter) ?? FindUsable(data.Over, PointerKind.Exit));
        if (!IsDown)
            return;
        // Measures the distance from the press, not the length of the way: at 0.5 units per pixel
        // a drag begins 20 pixels off. If nothing there takes drags, each further move at that
        // distance asks again.
        if (dragged == null && (at - pressedAt).Length() * game.UnitsPerPixel >= DragDistance)
            BeginDrag();
        // The move that begins a drag also sends Drag, but Delta holds only that last move, not
        // the distance before it.
        if (dragged != null && data.Delta != Vector2.Zero)
            Send(Find(dragged, PointerKind.Drag), PointerKind.Drag);
    }

    void Hover(Node? node)
    {
        if (node == hovered)
            return;
        Node? left = hovered;
        hovered = node;
        Send(left, PointerKind.Exit);
        Send(node, PointerKind.Enter);
    }

    void BeginDrag()
    {
        // A slider takes both Down and Drag and so keeps its press. A button in a scroll view
        // loses it to the view: it gets Up here and no Click at the release.
        dragged = FindUsable(PressedPart, PointerKind.Drag);
        if (dragged == null)
            return;
        // A list that starts to move takes the press away from what lies on it.
        if (mayClick && dragged != data.Pressed)
        {
            mayClick = false;
            Send(Find(PressedPart, PointerKind.Up), PointerKind.Up);
        }
        Send(Find(dragged, PointerKind.BeginDrag), PointerKind.BeginDrag);
    }

    /// <summary>
    /// An unusable fader at or above the found node stops the event; it is not passed on to a taker
    /// further up. Faders below the found node do not count.
    /// </summary>
    Node? FindUsable(Node? from, PointerKind kind)
    {
        Node? found = Find(from, kind);
        for (Node? node = found; node != null; node = node.Parent)
        {
            if (node.Get<Fader>() is { Usable: false, IsActive: true })
                return null;
        }
        return found;
    }

    /// <summary>The nearest node at or above that takes this kind of event.</summary>
    static Node? Find(Node? from, PointerKind kind)
    {
        for (Node? node = from; node != null; node = node.Parent)
        {
            for (int i = 0; i < node.Components.Count; i++)
            {
                if (node.Components[i] is IPointerTarget target && node.Components[i].IsActive && target.Takes(kind))
                    return node;
            }
        }
        return null;
    }

    void Send(Node? to, PointerKind kind)
    {
        if (to is not { IsAlive: true })
            return;
        // Handlers may add and remove components.
        List<Component> targets = spareLists.TryPop(out List<Component>? list) ? list : [];
        foreach (Component component in to.Components)
        {
            if (component is IPointerTarget && component.IsActive)
                targets.Add(component);
        }
        foreach (Component component in targets)
        {
            var target = (IPointerTarget)component;
            try
            {
                // Asked again because an earlier handler may have destroyed this component or
                // changed what it takes. An exception is logged and the remaining components still
                // get the event.
                if (component.IsAlive && target.Takes(kind))
                    target.Take(kind, data);
            }
            catch (Exception e)
            {
                game.Log.Exception(e, to);
            }
        }
        targets.Clear();
        spareLists.Push(targets);
    }
}
