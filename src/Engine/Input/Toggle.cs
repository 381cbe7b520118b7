namespace Engine;

/// <summary>Is on or off.</summary>
public class Toggle : Component, IPointerTarget
{
    bool isOn;
    Graphic? mark;

    /// <summary>In a group, switching one on switches the others off first.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            if (mark != null)
                mark.Visible = value;
            if (value)
                SwitchOthersOff();
            if (Node is { IsDormant: false })
                Changed?.Invoke(value);
        }
    }

    /// <summary>Toggles of one group below the same parent: only one is on.</summary>
    public string Group { get; set; } = "";
    public bool Usable { get; set; } = true;

    /// <summary>Seen only while the toggle is on.</summary>
    public Graphic? Mark
    {
        get => mark;
        set
        {
            mark = value;
            mark?.Visible = isOn;
        }
    }

    /// <summary>Also when set by code, but not while a template loads.</summary>
    public Action<bool>? Changed { get; set; }

    public bool Takes(PointerKind kind) => kind == PointerKind.Click;

    public void Take(PointerKind kind, PointerData data)
    {
        // The one that is on in its group can only be switched off by another.
        if (Usable && !(isOn && Group != ""))
            IsOn = !isOn;
    }

    void SwitchOthersOff()
    {
        if (Group == "" || Node.Parent == null)
            return;
        for (int i = 0; i < Node.Parent.Children.Count; i++)
        {
            if (Node.Parent.Children[i].Get<Toggle>() is { } other && other != this && other.Group == Group)
                other.IsOn = false;
        }
    }
}
