using System.Numerics;

namespace Engine;

/// <summary>Fits the design's reference size to the window: its node covers the screen, whatever shape that has.</summary>
public sealed class Canvas : Component
{
    Vector2 reference = new(2436, 1125);
    float match;

    public Vector2 Reference
    {
        get => reference;
        set
        {
            reference = value;
            Fit();
        }
    }

    /// <summary>0 keeps the reference width, 1 its height.</summary>
    public float Match
    {
        get => match;
        set
        {
            match = value;
            Fit();
        }
    }

    public float UnitsPerPixel
    {
        get
        {
            Vector2 screen = Vector2.Max(Game.Host.Screen, Vector2.One);
            float wide = MathF.Log2(reference.X / screen.X), high = MathF.Log2(reference.Y / screen.Y);
            return MathF.Pow(2, wide + (high - wide) * match);
        }
    }

    /// <summary>How far away the viewer is, in units: what has a negative z then looks smaller. 0 draws everything flat.</summary>
    public float Depth { get; set; }

    /// <summary>Draws only what stands on or below a node of one of these layers; null draws everything.</summary>
    public IReadOnlyCollection<string>? ShownLayers { get; set; }

    internal bool Shows(Node? node)
    {
        if (ShownLayers == null)
            return true;
        while (node is { Layer: "" })
            node = node.Parent;
        return ShownLayers.Contains(node?.Layer ?? "");
    }

    protected override void OnCreated() => Fit();

    protected override void OnEnabled()
    {
        Game.Painter.Canvas = this;
        Fit();
    }

    protected override void OnDisabled()
    {
        if (Game.Painter.Canvas == this)
            Game.Painter.Canvas = null;
    }

    /// <summary>Also called when the window changed its size.</summary>
    internal void Fit()
    {
        if (Node is not { ActiveInTree: true })
            return;
        Game.UnitsPerPixel = UnitsPerPixel;
        Node.Size = Game.Host.Screen * UnitsPerPixel;
    }
}
