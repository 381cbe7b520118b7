namespace Beaconry.Slots.Runtime;

/// <summary>The way to the tools of a machine, as far as the server allows them.</summary>
public sealed class DebugEnter : Meditor
{
    public bool openGaffe;
    public bool openRider;
}
