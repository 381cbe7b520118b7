namespace Beaconry.Slots.Runtime;

/// <summary>Cascades: wins burst and symbols fall into their place.</summary>
public sealed class FallingSettings
{
    public float intervalOfFallingIn, intervalOfFallingOut, intervalOfFallingInAdditional;
    public float intervalOfPerSymbol, intervalOfExplodePerRow;
    public float fallInMinTime, fallTime;
    public List<Clip> shakeAnimation = [], anticipationShake = [];
    public Ease fallingCurve;
}
