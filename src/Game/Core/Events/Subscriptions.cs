namespace Beaconry.Core;

/// <summary>What an object hears on the buses, until it ends all of it at once.</summary>
public sealed class Subscriptions
{
    readonly List<(EventDispatcher<string> Bus, string Name, Delegate Callback)> all = [];

    /// <summary>Hears an event of the app bus; see <see cref="EventName"/>.</summary>
    /// <param name="callback">Takes exactly what the event carries.</param>
    public void App(string name, Delegate callback) => Add(GlobalDispatcher.Events, name, callback);

    /// <summary>Hears a moment of the machine; see <see cref="SlotsEvents"/>.</summary>
    /// <inheritdoc cref="App"/>
    public void Slots(string name, Delegate callback) => Add(SlotsEventDispatcher.Events, name, callback);

    void Add(EventDispatcher<string> bus, string name, Delegate callback)
    {
        bus.Add(name, callback);
        all.Add((bus, name, callback));
    }

    public void End()
    {
        foreach ((EventDispatcher<string> bus, string name, Delegate callback) in all)
            bus.Remove(name, callback);
        all.Clear();
    }
}
