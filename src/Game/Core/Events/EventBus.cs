namespace Beaconry.Core;

/// <summary>Named events with up to four typed values, heard by everyone. Each bus is a class of its own.</summary>
public abstract class EventBus<TBus> where TBus : EventBus<TBus>
{
    static EventDispatcher<string> dispatcher => Game.Current.One<Listeners>().Events;

    public static void AddListener(string name, Action callback) => dispatcher.AddListener(name, callback);
    public static void AddListener<T1>(string name, Action<T1> callback) => dispatcher.AddListener(name, callback);
    public static void AddListener<T1, T2>(string name, Action<T1, T2> callback) => dispatcher.AddListener(name, callback);
    public static void AddListener<T1, T2, T3>(string name, Action<T1, T2, T3> callback) => dispatcher.AddListener(name, callback);
    public static void AddListener<T1, T2, T3, T4>(string name, Action<T1, T2, T3, T4> callback) => dispatcher.AddListener(name, callback);

    public static void RmvListener(string name, Action callback) => dispatcher.RemoveListener(name, callback);
    public static void RmvListener<T1>(string name, Action<T1> callback) => dispatcher.RemoveListener(name, callback);
    public static void RmvListener<T1, T2>(string name, Action<T1, T2> callback) => dispatcher.RemoveListener(name, callback);
    public static void RmvListener<T1, T2, T3>(string name, Action<T1, T2, T3> callback) => dispatcher.RemoveListener(name, callback);
    public static void RmvListener<T1, T2, T3, T4>(string name, Action<T1, T2, T3, T4> callback) => dispatcher.RemoveListener(name, callback);

    public static void Dispatch(string name) => dispatcher.Dispatch(name);
    public static void Dispatch<T1>(string name, T1 a) => dispatcher.Dispatch(name, a);
    public static void Dispatch<T1, T2>(string name, T1 a, T2 b) => dispatcher.Dispatch(name, a, b);
    public static void Dispatch<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => dispatcher.Dispatch(name, a, b, c);
    public static void Dispatch<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => dispatcher.Dispatch(name, a, b, c, d);

    sealed class Listeners
    {
        public readonly EventDispatcher<string> Events = new();
    }
}
