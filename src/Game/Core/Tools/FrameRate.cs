namespace Beaconry.Core;

/// <summary>Frames a second in a corner of the screen, over the last half second.</summary>
public sealed class FrameRate : Component
{
    const float Span = 0.5f;

    public Label label = null!;

    int frames;
    float seconds;

    protected override void OnFrame()
    {
        frames++;
        seconds += Game.Clock.UnscaledDelta;
        if (seconds < Span)
            return;
        label.Text = $"{frames / seconds:0} fps";
        (frames, seconds) = (0, 0);
    }
}
