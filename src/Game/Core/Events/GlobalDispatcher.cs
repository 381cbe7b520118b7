namespace Beaconry.Core;

/// <summary>The app bus: named events between services, windows and features.</summary>
public static class GlobalDispatcher
{
    static EventDispatcher<string> dispatcher => Game.Current.One<Bus>().Events;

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

    /// <summary>An answer or a push of the server.</summary>
    public static void DispatchNetEvent(NetEventData data) => Dispatch(EventName.NetEvent, data);

    sealed class Bus
    {
        public readonly EventDispatcher<string> Events = new();
    }
}
