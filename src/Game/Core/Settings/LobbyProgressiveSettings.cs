namespace Beaconry.Core;

/// <summary>The jackpot counters on the lobby's tiles, by theme.</summary>
public sealed class LobbyProgressiveSettings
{
    public Dictionary<int, SlotsLobbySet> map = [];
}

public sealed class SlotsLobbySet
{
    public ulong startup;
    public ulong initMax;
    public ulong perSecondAdd;
}
