using System.Numerics;

namespace Engine;

/// <summary>Shows one of several texts; a click opens the list to choose another.</summary>
public class DropDown : Component, IPointerTarget
{
    int index;
    Node? list;

    public List<string> Options { get; set; } = [];

    public int Index
    {
        get => index;
        set
        {
            int allowed = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
            bool isNew = allowed != index;
            index = allowed;
            Show();
            if (isNew && Node is { IsDormant: false })
                Changed?.Invoke(index);
        }
    }

    public string Text => index < Options.Count ? Options[index] : "";

    /// <summary>Shows the chosen text.</summary>
    public Label? Label { get; set; }

    /// <summary>One line of the list, with a label and something to hit; switched off where it is authored.</summary>
    [Needed]
    public Node? Line { get; set; }

    /// <summary>Also when set by code, but not while a template loads.</summary>
    public Action<int>? Changed { get; set; }

    public bool IsOpen => list.IfAlive() != null;

    protected override void OnCreated() => Show();

    void Show() => Label?.Text = Text;

    public bool Takes(PointerKind kind) => kind == PointerKind.Click;

    public void Take(PointerKind kind, PointerData data)
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    void Open()
    {
        if (Line == null || Game.Painter.Canvas is not { } canvas)
            return;
        // The list lies over everything; a click beside it closes it.
        list = new Node("List", canvas.Node) { Size = canvas.Node.Size };
        list.Add<Graphic>();
        list.Add<PointerTrigger>().On(PointerKind.Down, _ => Close());
        Vector2 size = Line.Size;
        Vector3 below = Node.ToWorld(new(Node.Rect.Center.X, Node.Rect.Y - size.Y / 2, 0));
        float room = list.ToLocal(below).Y - list.Rect.Y, up = Math.Max(0, (Options.Count - 0.5f) * size.Y - room);
        for (int i = 0; i < Options.Count; i++)
        {
            int option = i;
            Node line = Line.Clone(list);
            line.GetBelow<Label>(inactiveToo: true)?.Text = Options[i];
            line.WorldPosition = below;
            line.LocalPosition += new Vector3(0, up - i * size.Y, 0);
            PointerTrigger trigger = line.Add<PointerTrigger>();
            trigger.On(PointerKind.Down, _ => { });     // the list's own would close it
            trigger.On(PointerKind.Click, _ => Choose(option));
            line.Active = true;
        }
    }

    void Choose(int option)
    {
        Close();
        Index = option;
    }

    void Close()
    {
        list?.Destroy();
        list = null;
    }

    protected override void OnDisabled() => Close();
}
