namespace Beaconry.Core;

/// <summary>The root of a window's template. The window manager opens, closes and destroys it.</summary>
public class UIWindow : Meditor
{
    public UILayer uiLayer = UILayer.Window1;

    /// <summary>The mask beneath the window darkens what lies below.</summary>
    public bool fadeIn;

    /// <summary>The mask clears slowly when the window closes; loading windows fade away themselves too.</summary>
    public bool fadeOut;

    /// <summary>Once closed the window stays, hidden.</summary>
    public bool dontDestroy;

    /// <summary>Seconds for which a closed window is kept; 0 destroys it at once, below 0 it stays.</summary>
    public float cacheTime;

    public List<UIPanel> children = [];

    readonly CloseWindow closeCmd = new();
    Dictionary<int, object?>? _valueInput;

    public object?[] args { get; internal set; } = [];
    public string _url { get; internal set; } = "";
    public bool isOpened { get; internal set; }
    internal float _cacheTimeCount;

    /// <summary>Callbacks and data that the window and its openers hand each other, by agreed numbers.</summary>
    public Dictionary<int, object?> ValueInput => _valueInput ??= [];

    public void WindowOpen()
    {
        OnWindowOpen();
        foreach (UIPanel child in children.ToArray())
            child.Open();
    }

    public void WindowClose()
    {
        RmvAllChildren();
        OnWindowClose();
    }

    /// <summary>Opens the panel, also when it is a child already.</summary>
    public void AddChild(UIPanel child)
    {
        if (!children.Contains(child))
            children.Add(child);
        child.Open();
    }

    public void RmvChild(UIPanel child)
    {
        child.Close();
        children.Remove(child);
    }

    /// <summary>Closes all panels. They stay children and open with the window's next opening.</summary>
    public void RmvAllChildren()
    {
        foreach (UIPanel child in children.ToArray())
            child.Close();
    }

    public void CloseWindow()
    {
        closeCmd.window = this;
        closeCmd.Execute();
    }

    /// <summary>Closes the window, after its exit if it has one, and then calls back.</summary>
    public virtual void Close(Action? complete = null)
    {
        CloseWindow();
        complete?.Invoke();
    }

    protected virtual void OnWindowOpen() { }

    /// <summary>May run for a window that is closed already.</summary>
    protected virtual void OnWindowClose() { }
}
