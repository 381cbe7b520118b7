namespace Beaconry.Session;

/// <summary>
/// Base of the services that speak with the game server. A service hears every reply and push from its making on,
/// and keeps those of its own routes.
/// </summary>
public abstract class BaseService
{
    protected readonly Subscriptions heard = new();

    // Runs before the constructors of derived services: what they need here must be a field initialiser.
    protected BaseService() => AddListeners();

    protected virtual void AddListeners() => heard.App(EventName.NetEvent, OnNetEvent);
    protected void RmvListeners() => heard.End();

    protected virtual void OnNetEvent(NetEventData data) { }
}
