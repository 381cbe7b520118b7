namespace Beaconry.Ui;

/// <summary>Calls when the player presses outside of a rectangle: closes menus and hints.</summary>
public sealed class OutRectClick : Component
{
    public Node? rect;
    public Action? action;

    protected override void OnFrame()
    {
        if (rect != null && action != null && Game.Pointer.WentDown && !rect.ContainsScreen(Game.Pointer.Position))
            action();
    }
}
