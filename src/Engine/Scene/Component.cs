using System.Collections;

namespace Engine;

/// <summary>
/// Behaviour of a node. All public members that can be set may be authored in content files.
/// Hooks run on the game's thread; one that throws is logged and stops only itself.
/// </summary>
public abstract class Component
{
    bool enabled = true;

    public Node Node { get; private set; } = null!;
    public Game Game => Node.Game;

    /// <summary>The component's own switch.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (Node is { IsAlive: true })
                Life.Refresh(Node, this);
        }
    }

    /// <summary>Enabled, on a node that is active up to the root.</summary>
    public bool IsActive => enabled && Node is { ActiveInTree: true, IsAlive: true } && !IsGone;
    public bool IsAlive => !IsGone && Node.IsAlive;

    internal bool IsCreated, IsSwitchedOn, IsStarted, IsGone, HasRoutines;
    internal HookKinds Hooks;

    internal void AttachTo(Node node)
    {
        Node = node;
        Hooks = HookTable.Of(GetType());
        if (this is IPlacer placer)
            node.Placer = placer;
    }

    /// <summary>Once, inside the call that puts the object into the active scene, before any <see cref="OnEnabled"/> of the same tree.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Each time the component becomes active.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first frame hook and before the object is ever drawn.</summary>
    protected virtual void OnStarted() { }

    protected virtual void OnFrame() { }

    /// <summary>After routines, tweens and animation of the frame.</summary>
    protected virtual void OnLateFrame() { }

    /// <summary>Each time the component stops being active, also before it is destroyed.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Once, if <see cref="OnCreated"/> ran.</summary>
    protected virtual void OnDestroyed() { }

    internal void Run(HookKinds hook)
    {
        if ((Hooks & hook) == 0)
            return;
        try
        {
            switch (hook)
            {
                case HookKinds.Created: OnCreated(); break;
                case HookKinds.Enabled: OnEnabled(); break;
                case HookKinds.Started: OnStarted(); break;
                case HookKinds.Frame: OnFrame(); break;
                case HookKinds.LateFrame: OnLateFrame(); break;
                case HookKinds.Disabled: OnDisabled(); break;
                case HookKinds.Destroyed: OnDestroyed(); break;
            }
        }
        catch (Exception e)
        {
            Game.Log.Exception(e, Node);
        }
    }

    /// <summary>Runs the steps once a frame; the first one inside this call.</summary>
    public Routine StartRoutine(IEnumerator steps) => Game.Routines.Start(this, steps);
    public void StopRoutine(IEnumerator steps) => Game.Routines.Stop(this, steps);
}

public static class Living
{
    /// <summary>The node, or null when it was destroyed.</summary>
    public static Node? IfAlive(this Node? node) => node is { IsAlive: true } ? node : null;

    /// <summary>The component, or null when it was destroyed.</summary>
    public static T? IfAlive<T>(this T? component) where T : Component => component is { IsAlive: true } ? component : null;
}
