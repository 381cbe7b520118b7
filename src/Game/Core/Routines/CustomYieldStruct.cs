/*
 * Lets a routine wait for a tween, an animation run or a flag by yielding an object that is polled
 * through MoveNext. The extension methods take such a wait from the pool of its type and tie it to
 * what it watches. The poll that finds IsOver true puts the wait back and ends it.
 */
using System.Collections;

namespace Beaconry.Core;

/// <summary>Something that a routine yields and that is asked once per frame whether it still has to wait.</summary>
public abstract class CustomYieldStruct : IEnumerator
{
    public object? Current { get; protected set; }

    /// <summary>
    /// True means wait on, false lets the routine continue.
    /// </summary>
    public bool MoveNext() => IsKeepWaiting();

    public void Reset() { }

    protected abstract bool IsKeepWaiting();
}

/// <summary>A wait that goes back into a pool when it ends. Whoever yielded it must not use it again.</summary>
public abstract class CustomYieldStructManageByPool<TEntity, TStruct> : CustomYieldStruct
    where TStruct : CustomYieldStructManageByPool<TEntity, TStruct>, new()
{
    public const int MaxCount = 20;

    static Stack<TStruct> _pool => Game.Current.One<Stack<TStruct>>();

    public TEntity Entity { get; private set; } = default!;

    public static TStruct Obtain(TEntity hoster)
    {
        if (!_pool.TryPop(out TStruct? wait))
            wait = new TStruct();
        wait.Entity = hoster;
        return wait;
    }

    public static void Recycle(TStruct node)
    {
        // A wait that comes back when 20 already lie in the pool is dropped and left to the
        // garbage collector.
        if (_pool.Count < MaxCount)
            _pool.Push(node);
    }

    protected abstract bool IsOver { get; }

    protected override bool IsKeepWaiting()
    {
        if (!IsOver)
            return true;
        // Happens within the last poll; polling once more would push the same wait again, and two
        // routines could then share it.
        Recycle((TStruct)this);
        return false;
    }
}

public sealed class TweenYieldStruct : CustomYieldStructManageByPool<Tween, TweenYieldStruct>
{
    /// <summary>
    /// A tween that is no longer active also ends the wait, even if it was never done.
    /// </summary>
    protected override bool IsOver => !Entity.IsActive || Entity.IsDone;
}

public sealed class TrackEntryYieldStruct : CustomYieldStructManageByPool<SkeletonRun, TrackEntryYieldStruct>
{
    protected override bool IsOver => Entity.IsComplete;
}

public sealed class BooleanYieldStruct : CustomYieldStructManageByPool<ReferenceBoolean, BooleanYieldStruct>
{
    protected override bool IsOver => Entity.obj;
}

public static class CustomYieldStructExtension
{
    public static TweenYieldStruct Yield(this Tween tween) => TweenYieldStruct.Obtain(tween);
    public static TrackEntryYieldStruct Yield(this SkeletonRun track) => TrackEntryYieldStruct.Obtain(track);
    public static BooleanYieldStruct Yiled(this ReferenceBoolean b) => BooleanYieldStruct.Obtain(b);
}
