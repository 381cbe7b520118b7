/*
 * Keeps the ids of the finished steps that a successful login reply brings; until one has come the
 * list is null, and no id counts as shown.
 */
namespace Beaconry.Metagame;

/// <summary>What the player has been shown once already.</summary>
public sealed class TutorialService : BaseService
{
    List<uint>? _tutorial_finish_list;

    public bool CheckTutorialEffected(uint tutorial_id) => _tutorial_finish_list?.Contains(tutorial_id) == true;

    protected override void OnNetEvent(NetEventData data)
    {
        if (data.Key == Protocol.Login_Native && data.Suc)
            _tutorial_finish_list = [.. ((msg.LoginResponse)data.ResData!).Extend?.FtueSteps ?? []];
    }
}
