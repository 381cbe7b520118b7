namespace Engine;

/// <summary>Can be clicked. Its look is the game's affair; by itself it only tints its target.</summary>
public class Button : Component, IPointerTarget
{
    static readonly Color pressedTint = new(0.82f, 0.78f, 0.86f), unusableTint = new(0.5f, 0.47f, 0.6f);

    bool usable = true, isPressed;
    Graphic? target;

    /// <summary>An unusable button takes its clicks and does nothing with them.</summary>
    public bool Usable
    {
        get => usable;
        set
        {
            usable = value;
            Show(false);
        }
    }

    /// <summary>Darkened while the button is pressed or unusable; null for a button whose look the game changes itself.</summary>
    public Graphic? Target
    {
        get => target;
        set
        {
            if (target != null)
                target.WidgetTint = Color.White;
            target = value;
            Show(isPressed);
        }
    }

    public Action? Clicked { get; set; }

    /// <summary>Called with true when it goes down and with false when it comes up again, wherever that happens.</summary>
    public Action<bool>? PressChanged { get; set; }

    public bool IsPressed => isPressed;

    public virtual bool Takes(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up or PointerKind.Click;

    public virtual void Take(PointerKind kind, PointerData data)
    {
        if (kind != PointerKind.Click)
            Show(kind == PointerKind.Down && usable);
        else if (usable)
            Clicked?.Invoke();
    }

    protected override void OnDisabled() => Show(false);

    void Show(bool pressed)
    {
        if (target != null)
            target.WidgetTint = !usable ? unusableTint : pressed ? pressedTint : Color.White;
        if (isPressed == pressed)
            return;
        isPressed = pressed;
        PressChanged?.Invoke(pressed);
    }
}
