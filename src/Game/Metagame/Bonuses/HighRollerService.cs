namespace Beaconry.Metagame;

/// <summary>The chest that opens for players from a certain level on, every few hours.</summary>
public sealed class HighRollerService : BaseService
{
    public const int Locked = 0, Waiting = 1, Ready = 2, None = -1;

    long _reward_time, _exprise_time;
    uint _reward_id;

    public uint UnlockLevel { get; set; } = 5;

    /// <summary>The player has just reached the level. The chest's window takes note and clears it.</summary>
    public bool FirstUnlock { get; set; }

    /// <summary>There was a login in this run of the game.</summary>
    public bool FirstLogin { get; set; }

    public int State =>
        Services.playerService.Level < UnlockLevel ? Locked
        : Services.ServerTime < _reward_time ? Waiting
        : _reward_id != 0 && (_exprise_time < 1 || Services.ServerTime <= _exprise_time) ? Ready
        : None;

    protected override void OnNetEvent(NetEventData data)
    {
        if (!data.Suc)
            return;
        if (data.Key == Protocol.Login_Native)
        {
            FirstLogin = true;
            UpdateChestInfo(((msg.LoginResponse)data.ResData!).Extend);
        }
        else if (data.Key == Protocol.GateWay_PlayerExtend)
            UpdateChestInfo((msg.PlayerExtendResponse)data.ResData!);
    }

    void UpdateChestInfo(msg.PlayerExtendResponse? extend)
    {
        if (extend?.Chest is { } chest)
            (_reward_time, _reward_id, _exprise_time) = (chest.ReceiveTimes, chest.TreasureChestID, chest.ExpireTimes);
    }
}
