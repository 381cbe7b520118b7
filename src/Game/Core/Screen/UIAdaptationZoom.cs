using System.Numerics;

namespace Beaconry.Core;

/// <summary>Scales its rectangle to the screen: by width, by height, or so that it covers everything.</summary>
public sealed class UIAdaptationZoom : Component
{
    public Vector2 CanvasRefResolution = new(2436, 1125);
    public float CanvasMatch = 0.56f;

    /// <summary>0 fits the width, 1 the height.</summary>
    public float value;
    public bool autoAdaptation;
    public Canvas? canvasScaler;

    (Vector2 Screen, Vector2 Reference, float Match) fitted;

    protected override void OnEnabled() => fitted = default;

    // Before it is drawn, and whenever the window changes its size.
    protected override void OnLateFrame()
    {
        if (fitted != (Game.Host.Screen, canvasScaler?.Reference ?? default, canvasScaler?.Match ?? 0))
            UpdateAdaptation();
    }

    public void UpdateAdaptation()
    {
        canvasScaler ??= Game.FindTagged("Root")?.GetBelow<Canvas>();
        if (canvasScaler != null)
            (CanvasRefResolution, CanvasMatch) = (canvasScaler.Reference, canvasScaler.Match);

        fitted = (Game.Host.Screen, canvasScaler?.Reference ?? default, canvasScaler?.Match ?? 0);

        Vector2 screen = Game.Host.Screen, size = Node.Rect.Size, reference = CanvasRefResolution;
        float unitsPerPixel = MathF.Pow(2, float.Lerp(
            MathF.Log2(reference.X / screen.X), MathF.Log2(reference.Y / screen.Y), CanvasMatch));
        float width = size.X == 0 ? 0 : unitsPerPixel * screen.X / size.X;
        float height = size.Y == 0 ? 0 : unitsPerPixel * screen.Y / size.Y;
        if (autoAdaptation)
            value = screen.X / screen.Y >= size.X / size.Y ? 0 : 1;
        float scale = float.Lerp(width, height, value);
        Node.Scale = new(scale, scale, 1);
    }
}
