namespace Beaconry.Core;

/// <summary>The layers of the canvas, from the back to the front.</summary>
public enum UILayer
{
    Scene,
    UI,
    Window1,
    Window2,
    Loading,
    Popups,
    Cover,
    Cursor,
}
