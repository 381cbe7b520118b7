namespace Beaconry.Core;

/// <summary>The app bus: events between services, windows and features. See <see cref="EventName"/>.</summary>
public abstract class GlobalDispatcher : EventBus<GlobalDispatcher>
{
    /// <summary>Tells everyone of a reply or push of the server.</summary>
    public static void DispatchNetEvent(NetEventData data) => Dispatch(EventName.NetEvent, data);
}
