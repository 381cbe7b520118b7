namespace Beaconry.Session;

/// <summary>What a level takes: the experience at its start, and from there to the next.</summary>
public readonly record struct LevelConf(ulong MinExp, ulong SteppingExp);

/// <param name="BindReward">The reward for connecting this kind of account was taken.</param>
public record struct SocialInfo(bool BindReward);

/// <summary>A social account that is connected with the player's.</summary>
public sealed record BindSocialInfo(Services.LoginType loginType, string snsId, string snsName);
