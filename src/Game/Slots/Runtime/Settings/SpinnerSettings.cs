namespace Beaconry.Slots.Runtime;

/// <summary>Reels that spin. Lists have an entry for each reel.</summary>
public sealed class SpinnerSettings
{
    public float minDuration = 0.55f;

    /// <summary>Before each reel's first step, which swings back before it goes.</summary>
    public List<float> reelStartDelay = [0, 0, 0, 0, 0, 0];
    public Ease startCurve;
    public float buckUpAcceDuration = 0.2f;

    /// <summary>The bounce of a reel that was stopped early. Its curve comes back to 0.</summary>
    public int bounceOffset = 120;
    public Ease endCurve = Curve.Through((0, 0), (0.4f, -0.25f), (1, 0));
    public float bounceDuration = 0.15f;

    /// <summary>Steps before each reel stops, if nothing changes them.</summary>
    public List<int> numberOfSymbolsSpinBy = [21, 27, 33, 39, 45];
    public float perSymbolAdvanceDuration = 0.05f;
    public float perSymbolAdvanceSDurationOnSlam = 0.02f;
}
