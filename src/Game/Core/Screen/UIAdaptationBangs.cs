using System.Numerics;

namespace Beaconry.Core;

/// <summary>
/// Fits its rectangle between notches and rounded corners, and on screens longer than the design
/// to the design's own length.
/// </summary>
public sealed class UIAdaptationBangs : Component
{
    public Vector2 CanvasRefResolution = new(2436, 1125);
    public float CanvasMatch = 0.56f;
    public Canvas? canvasScaler;

    protected override void OnEnabled()
    {
        canvasScaler ??= Game.FindNamed("Canvas")?.Get<Canvas>();
        if (canvasScaler != null)
            (CanvasRefResolution, CanvasMatch) = (canvasScaler.Reference, canvasScaler.Match);

        Node.AnchorMin = Vector2.Zero;
        Node.AnchorMax = Vector2.One;
        Node.OffsetMin = Node.OffsetMax = Vector2.Zero;

        Rect safe = Game.Host.SafeArea;
        Vector2 half = Node.Rect.Size / 2;
        Vector2 low = half + Node.ScreenToLocal(new(safe.X, safe.Y));
        Vector2 high = Node.ScreenToLocal(new(safe.Right, safe.Top)) - half;

        // What the canvas has more than the design, on each side.
        Vector2 canvas = canvasScaler?.Node.Rect.Size ?? CanvasRefResolution;
        Vector2 excess = (canvas - CanvasRefResolution) / 2;
        if (CanvasRefResolution.X > CanvasRefResolution.Y)
        {
            if (canvas.X / canvas.Y > CanvasRefResolution.X / CanvasRefResolution.Y)
                (low.X, high.X) = (MathF.Max(low.X, excess.X), MathF.Min(high.X, -excess.X));
            low.Y = high.Y = 0;
        }
        else
        {
            if (canvas.Y / canvas.X > CanvasRefResolution.Y / CanvasRefResolution.X)
                (low.Y, high.Y) = (MathF.Max(low.Y, excess.Y), MathF.Min(high.Y, -excess.Y));
            low.X = high.X = 0;
        }
        Node.OffsetMin = low;
        Node.OffsetMax = high;
    }
}
