namespace Beaconry.Core;

/// <summary>Takes hits over its rectangle without showing anything.</summary>
public sealed class UIRaycastArea : Graphic
{
    public override void Redraw() { }
}
