using System.Numerics;

namespace Engine;

/// <summary>
/// One object of the scene: a rectangle with a place, components that give it behaviour, and children drawn over it.
/// Nodes of a loaded template are dormant: their hooks never run, <see cref="Clone"/> makes live ones of them.
/// </summary>
[ReadBy(typeof(TemplateReader))]
public sealed partial class Node
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    bool active = true;

    /// <summary>Makes a live node below the parent, or below the scene's root.</summary>
    public Node(string name, Node? parent = null) : this(name, Game.Current, dormant: false) =>
        Attach(parent ?? Game.Root);

    internal Node(string name, Game game, bool dormant)
    {
        game.CheckThread();
        Name = name;
        Game = game;
        IsDormant = dormant;
        Id = game.Scene.NextId();
    }

    public Game Game { get; }
    public int Id { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public string Layer { get; set; } = "";

    /// <summary>Part of a loaded template, in no scene.</summary>
    public bool IsDormant { get; }

    public bool IsAlive { get; private set; } = true;
    public Node? Parent { get; private set; }

    /// <summary>In drawing order: later children lie in front.</summary>
    public IReadOnlyList<Node> Children => children;
    public IReadOnlyList<Component> Components => components;

    /// <summary>The node's own switch; see <see cref="ActiveInTree"/> for whether it really is active.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            Parent?.Placer?.ChildChanged(this);
            if (IsAlive)
                Life.Refresh(this);
        }
    }

    /// <summary>Whether this node and all above it are active, up to the scene's root.</summary>
    public bool ActiveInTree { get; internal set; }

    /// <summary>The names from the scene's root down, for messages.</summary>
    public string Path => Parent == null || Parent == Game.Root ? Name : $"{Parent.Path}/{Name}";

    /// <summary>Place among the siblings; a number beyond the end means the last place.</summary>
    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.Placer?.ChildChanged(this);
            Game.Scene.OrderVersion++;
        }
    }

    public void ToFront() => Index = int.MaxValue;
    public void ToBack() => Index = 0;

    /// <summary>
    /// Moves the node below another one, or below the scene's root. Between two active parents no hook runs.
    /// </summary>
    /// <param name="keepPlace">Keeps the place on the screen; otherwise the local placement.</param>
    public void SetParent(Node? parent, bool keepPlace = false)
    {
        parent ??= IsDormant ? null : Game.Root;
        if (!IsAlive || parent == Parent)
            return;
        for (Node? above = parent; above != null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"{Path} can't move below itself");
        }
        Matrix3x2 place = World;
        Detach();
        if (parent != null)
            Attach(parent, keepPlace ? place : null);
        else
            Life.Refresh(this);
    }

    internal void Attach(Node parent, Matrix3x2? place = null)
    {
        Game.CheckThread();
        if (!parent.IsAlive)
            throw new InvalidOperationException($"{Name} can't move below {parent.Name}, which was destroyed");
        Parent = parent;
        parent.children.Add(this);
        MarkMoved();
        if (place is { } world)
            SetWorld(world);
        parent.Placer?.ChildChanged(this);
        Game.Scene.OrderVersion++;
        Life.Refresh(this);
    }

    void Detach()
    {
        Node? parent = Parent;
        Parent = null;
        parent?.children.Remove(this);
        parent?.Placer?.ChildChanged(this);
        Game.Scene.OrderVersion++;
    }

    /// <summary>
    /// Ends the node and all below it inside the call: disabled and destroyed hooks run, routines end,
    /// tweens are dropped without their done callbacks.
    /// </summary>
    public void Destroy()
    {
        if (!IsAlive || this == Game.Root)
            return;
        Game.CheckThread();
        Parent?.children.Remove(this);
        Parent?.Placer?.ChildChanged(this);
        Game.Scene.OrderVersion++;
        Life.End(this);
        Parent = null;
    }

    internal void MarkDead() => IsAlive = false;

    /// <summary>Destroys the children, last first.</summary>
    public void DestroyChildren()
    {
        for (int i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1)
            children[i].Destroy();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    Component Add(Component component)
    {
        Game.CheckThread();
        component.AttachTo(this);
        components.Add(component);
        Life.Refresh(this, component);
        return component;
    }

    /// <summary>The first component of a class or interface on this node.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    /// <summary>On this node or the nearest above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (Node? node = this; node != null; node = node.Parent)
        {
            if (node.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>On this node or below it, depth first. Inactive nodes count only on demand.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (Node child in children)
        {
            if (child.GetBelow<T>(inactiveToo) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Adds all of a class or interface on this node and below it, depth first.</summary>
    public void GetAllBelow<T>(List<T> into, bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !ActiveInTree)
            return;
        foreach (Component component in components)
        {
            if (component is T found)
                into.Add(found);
        }
        foreach (Node child in children)
            child.GetAllBelow(into, inactiveToo);
    }

    public List<T> GetAllBelow<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, inactiveToo);
        return found;
    }

    /// <summary>A node below this one by the names that lead to it, "A/B"; inactive ones too.</summary>
    public Node? Find(string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (Node child in children)
        {
            if (child.Name == first && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        }
        return null;
    }

    public override string ToString() => Path;
}
