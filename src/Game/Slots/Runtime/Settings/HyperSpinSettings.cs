using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>When reels spin longer because a feature may still come, and what landing trigger symbols do.</summary>
public sealed class HyperSpinSettings
{
    /// <summary>By the symbol that triggers the feature.</summary>
    public Dictionary<int, Settings> SettingsBySymbol = [];

    /// <summary>What is counted: symbols, or reels that hold enough of them.</summary>
    public enum HyperSpinType { Symbol = 0, Reel = 1 }

    /// <summary>Where symbols are counted: on the strips at their stops, or in the window that the server shows.</summary>
    public enum CalculateType { BaseOnReelStripInfo = 0, BaseOnReelPictureInfo = 1 }

    public sealed class Settings
    {
        public HyperSpinType type;

        /// <summary>Only reels in a row from the first one count.</summary>
        public bool isReelConnect;

        /// <summary>How many symbols each reel can add, or needs in order to count. A reel with 0 is never anticipated.</summary>
        public List<int> symbolByReel = [1, 1, 1, 1, 1];

        /// <summary>From this count on the next reel is anticipated, if as many more as the offset may still come.</summary>
        public int threshold = 2;
        public int thresholdOffset = 1;

        /// <summary>Landing symbols move and are heard, each trigger reel with the next sound.</summary>
        public bool hitEnabled;
        public List<Audio> hitAudio = [];
        public bool isHitStereo;

        /// <summary>From -1, left, to 1, for each reel.</summary>
        public List<float> hitAudioStereo = [];

        public bool hyperSpinEnabled;
        public int numberOfSymbolsSpinBy = 40;
        public float perSymbolAdvanceDuration = 0.03f;
        public List<Audio> hyperSpinAudio = [];
        public float hyperSpinPitchIncrease;
        public float hyperSpinBGDucking = 1;
        public CalculateType calculateType;
    }
}
