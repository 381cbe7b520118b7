namespace Beaconry.Slots.Runtime;

public sealed class SymbolSettings
{
    /// <summary>How long a win is shown before the next one.</summary>
    public float winDuration = 2;
}

public enum WinCycleOptions { Cycle = 0, Skip = 1, AlwaysAnimate = 2 }

/// <summary>Which wins take turns. Those without an entry do.</summary>
public sealed class WinCycleSettings
{
    /// <summary>By the class of the outcome.</summary>
    public Dictionary<Type, WinCycleOptions> OptionsByOutcomeType = [];
}

public sealed class AnimateAllSettings
{
    /// <summary>Classes of outcomes whose symbols keep still when all others move.</summary>
    public List<Type> skipOutcomes = [];
}

/// <summary>Tunes of the roll-up by ratio of win to bet, in their written order.</summary>
public sealed class RollupSettings
{
    public OrderedDictionary<float, LevelInfo> ThresholdMap = [];

    public struct LevelInfo
    {
        public float Duration;
        public SoundClip? WinTune;

        /// <summary>Where in the tune its ending begins.</summary>
        public float clipEndTime;
    }
}

public sealed class JackpotSettings
{
    public float delayTime = 3;
    public List<ulong> startupValue = [];
}

public sealed class IndependentSettings
{
    /// <summary>Rows of each column, where every cell is a reel of its own.</summary>
    public List<int> reelVisibleCountList = [];
}
