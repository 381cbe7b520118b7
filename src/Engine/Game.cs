using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>
/// Owns everything that lives: scene, clock, tweens, assets, sound, preferences. One thread works with a game;
/// several games may run side by side, each on its own thread.
/// </summary>
public sealed class Game : IDisposable
{
    /// <summary>World units of one canvas unit.</summary>
    internal const float UnitScale = 0.01f;

    const double FixedSeconds = 0.005;

    [ThreadStatic] static Game? current;

    readonly ConcurrentQueue<Action> arrivals = new();
    readonly Dictionary<Type, object> ones = [];
    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    readonly AutoResetEvent arrived = new(false);
    readonly int thread = Environment.CurrentManagedThreadId;
    double fixedRest;
    int busy;
    bool isDisposed;

    public Game(IHost host, string contentFolder, int seed = 0)
    {
        current = this;
        SynchronizationContext.SetSynchronizationContext(new ArrivalContext(this));
        Host = host;
        Log = new(this);
        Clock = new(() => host.UtcNow);
        Dice = new(seed);
        Scene = new(this);
        Root = new("Root", this, dormant: false) { Scale = new(UnitScale, UnitScale, 1) };
        Life.Refresh(Root);
        Prefs = new(this);
        Tweens = new(this);
        Routines = new(this);
        Pointer = new(this);
        Keys = new();
        Mixer = new();
        Painter = new(this);
        Assets = new(this, contentFolder);
    }

    /// <summary>The game of the running thread.</summary>
    public static Game Current => current ?? throw new InvalidOperationException("No game runs on this thread");

    public Node Root { get; }
    public Clock Clock { get; }
    public Assets Assets { get; }
    public Tweens Tweens { get; }
    public Pointer Pointer { get; }
    public Keys Keys { get; }
    public Mixer Mixer { get; }
    public Prefs Prefs { get; }
    public Dice Dice { get; }
    public Log Log { get; }
    public IHost Host { get; }

    /// <summary>The assemblies whose classes content files may name; the engine's own is always among them.</summary>
    public List<Assembly> Classes { get; } = [typeof(Game).Assembly];

    internal Scene Scene { get; }
    internal Routines Routines { get; }
    internal Painter Painter { get; }
    internal bool IsOwnThread => Environment.CurrentManagedThreadId == thread;

    /// <summary>The window got (true) or lost (false) the player's attention.</summary>
    public event Action<bool>? FocusChanged;
    public event Action? Quitting;

    /// <summary>200 times a second of game time, after the tweens of the same step.</summary>
    public event Action? FixedStep;

    /// <summary>
    /// One frame: clock, input, arrivals, fixed steps, starts, frame hooks, routines, tweens, animation,
    /// late hooks, layout and picture, sound.
    /// </summary>
    public void Step(float seconds)
    {
        CheckThread();
        current = this;
        Clock.Advance(seconds);
        Pointer.Read();
        RunArrivals();
        RunFixedSteps();
        Scene.RunStarts();
        Scene.RunFrameHooks();
        Routines.Step();
        Tweens.StepFrame();
        Scene.RunAnimation(Clock.Delta);
        Scene.RunStarts();
        Scene.RunLateHooks();
        Painter.Step();
        Mixer.Advance(seconds);
        Prefs.SaveIfDue();
    }

    void RunFixedSteps()
    {
        fixedRest += Clock.Delta;
        while (fixedRest > FixedSeconds - 1e-6)
        {
            fixedRest -= FixedSeconds;
            Tweens.StepFixed((float)FixedSeconds);
            Raise(FixedStep);
        }
        Tweens.ShowBetweenSteps(fixedRest);
    }

    /// <summary>From any thread: runs the action on the game's thread, in the arrivals phase of the next frame.</summary>
    public void Post(Action action)
    {
        arrivals.Enqueue(action);
        arrived.Set();
    }

    internal void RunArrivals()
    {
        // What is posted meanwhile waits for the next frame.
        for (int count = arrivals.Count; count > 0 && arrivals.TryDequeue(out Action? action); count--)
            Guard(action);
    }

    /// <summary>Calls an action; what it throws is logged and goes no further.</summary>
    internal void Guard(Action action, Node? where = null)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Exception(e, where);
        }
    }

    void Raise(Action? listeners)
    {
        if (listeners != null)
            Guard(listeners);
    }

    /// <summary>Until it is disposed (from any thread), headless time stands still: something outside the game is at work.</summary>
    public IDisposable Busy()
    {
        Interlocked.Increment(ref busy);
        return new BusyMark(this);
    }

    internal bool IsBusy => Volatile.Read(ref busy) > 0;

    /// <summary>Lets arrivals in, without moving time, until nothing outside is at work; false if that takes too long.</summary>
    internal bool WaitForWorld(TimeSpan limit)
    {
        long end = Environment.TickCount64 + (long)limit.TotalMilliseconds;
        while (IsBusy)
        {
            if (Environment.TickCount64 > end)
                return false;
            if (arrivals.IsEmpty)
                arrived.WaitOne(50);
            RunArrivals();
        }
        return true;
    }

    /// <summary>The one object of a class that this game has, made on first use.</summary>
    public T One<T>() where T : class, new()
    {
        if (ones.TryGetValue(typeof(T), out object? known))
            return (T)known;
        var made = new T();
        ones[typeof(T)] = made;
        return made;
    }

    public T? Find<T>(bool inactiveToo = false) where T : class => Root.GetBelow<T>(inactiveToo);

    /// <summary>The first active node with a tag.</summary>
    public Node? FindTagged(string tag) => FindBelow(Root, node => node.Tag == tag);

    /// <summary>The first active node with a name.</summary>
    public Node? FindNamed(string name) => FindBelow(Root, node => node.Name == name);

    static Node? FindBelow(Node node, Predicate<Node> fits)
    {
        if (!node.ActiveInTree)
            return null;
        if (fits(node))
            return node;
        foreach (Node child in node.Children)
        {
            if (FindBelow(child, fits) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Canvas units of one pixel; the active canvas sets it.</summary>
    public float UnitsPerPixel { get; internal set; } = 1;

    /// <summary>Screen places are pixels from the lower left corner, y up.</summary>
    public Vector2 WorldToScreen(Vector2 world) => Host.Screen / 2 + world / (UnitScale * UnitsPerPixel);

    public Vector2 ScreenToWorld(Vector2 pixel) => (pixel - Host.Screen / 2) * (UnitScale * UnitsPerPixel);

    /// <summary>Told by the host.</summary>
    public void SetFocus(bool focused) => Guard(() => FocusChanged?.Invoke(focused));

    internal void CheckThread()
    {
        if (!IsOwnThread)
            throw new InvalidOperationException("The scene belongs to another thread; use Game.Post");
    }

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        current = this;
        Raise(Quitting);
        for (int i = Root.Children.Count - 1; i >= 0; i = Math.Min(i, Root.Children.Count) - 1)
            Root.Children[i].Destroy();
        foreach (object one in ones.Values)
        {
            if (one is IDisposable disposable)
                Guard(disposable.Dispose);
        }
        Prefs.Save();
        Assets.Dispose();
        if (SynchronizationContext.Current is ArrivalContext)
            SynchronizationContext.SetSynchronizationContext(outerContext);
        if (current == this)
            current = null;
    }

    sealed class BusyMark(Game game) : IDisposable
    {
        int isOver;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref isOver, 1) != 0)
                return;
            Interlocked.Decrement(ref game.busy);
            game.arrived.Set();
        }
    }

    /// <summary>Brings the rest of an async method back to the arrivals phase.</summary>
    sealed class ArrivalContext(Game game) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback call, object? state) => game.Post(() => call(state));

        public override void Send(SendOrPostCallback call, object? state)
        {
            if (game.IsOwnThread)
                call(state);
            else
                throw new NotSupportedException("Nothing may wait for the game's thread");
        }

        public override SynchronizationContext CreateCopy() => this;
    }
}
