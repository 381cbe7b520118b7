using System.Numerics;

namespace Beaconry.Lobby;

/// <summary>The name of the win meter. It has the well to itself until there is a number, and steps aside for it.</summary>
public sealed class WinWord : Component
{
    [Needed] public Label number = null!;

    /// <summary>Seen only while the well is empty.</summary>
    public Fader? ornament;

    /// <summary>Place and size in the empty well.</summary>
    public Vector2 alone;
    public float scale = 1.2f;
    public float seconds = 0.3f;

    Vector2 aside;
    float share = 1;

    protected override void OnCreated()
    {
        aside = Node.AnchoredPosition;
        Show();
    }

    protected override void OnFrame()
    {
        float goal = number.Node.ActiveInTree && number.Text != "" ? 0 : 1;
        if (share == goal)
            return;
        float step = Game.Clock.Delta / seconds;
        share = goal > share ? MathF.Min(goal, share + step) : MathF.Max(goal, share - step);
        Show();
    }

    void Show()
    {
        float eased = (float)Ease.InOutSine.At(share);
        Node.AnchoredPosition = Vector2.Lerp(aside, alone, eased);
        Node.Scale = new(float.Lerp(1, scale, eased));
        ornament?.Alpha = MathF.Max(0, share * 3 - 2);
    }
}
