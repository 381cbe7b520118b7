namespace Beaconry.Slots.Runtime;

/// <summary>How the reels of one stage move and how its wins are shown. Times are seconds.</summary>
public sealed class SlotsSettings
{
    public ReelsSettings reelsSettings = new();
    public SpinnerSettings spinnerSettings = new();
    public HyperSpinSettings hyperSpinSettings = new();
    public TumblerSettings tumblerSettings = new();
    public MegaWaysSettings megaWaysSettings = new();
    public SymbolSettings symbolSettings = new();
    public WinCycleSettings WinCycleSettings = new();
    public AnimateAllSettings animateAllSettings = new();
    public RollupSettings rollupSettings = new();
    public JackpotSettings jackpotSettings = new();
    public IndependentSettings independentSettings = new();

    /// <summary>None: the stage has no teaser before a big win.</summary>
    public PrecogSettings? precogSettings;
    public FallingSettings fallingSettings = new();

    /// <summary>Anticipation of reels that fall. Reels that spin take theirs from <see cref="StageAudioSettings.HyperSpin"/>.</summary>
    public sealed class HyperSpinSettings
    {
        /// <summary>By the symbol that triggers the feature.</summary>
        public Dictionary<int, Settings> SettingsBySymbol = [];

        public sealed class Settings
        {
            public Runtime.HyperSpinSettings.HyperSpinType type;
            public bool isReelConnect;
            public List<int> symbolByReel = [1, 1, 1, 1, 1];
            public int threshold = 2;
            public int thresholdOffset = 1;
            public bool hitEnabled;
            public List<SoundClip> hitAudio = [];
            public bool hyperSpinEnabled;
            public int numberOfSymbolsSpinBy = 40;
            public float perSymbolAdvanceDuration = 0.03f;
            public List<SoundClip> hyperSpinAudio = [];
            public SoundClip? hyperSpinAudioEnd;
        }
    }
}
