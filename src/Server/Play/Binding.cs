using Beaconry.Server.Platform;

namespace Beaconry.Server.Play;

/// <summary>Coins for tying the account to a social one, once for each kind.</summary>
static class Binding
{
    const ulong Coins = 500_000;

    public static msg.Reward Reward => new()
        { MainType = RewardKind.Coins, Value = Coins, Source = msg.Reward.Types.SourceType.BindFacebook };

    public static msg.BindSocialAccountResponse Claim(Visit visit, msg.LoginLantrelRequest.Types.LoginType kind, Accounts accounts)
    {
        var claimed = visit.Extend.Extra.SocialInfo;
        bool due = accounts.IsBound(visit.User.LtID, kind) && !claimed.ContainsKey((int)kind);
        if (due)
            claimed.Add((int)kind, new() { BindReward = true });
        // The lobby waits for the announcement, so there is one of nothing too.
        Ledger.Grant(visit, msg.Reward.Types.SourceType.BindFacebook, (RewardKind.Coins, due ? Coins : 0));
        return new() { BindType = kind };
    }
}
