namespace Beaconry.Ui;

/// <summary>A rolling number of pictures. It shows no prefix.</summary>
public sealed class TextRollingForSpineAtlasFont : TextRolling
{
    [Needed] public SpineAtlasFont Text = null!;

    /// <summary>Whether a plain label was set beside the pictures.</summary>
    public bool CheckOriginalText => text != null;

    public override void SetText()
    {
        Text.content = Number + suffix;
        updated?.Invoke();
    }

    public override void Clear() => Text.content = "";
}
