using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Coins that fill a bank, a map to walk and a wheel.</summary>
public sealed class CoinspireAudioSettings : FeatureAudioSettings
{
    public Audio? CoinFly, CoinCollected;
    public Audio? MiniReelSpin, MiniReelStop;
    public Audio? WheelBonusIntro, WheelFinish, WheelSpin, WheelSpinning;
    public Audio? PressGoal, PressI, RoleJump;
    public Audio? SafeOpen, BankOpen, BoosterCheck;
    public Audio? OpenMap, CloseMap;
    public Audio? ScatterReveal, ScatterMultiplier, ScatterJackpot;
    public Audio? BaseToFreeTransition, GameLaunchTransition;
    public Audio? ExpandingWild;
}
