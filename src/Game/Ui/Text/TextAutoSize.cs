using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Scales the node down until the one line of its label fits the label's width.</summary>
public sealed class TextAutoSize : Component
{
    /// <summary>The label on the same node when none is set.</summary>
    public Label? text;

    /// <summary>The label's size when it was created.</summary>
    public Vector2 originSize { get; private set; }

    protected override void OnCreated() => Init();
    protected override void OnStarted() => CalculationGlyph();

    public void Init()
    {
        text = OneLine(text ?? Node.Get<Label>());
        originSize = text?.Node.Size ?? default;
    }

    public void CalculationGlyph()
    {
        if (text is not { IsActive: true } label)
            return;
        float room = label.Node.Rect.Width, needed = label.PreferredSize.X;
        float scale = room < needed ? room / needed : 1;
        Node.Scale = new(scale, scale, 1);
    }

    /// <summary>A line that does not break is as wide as it measures.</summary>
    internal static Label? OneLine(Label? label)
    {
        label?.Wrap = false;
        return label;
    }
}
