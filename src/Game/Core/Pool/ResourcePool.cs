/*
 * Hands out objects for reuse and takes them back, each pool guarding its own stack with a lock.
 * Obtain pops an item or creates one, then initializes it; Recycle uninitializes it, then pushes
 * it unless it already lies there. The callbacks run outside the lock, so several threads may be
 * in them at once.
 */
using Beaconry.Framework.Logging;

namespace Beaconry.Core;

public abstract class ResourcePool
{
    static List<ResourcePool> PoolsInternal => Game.Current.One<List<ResourcePool>>();

    public static bool Enabled { get; } = true;

    /// <summary>Lists a pool among those of the game.</summary>
    public static void Register(ResourcePool pool)
    {
        List<ResourcePool> pools = PoolsInternal;
        lock (pools)
            pools.Add(pool);
    }
}

/// <summary>Objects for reuse, from any thread. Whoever gives one back must not touch it again.</summary>
public sealed class ResourcePool<T> : ResourcePool where T : class
{
    readonly FastStack<T> _stack = new();
    readonly Func<T> _create;
    readonly Action<T>? _initialize, _uninitialize;
    readonly Lazy<ILogger?> logger = LoggerManager.Later("ResourcePool");

    public ResourcePool(Func<T> create, Action<T>? initialize = null, Action<T>? uninitialize = null)
    {
        ArgumentNullException.ThrowIfNull(create);
        _create = create;
        _initialize = initialize;
        _uninitialize = uninitialize;
        Register(this);
    }

    public T Obtain()
    {
        T? item = null;
        if (Enabled)
            lock (_stack)
                item = _stack.Pop();
        // An empty stack pops null, and the new item is then made after the lock is released.
        item ??= _create();
        _initialize?.Invoke(item);
        return item;
    }

    public void Recycle(T? item)
    {
        if (item == null)
        {
            logger.Value?.Error("ResourcePool.Recycle(item) should not be called with null.");
            return;
        }
        // Comes before the push, because another thread may obtain the item as soon as it is on
        // the stack.
        _uninitialize?.Invoke(item);
        if (!Enabled)
            return;
        lock (_stack)
        {
            // Check and push share one lock, so two threads that give back the same item can't
            // both push it.
            if (!_stack.Contains(item))
            {
                _stack.Push(item);
                return;
            }
        }
        logger.Value?.Error("Cannot recycle item. Item is already in the resource pool.");
    }

    public override string ToString() => $"{GetType()} cache count : {_stack.Count}";
}
