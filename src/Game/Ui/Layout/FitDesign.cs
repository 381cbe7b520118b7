using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Scales its node so that the whole design has room on a screen of any shape.</summary>
public sealed class FitDesign : Component
{
    /// <summary>As wide as the design; reaches both edges of the screen all the same.</summary>
    public Node? edgeToEdge;

    protected override void OnLateFrame()
    {
        Canvas canvas = GameCenter.UIManager.canvas;
        Vector2 share = canvas.Node.Rect.Size / canvas.Reference;
        float scale = MathF.Min(share.X, share.Y);
        if (Node.Scale.X == scale)
            return;
        Node.Scale = new(scale, scale, 1);
        edgeToEdge?.Scale = new(share.X / scale, 1, 1);
    }
}
