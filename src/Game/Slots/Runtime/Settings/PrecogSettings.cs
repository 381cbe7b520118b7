namespace Beaconry.Slots.Runtime;

/// <summary>The teaser that sometimes comes before a big win.</summary>
public sealed class PrecogSettings
{
    /// <summary>Steps that every reel spins longer.</summary>
    public int addSymbolsCount = 30;

    /// <summary>Of a hundred.</summary>
    public int triggerProbability = 50;

    /// <summary>The smallest ratio of win to bet.</summary>
    public float triggerBetRatio = 10;
    public float duration = 2;
}
