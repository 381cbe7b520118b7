namespace Beaconry.Core;

/// <summary>
/// Keeps instances of templates for reuse. The templates of one pool have different names, and an instance
/// bears its template's.
/// </summary>
public sealed class GameObjectPool : Component
{
    public List<Warm>? warmList;
    public bool WarmOnAwake;

    readonly Dictionary<Node, Stack<Node>> pool = [];

    protected override void OnCreated()
    {
        if (WarmOnAwake)
            WarmAll();
    }

    public void WarmAll()
    {
        foreach (Warm warm in warmList ?? [])
            Warm(warm.obj, warm.num);
    }

    /// <summary>Makes instances in advance; from then on the pool knows the template.</summary>
    public void Warm(Node template, int num)
    {
        Stack<Node> stack = StackOf(template);
        for (int i = 0; i < num; i++)
        {
            Node made = Make(template, Node);
            made.Active = false;
            made.LocalPosition = default;
            stack.Push(made);
        }
    }

    /// <summary>An active instance, or null for a template that the pool has never seen. It stays where it last was.</summary>
    public Node? Spawn(Node template)
    {
        if (!pool.TryGetValue(template, out Stack<Node>? stack))
            return null;
        while (stack.TryPop(out Node? kept))
        {
            // Instances end with the object below which they were left.
            if (!kept.IsAlive)
                continue;
            kept.Active = true;
            return kept;
        }
        return Make(template, null);
    }

    public void Despawn(Node template, Node obj) => Return(StackOf(template), obj);

    public void Despawn(Node obj)
    {
        foreach ((Node template, Stack<Node> stack) in pool)
        {
            if (template.Name == obj.Name)
            {
                Return(stack, obj);
                return;
            }
        }
    }

    /// <summary>How many instances lie ready.</summary>
    public int GetCount(Node template) =>
        pool.TryGetValue(template, out Stack<Node>? stack) ? stack.Count(node => node.IsAlive) : 0;

    void Return(Stack<Node> stack, Node obj)
    {
        if (stack.Contains(obj))
        {
            Game.Log.Warning($"重复回收物体 ： {obj.Name}");
            return;
        }
        obj.Active = false;
        stack.Push(obj);
    }

    Stack<Node> StackOf(Node template)
    {
        if (!pool.TryGetValue(template, out Stack<Node>? stack))
            pool[template] = stack = [];
        return stack;
    }

    static Node Make(Node template, Node? parent)
    {
        Node made = template.Clone(parent);
        made.Name = template.Name;
        return made;
    }

    protected override void OnDestroyed()
    {
        foreach (Stack<Node> stack in pool.Values)
            foreach (Node node in stack)
                node.Destroy();
    }
}

/// <summary>A template and how many instances of it to make in advance.</summary>
public sealed class Warm
{
    public Node obj = null!;
    public int num;
}
