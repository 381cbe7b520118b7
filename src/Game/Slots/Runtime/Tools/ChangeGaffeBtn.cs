using System.Numerics;

namespace Beaconry.Slots.Runtime;

/// <summary>Shows the button that has its place on the screen as it is held.</summary>
public sealed class ChangeGaffeBtn : Component
{
    public Node debugLandscapeGo = null!, debugPortraitGo = null!;

    /// <summary>On a screen that is nearer to a square than this, the lying one is always right.</summary>
    public float ScreenProportion = 1.4f;

    protected override void OnCreated()
    {
        GlobalDispatcher.AddListener<bool>(EventName.SCREEN_CHANGE, OnScreenChange);
        OnScreenChange(Game.Host.Portrait);
    }

    protected override void OnDestroyed() => GlobalDispatcher.RmvListener<bool>(EventName.SCREEN_CHANGE, OnScreenChange);

    void OnScreenChange(bool portrait)
    {
        // It may be told before the screen turns, or after: only the longer side against the shorter one is sure.
        Vector2 screen = Game.Host.Screen;
        bool isSquare = MathF.Max(screen.X, screen.Y) < ScreenProportion * MathF.Min(screen.X, screen.Y);
        debugLandscapeGo.Active = isSquare || !portrait;
        debugPortraitGo.Active = !debugLandscapeGo.Active;
    }
}
