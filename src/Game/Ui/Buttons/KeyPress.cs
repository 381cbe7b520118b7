namespace Beaconry.Ui;

/// <summary>A key presses the button of this node, as a finger on it would: not when something lies over it.</summary>
public sealed class KeyPress : Component
{
    public Key key;

    bool isPressed;

    protected override void OnFrame()
    {
        if (!isPressed && Game.Keys.WentDown(key) && Game.Pointer.Reaches(Node))
        {
            isPressed = true;
            Send(PointerKind.Down);
        }
        if (!isPressed || Game.Keys.IsDown(key))
            return;
        isPressed = false;
        Send(PointerKind.Up);
        if (Node.IsAlive && Game.Pointer.Reaches(Node))
            Send(PointerKind.Click);
    }

    protected override void OnDisabled() => isPressed = false;

    void Send(PointerKind kind)
    {
        foreach (Component component in Node.Components.ToArray())
            if (component is IPointerTarget target && component.IsActive && target.Takes(kind))
                target.Take(kind, new() { Pressed = Node, Over = Node });
    }
}
