using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Sounds of one stage. Ducking is what is left of the music's volume meanwhile.</summary>
public sealed class StageAudioSettings
{
    public Audio? ReelStart;
    public List<Audio> ReelStopList = [];
    public List<Audio> BackgroundMusicList = [];
    public HyperSpinSettings HyperSpin = new();
    public Audio? TriggerBell;
    public float TriggerBellBGDucking = 1;
    public float TriggerBellDuckingDuration = 0.5f;
    public Audio? Precog;
    public Audio? Prelude;
    public float PrecogBackgroundDucking = 1;

    /// <summary>By symbol.</summary>
    public Dictionary<int, Audio> SymbolAudioMap = [];
    public WinMeterAudioSettings WinMeterAudioSettings = new();
}

/// <summary>Music of the roll-up by ratio of win to bet, in its written order. Needs a level 0.</summary>
public sealed class WinMeterAudioSettings
{
    public bool isLoop;
    public OrderedDictionary<float, WinMeterLevelAudioSettings> WinMeterAudioSettingsMap = [];
}

public sealed class WinMeterLevelAudioSettings
{
    public bool ForceSyncWithBGM;

    /// <summary>The ending is part of the main clip, from <see cref="TermStartTime"/> on.</summary>
    public bool TermBakedIn;
    public float StartTimeOffset;
    public float TermStartTime;
    public Audio? MainClip;
    public Audio? TermClip;
    public float BackGroundDucking = 1;
}
