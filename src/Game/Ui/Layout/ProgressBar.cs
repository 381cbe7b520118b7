using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A bar as wide as the share that is done.</summary>
public sealed class ProgressBar : Component
{
    [Needed] public Node progressBar = null!;

    /// <summary>Its width at 0 and at 1.</summary>
    public Vector2 barWidth;
    public Label? text;

    public float Progress { get; private set; }

    public void SetProgress(float percent)
    {
        if (percent > 1)
        {
            Game.Log.Warning("The progress bar is over 100% !");
            percent = 1;
        }
        Progress = percent;
        progressBar.Size = progressBar.Size with { X = barWidth.X + percent * (barWidth.Y - barWidth.X) };
    }

    public void SetText(string shown) => text?.Text = shown;
}
