/*
 * Gives static access to a dispatcher of named events, one for each bus class. Every call goes
 * through Events, which fetches the listeners from the current game, and on to the EventDispatcher
 * that stores and checks them. Listeners and raisers of a name must agree on the exact value
 * types.
 */
namespace Beaconry.Core;

/// <summary>Named events with up to four typed values, heard by everyone. Each bus is a class of its own.</summary>
public abstract class EventBus<TBus> where TBus : EventBus<TBus>
{
    internal static EventDispatcher<string> Events => Game.Current.One<Listeners>().Events;

    public static void AddListener(string name, Action callback) => Events.AddListener(name, callback);
    public static void AddListener<T1>(string name, Action<T1> callback) => Events.AddListener(name, callback);
    public static void AddListener<T1, T2>(string name, Action<T1, T2> callback) => Events.AddListener(name, callback);
    public static void AddListener<T1, T2, T3>(string name, Action<T1, T2, T3> callback) => Events.AddListener(name, callback);
    public static void AddListener<T1, T2, T3, T4>(string name, Action<T1, T2, T3, T4> callback) => Events.AddListener(name, callback);

    /// <summary>
    /// Needs a callback equal to the one added; a lambda written anew does not match, and then
    /// nothing is removed.
    /// </summary>
    public static void RmvListener(string name, Action callback) => Events.RemoveListener(name, callback);
    public static void RmvListener<T1>(string name, Action<T1> callback) => Events.RemoveListener(name, callback);
    public static void RmvListener<T1, T2>(string name, Action<T1, T2> callback) => Events.RemoveListener(name, callback);
    public static void RmvListener<T1, T2, T3>(string name, Action<T1, T2, T3> callback) => Events.RemoveListener(name, callback);
    public static void RmvListener<T1, T2, T3, T4>(string name, Action<T1, T2, T3, T4> callback) => Events.RemoveListener(name, callback);

    public static void Dispatch(string name) => Events.Dispatch(name);
    /// <summary>
    /// T1 is the argument's compile-time type unless stated. Dispatching a literal 5 looks for
    /// Action&lt;int&gt;, so a name whose listeners take long throws InvalidCastException, while a
    /// name without listeners does nothing.
    /// </summary>
    public static void Dispatch<T1>(string name, T1 a) => Events.Dispatch(name, a);
    public static void Dispatch<T1, T2>(string name, T1 a, T2 b) => Events.Dispatch(name, a, b);
    public static void Dispatch<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => Events.Dispatch(name, a, b, c);
    public static void Dispatch<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => Events.Dispatch(name, a, b, c, d);

    /// <summary>
    /// Nested in the generic class, so each TBus has its own Listeners type and the buses do not
    /// share events.
    /// </summary>
    sealed class Listeners
    {
        public readonly EventDispatcher<string> Events = new();
    }
}
