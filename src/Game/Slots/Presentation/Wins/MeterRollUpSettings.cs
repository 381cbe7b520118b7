using Beaconry.Slots.Entities;

namespace Beaconry.Slots;

/// <summary>How the win meter rolls up, by stage and by ratio of win to bet.</summary>
public sealed class MeterRollUpSettings
{
    public Dictionary<Stage, StageRollSetting> meterRollUpSetting = [];

    public sealed class StageRollSetting
    {
        /// <summary>From the smallest ratio to the largest.</summary>
        public List<LevelInfo> ThresholdMap = [];
    }

    public sealed class LevelInfo
    {
        /// <summary>The smallest ratio of the level.</summary>
        public float BetRatio;

        /// <summary>Over seconds: the share of the win that is shown, and the size of the number.</summary>
        public Curve? ValueCurve, ScaleCurve;

        public float Volume = 1;
        public float VolumeFadeDuration = 1;

        /// <summary>Seconds of the roll.</summary>
        public float Duration => ValueCurve?.Length ?? 0;
    }

    public enum WinMeterAudioClipInfoType { Single = 0, Separate = 1 }

    public sealed class WinMeterAudioClipInfo
    {
        public WinMeterAudioClipInfoType clipType;
        public float startTimeOffset;
        public float endingTime = 1;
        public SoundClip? clip, terminatorClip;
    }
}
