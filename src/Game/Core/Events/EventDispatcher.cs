namespace Beaconry.Core;

/// <summary>
/// Listeners by key. A dispatch calls them at once, in the order of their registration; changes that they
/// make to the list hold from the next dispatch on. A listener's exception ends the dispatch and reaches the raiser.
/// </summary>
public sealed class EventDispatcher<T> where T : notnull
{
    // A delegate is an immutable list of callbacks, so a dispatch may walk it while others replace it.
    readonly Dictionary<T, Delegate?> eventMap = [];

    public void AddListener(T key, Action callback) => Add(key, callback);
    public void AddListener<T1>(T key, Action<T1> callback) => Add(key, callback);
    public void AddListener<T1, T2>(T key, Action<T1, T2> callback) => Add(key, callback);
    public void AddListener<T1, T2, T3>(T key, Action<T1, T2, T3> callback) => Add(key, callback);
    public void AddListener<T1, T2, T3, T4>(T key, Action<T1, T2, T3, T4> callback) => Add(key, callback);

    public void RemoveListener(T key, Action callback) => Remove(key, callback);
    public void RemoveListener<T1>(T key, Action<T1> callback) => Remove(key, callback);
    public void RemoveListener<T1, T2>(T key, Action<T1, T2> callback) => Remove(key, callback);
    public void RemoveListener<T1, T2, T3>(T key, Action<T1, T2, T3> callback) => Remove(key, callback);
    public void RemoveListener<T1, T2, T3, T4>(T key, Action<T1, T2, T3, T4> callback) => Remove(key, callback);

    public bool HasListener(T key, Action callback) => Has(key, callback);
    public bool HasListener<T1>(T key, Action<T1> callback) => Has(key, callback);
    public bool HasListener<T1, T2>(T key, Action<T1, T2> callback) => Has(key, callback);
    public bool HasListener<T1, T2, T3>(T key, Action<T1, T2, T3> callback) => Has(key, callback);
    public bool HasListener<T1, T2, T3, T4>(T key, Action<T1, T2, T3, T4> callback) => Has(key, callback);

    public void Dispatch(T key) => Find<Action>(key)?.Invoke();
    public void Dispatch<T1>(T key, T1 a) => Find<Action<T1>>(key)?.Invoke(a);
    public void Dispatch<T1, T2>(T key, T1 a, T2 b) => Find<Action<T1, T2>>(key)?.Invoke(a, b);
    public void Dispatch<T1, T2, T3>(T key, T1 a, T2 b, T3 c) => Find<Action<T1, T2, T3>>(key)?.Invoke(a, b, c);
    public void Dispatch<T1, T2, T3, T4>(T key, T1 a, T2 b, T3 c, T4 d) =>
        Find<Action<T1, T2, T3, T4>>(key)?.Invoke(a, b, c, d);

    public void Clear() => eventMap.Clear();

    internal void Add(T key, Delegate callback)
    {
        Delegate? listeners = eventMap.GetValueOrDefault(key);
        if (listeners != null && listeners.GetType() != callback.GetType())
            throw Mismatch(key, listeners, callback.GetType());
        if (!Has(key, callback))
            eventMap[key] = Delegate.Combine(listeners, callback);
    }

    internal void Remove(T key, Delegate callback)
    {
        if (Has(key, callback))
            eventMap[key] = Delegate.Remove(eventMap[key], callback);
    }

    bool Has(T key, Delegate callback)
    {
        foreach (Delegate listener in Delegate.EnumerateInvocationList(eventMap.GetValueOrDefault(key)))
            if (listener.Equals(callback))
                return true;
        return false;
    }

    // Exact types: a listener for a base type would hear some raisers and not others.
    TAction? Find<TAction>(T key) where TAction : Delegate
    {
        if (!eventMap.TryGetValue(key, out Delegate? listeners) || listeners == null)
            return null;
        return listeners.GetType() == typeof(TAction)
            ? (TAction)listeners
            : throw Mismatch(key, listeners, typeof(TAction));
    }

    static InvalidCastException Mismatch(T key, Delegate listeners, Type given) =>
        new($"The listeners of \"{key}\" take {Arguments(listeners.GetType())}, not {Arguments(given)}.");

    static string Arguments(Type action) =>
        $"({string.Join(", ", action.GetGenericArguments().Select(type => type.Name))})";
}
