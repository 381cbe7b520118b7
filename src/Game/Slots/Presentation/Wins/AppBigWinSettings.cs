namespace Beaconry.Slots;

/// <summary>From which ratio of win to bet on a win is celebrated, and how long. The HUD and the celebration share one file.</summary>
public sealed class AppBigWinSettings
{
    /// <summary>What is left of the music's volume meanwhile.</summary>
    public float backGroundDucking;

    public SoundClip? bigWinClip, hugeWinClip, megaWinClip;
    public SoundClip? bigWinRollupClip, hugeWinRollupClip, megaWinRollupClip;

    public int bigWinRatioMin = 10, hugeWinRatioMin = 20, megaWinRatioMin = 40;

    public float bigWinRollupDuration = 5, hugeWinRollupDuration = 5, megaWinRollupDuration = 5;

    /// <summary>Seconds before the number starts to roll.</summary>
    public float bigWinDelay, hugeWinDelay, megaWinDelay;

    /// <summary>Where a skip leads to, in the animation and in the roll-up's sound.</summary>
    public float bigWinEndTime = 2, hugeWinEndTime = 2, megaWinEndTime = 2;
    public float bigWinRollupEndtime = 2, hugeWinRollupEndtime = 2, megaWinRollupEndtime = 2;

    /// <summary>Null for a win that is none of the three.</summary>
    public BigWin? Find(double ratio) =>
        ratio >= megaWinRatioMin ? new(BigWinKind.Mega, megaWinClip, megaWinRollupClip, megaWinDelay, megaWinRollupDuration, megaWinEndTime, megaWinRollupEndtime)
        : ratio >= hugeWinRatioMin ? new(BigWinKind.Huge, hugeWinClip, hugeWinRollupClip, hugeWinDelay, hugeWinRollupDuration, hugeWinEndTime, hugeWinRollupEndtime)
        : ratio >= bigWinRatioMin ? new(BigWinKind.Big, bigWinClip, bigWinRollupClip, bigWinDelay, bigWinRollupDuration, bigWinEndTime, bigWinRollupEndtime)
        : null;
}

public enum BigWinKind { Big, Huge, Mega }

/// <summary>What the settings say about one kind of celebration.</summary>
public sealed record BigWin(BigWinKind Kind, SoundClip? Clip, SoundClip? RollupClip, float Delay, float RollupDuration, float EndTime, float RollupEndTime);
