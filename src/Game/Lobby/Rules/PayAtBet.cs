namespace Beaconry.Lobby;

/// <summary>What a win pays at the bet that the player has chosen.</summary>
public sealed class PayAtBet : Component
{
    /// <summary>At the smallest bet.</summary>
    public ulong coins;

    protected override void OnEnabled() =>
        Node.Get<Label>()!.Text = Utilities.GetCustomCoinStr(coins * Math.Max(1, Services.slotService.BetMultiplier), 7);
}
