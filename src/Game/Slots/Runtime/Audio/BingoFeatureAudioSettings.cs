using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>A bingo board beside the reels whose lines win a wheel.</summary>
public sealed class BingoFeatureAudioSettings : FeatureAudioSettings
{
    public Audio? BoardReset;
    public Audio? WheelBurst, WheelIntro, WheelSpin, WheelEndWoosh, WheelEndHit, WheelFlyUp;
    public Audio? BingoFly, BuildAWheel, BingoFlyToPopUp;
    public Audio? HighLight, BigWheelPopIn, BigWheelPopOut;
}
