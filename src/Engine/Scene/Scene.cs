namespace Engine;

/// <summary>A component that moves in the animation phase of a frame.</summary>
internal interface IAnimated
{
    AnimationTurn Turn { get; }
    void Animate(float seconds);
}

/// <summary>Clips write first, then skeletons, then particles.</summary>
internal enum AnimationTurn { Clips, Skeletons, Particles }

/// <summary>The lists of components that a frame visits, in order of their activation.</summary>
internal sealed class Scene(Game game)
{
    readonly HookList frame = new(), late = new();
    readonly HookList[] animated = [new(), new(), new()];
    readonly Stack<List<Component>> spareLists = new();
    List<Component> starting = [], started = [];
    int lastId;

    /// <summary>Counts up with every change to the order of nodes and to what is active.</summary>
    public int OrderVersion;

    public int NextId() => ++lastId;

    public void Enlist(Component component)
    {
        OrderVersion++;
        if ((component.Hooks & HookKinds.Frame) != 0)
            frame.Add(component);
        if ((component.Hooks & HookKinds.LateFrame) != 0)
            late.Add(component);
        if (component is IAnimated moving)
            animated[(int)moving.Turn].Add(component);
        if ((component.Hooks & HookKinds.Started) == 0)
            component.IsStarted = true;
        else if (!component.IsStarted)
            starting.Add(component);
    }

    public void Dismiss(Component component)
    {
        OrderVersion++;
        if ((component.Hooks & HookKinds.Frame) != 0)
            frame.Remove(component);
        if ((component.Hooks & HookKinds.LateFrame) != 0)
            late.Remove(component);
        if (component is IAnimated moving)
            animated[(int)moving.Turn].Remove(component);
    }

    /// <summary>Runs the start hooks of everything active that never started, also of what they bring in.</summary>
    public void RunStarts()
    {
        while (starting.Count > 0)
        {
            (starting, started) = (started, starting);
            foreach (Component component in started)
            {
                if (component.IsStarted || !component.IsSwitchedOn)
                    continue;
                component.IsStarted = true;
                component.Run(HookKinds.Started);
            }
            started.Clear();
        }
    }

    public void RunFrameHooks() => Run(frame, HookKinds.Frame);
    public void RunLateHooks() => Run(late, HookKinds.LateFrame);

    static void Run(HookList list, HookKinds hook)
    {
        // What becomes active meanwhile waits for the next frame.
        int count = list.Open();
        for (int i = 0; i < count; i++)
        {
            if (list[i] is { IsStarted: true } component)
                component.Run(hook);
        }
        list.Close();
    }

    public void RunAnimation(float seconds)
    {
        foreach (HookList list in animated)
        {
            int count = list.Open();
            for (int i = 0; i < count; i++)
            {
                if (list[i] is not { } component)
                    continue;
                try
                {
                    ((IAnimated)component).Animate(seconds);
                }
                catch (Exception e)
                {
                    game.Log.Exception(e, component.Node);
                }
            }
            list.Close();
        }
    }

    public List<Component> TakeList() => spareLists.TryPop(out List<Component>? list) ? list : [];

    public void GiveBack(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }

    /// <summary>A list that may change while it is walked: the removed leave a hole until the walk is over.</summary>
    sealed class HookList
    {
        readonly List<Component?> items = [];
        int walks, holes;

        public Component? this[int index] => items[index];

        public void Add(Component component) => items.Add(component);

        public void Remove(Component component)
        {
            int index = items.IndexOf(component);
            if (index < 0)
                return;
            items[index] = null;
            holes++;
            if (walks == 0 && holes > 32 && holes > items.Count / 4)
                Compact();
        }

        public int Open()
        {
            if (walks == 0 && holes > 0)
                Compact();
            walks++;
            return items.Count;
        }

        public void Close()
        {
            walks--;
            if (walks == 0 && holes > 0)
                Compact();
        }

        void Compact()
        {
            items.RemoveAll(item => item == null);
            holes = 0;
        }
    }
}
