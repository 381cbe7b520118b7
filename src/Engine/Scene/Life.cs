namespace Engine;

/// <summary>Decides which life-cycle hooks run, and in which order, when activity or the tree changes.</summary>
internal static class Life
{
    /// <summary>Brings a node and all below it in line with the switches above them.</summary>
    public static void Refresh(Node node)
    {
        bool active = !node.IsDormant && node.Active && (node == node.Game.Root || node.Parent is { ActiveInTree: true });
        if (active == node.ActiveInTree)
            return;
        Mark(node, active);
        List<Component> changed = Collect(node);
        if (active)
            Begin(changed);
        else
            Stop(changed);
        Return(node.Game, changed);
    }

    /// <summary>The same for a single component that was added or switched.</summary>
    public static void Refresh(Node node, Component component)
    {
        if (node.IsDormant || component.IsGone)
            return;
        if (node.ActiveInTree && !component.IsCreated)
        {
            component.IsCreated = true;
            component.Run(HookKinds.Created);
        }
        if (component.IsActive)
            SwitchOn(component);
        else
            SwitchOff(component);
    }

    /// <summary>Ends a node that has just left its parent.</summary>
    public static void End(Node node)
    {
        List<Component> all = Collect(node, inactiveToo: true);
        MarkDead(node);
        foreach (Component component in all)
            SwitchOff(component);
        foreach (Component component in all)
            Bury(component);
        Return(node.Game, all);
    }

    static void Bury(Component component)
    {
        if (component.IsGone)
            return;
        component.IsGone = true;
        if (component.IsCreated)
            component.Run(HookKinds.Destroyed);
    }

    static void Begin(List<Component> components)
    {
        // All of a tree are created before the first is enabled: a parent may still switch off what lies below it.
        foreach (Component component in components)
        {
            if (component.IsCreated || component.IsGone || !component.Node.ActiveInTree)
                continue;
            component.IsCreated = true;
            component.Run(HookKinds.Created);
        }
        foreach (Component component in components)
        {
            if (component.IsActive && component.IsCreated)
                SwitchOn(component);
        }
    }

    static void Stop(List<Component> components)
    {
        foreach (Component component in components)
        {
            if (!component.IsActive)
                SwitchOff(component);
        }
    }

    static void SwitchOn(Component component)
    {
        if (component.IsSwitchedOn)
            return;
        component.IsSwitchedOn = true;
        component.Game.Scene.Enlist(component);
        component.Run(HookKinds.Enabled);
    }

    static void SwitchOff(Component component)
    {
        if (!component.IsSwitchedOn)
            return;
        component.IsSwitchedOn = false;
        component.Game.Scene.Dismiss(component);
        component.Run(HookKinds.Disabled);
        if (component.HasRoutines)
            component.Game.Routines.StopAll(component);
    }

    static void Mark(Node node, bool active)
    {
        node.ActiveInTree = active;
        // By number: pooled things come and go all the time, and walking the list by its interface leaves garbage.
        for (int i = 0; i < node.Children.Count; i++)
        {
            Node child = node.Children[i];
            bool wanted = active && child.Active;
            if (child.ActiveInTree != wanted)
                Mark(child, wanted);
        }
    }

    static void MarkDead(Node node)
    {
        node.MarkDead();
        node.ActiveInTree = false;
        foreach (Node child in node.Children)
            MarkDead(child);
    }

    static List<Component> Collect(Node node, bool inactiveToo = false)
    {
        List<Component> list = node.Game.Scene.TakeList();
        Add(node, list, inactiveToo || !node.ActiveInTree);
        return list;
    }

    static void Add(Node node, List<Component> into, bool inactiveToo)
    {
        if (!inactiveToo && !node.ActiveInTree)
            return;
        for (int i = 0; i < node.Components.Count; i++)
            into.Add(node.Components[i]);
        for (int i = 0; i < node.Children.Count; i++)
            Add(node.Children[i], into, inactiveToo);
    }

    static void Return(Game game, List<Component> list) => game.Scene.GiveBack(list);
}
