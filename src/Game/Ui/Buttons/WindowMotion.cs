using System.Numerics;
using Beaconry.Core;

namespace Beaconry.Ui;

/// <summary>Brings a window in, its panel springing up over a veil, and takes it away again.</summary>
public sealed class WindowMotion : Component
{
    /// <summary>How long it takes to go.</summary>
    public const float LeaveSeconds = 0.18f;

    const float EnterSeconds = 0.35f, Rise = 60;

    public Node panel = null!;
    public Fader? veil;

    /// <summary>How dark it is already when the window comes.</summary>
    public float veilFrom;

    /// <summary>With which it comes; none where the window has a sound of its own.</summary>
    public string sound = "GenericPopUp";

    Vector3 rest;
    Fader? shape;

    protected override void OnCreated() => (rest, shape) = (panel.LocalPosition, panel.Get<Fader>());

    protected override void OnEnabled()
    {
        if (sound != "")
            GameCenter.CommonAudio.PlayEffect(sound);
        rest = panel.LocalPosition;
        panel.Scale = new(0.7f, 0.7f, 1);
        panel.LocalPosition = rest - new Vector3(0, Rise, 0);
        Tween.To(panel, Props.Scale, Vector3.One, EnterSeconds).Ease(Ease.OutBack);
        Tween.To(panel, Props.LocalPosition, rest, EnterSeconds).Ease(Ease.OutBack);
        shape?.Alpha = 1;
        shape?.Hits = true;
        if (veil == null)
            return;
        veil.Alpha = veilFrom;
        Tween.To(veil, Props.Fade, 1f, 0.2f);
    }

    /// <summary>Lets a window go by its own motion, or at once if it has none.</summary>
    public static void Leave(Node window, Action gone)
    {
        if (window.Get<WindowMotion>() is { } motion)
            motion.Leave(gone);
        else
            gone();
    }

    /// <summary>Takes no input any more. Calls back when nothing is to be seen.</summary>
    public void Leave(Action gone)
    {
        shape?.Hits = false;
        GameCenter.CommonAudio.PlayEffect("Window_Close");
        Tween.To(panel, Props.Scale, new Vector3(0.85f, 0.85f, 1), LeaveSeconds).Ease(Ease.InBack);
        if (shape != null)
            Tween.To(shape, Props.Fade, 0f, LeaveSeconds);
        if (veil != null)
            Tween.To(veil, Props.Fade, 0f, 0.15f);
        Tween.After(LeaveSeconds, gone).For(this);
    }
}
