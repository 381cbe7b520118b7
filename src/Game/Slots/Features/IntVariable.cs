namespace Beaconry.Slots;

/// <summary>A whole number that the graphs of a machine share: an asset, changed for all that use it.</summary>
public sealed class IntVariable
{
    public int Value;
}
