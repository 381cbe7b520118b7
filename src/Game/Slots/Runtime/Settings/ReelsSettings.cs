namespace Beaconry.Slots.Runtime;

public sealed class ReelsSettings
{
    static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    public float symbolWidth;

    /// <summary>Height of a row: as far as a reel moves in one step.</summary>
    public float symbolHeight;
    public float vDividerWidth;
    public float hDividerHeight;
    public SoundClip? reelStartAudio;

    /// <summary>One for each reel.</summary>
    public SoundClip[] reelStopAudio = [];

    /// <summary>Colours of symbols and of what lies behind the reels while wins stand out.</summary>
    public Color reelSymbolFadeCol = grey, reelFadeCol = grey;
}
