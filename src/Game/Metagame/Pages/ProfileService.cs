/*
 * Requests the profile and runs the latest caller's callback once, on the first successful answer.
 */
namespace Beaconry.Metagame;

public sealed class ProfileService : BaseService
{
    Action? answered;

    /// <summary>Asks for what the player's own page shows.</summary>
    public void InfoRequest(Action callback)
    {
        answered = callback;
        NetworkManager.Instance.Send(Protocol.GateWay_ProfileInfo, new msg.ProfileRequest());
    }

    protected override void OnNetEvent(NetEventData data)
    {
        if (data.Key != Protocol.GateWay_ProfileInfo || !data.Suc)
            return;
        // Cleared before the call, so a callback that asks again does not lose its new
        // registration.
        Action? call = answered;
        answered = null;
        call?.Invoke();
    }
}
