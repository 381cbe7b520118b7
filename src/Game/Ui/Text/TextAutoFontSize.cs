namespace Beaconry.Ui;

/// <summary>Gives the label beside it the largest font size, within bounds, at which its one line fits.</summary>
public sealed class TextAutoFontSize : Component
{
    /// <summary>The label on the same node when none is set.</summary>
    public Label? text;

    /// <summary>Fits each frame, not only when asked.</summary>
    public bool updatePerFrame;
    public int maxFontSize = 50;
    public int minFontSize = 1;

    protected override void OnCreated() => text = TextAutoSize.OneLine(text ?? Node.Get<Label>());

    protected override void OnFrame()
    {
        if (updatePerFrame)
            CalculationGlyph();
    }

    public void CalculationGlyph()
    {
        if (text is not { Text.Length: > 0 } label)
            return;
        int size = (int)(label.Node.Rect.Width / label.PreferredSize.X * label.FontSize + 0.001f);
        label.FontSize = Math.Clamp(size, minFontSize, Math.Max(minFontSize, maxFontSize));
    }
}
