namespace Beaconry.Ui;

/// <summary>Clears away a button that is switched off because it has done its work, rather than leave it there in grey.</summary>
public sealed class FadeWhenOff : Component
{
    const float Seconds = 0.2f;

    [Needed] public GameButton button = null!;
    [Needed] public Fader shape = null!;

    protected override void OnEnabled() => shape.Alpha = button.enable ? 1 : 0;

    protected override void OnLateFrame()
    {
        float target = button.enable ? 1 : 0;
        if (shape.Alpha != target)
            shape.Alpha += Math.Clamp(target - shape.Alpha, -Game.Clock.Delta / Seconds, Game.Clock.Delta / Seconds);
    }
}
