/*
 * Scales a node up from nothing, lets it stand for a second, then shrinks it and switches it off.
 * The state field admits PlayShow only from Hidden and PlayHide only from Shown, while Hide works
 * from any state and skips the animation.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A hint that pops up, stays for a second and goes.</summary>
public sealed class SimpleTooltips : Component
{
    enum State { Hidden, Shown, Hiding }

    public float duration = 0.3f;
    public Ease easeShow = Ease.OutBack, easeHide = Ease.InQuad;

    State state;

    public void PlayShow()
    {
        if (state != State.Hidden)
            return;
        state = State.Shown;
        Node.Active = true;
        Node.Scale = Vector3.Zero;
        Tween.To(Node, Props.Scale, Vector3.One, duration).Ease(easeShow);
        // Counted from the start of the growing: 1.3 seconds with a duration of 0.3.
        Utilities.DelayCall(this, duration + 1, PlayHide);
    }

    public void PlayHide()
    {
        if (state != State.Shown)
            return;
        state = State.Hiding;
        Tween.To(Node, Props.Scale, Vector3.Zero, duration * 0.5f).Ease(easeHide);
        Utilities.DelayCall(this, duration * 0.5f, () =>
        {
            if (state == State.Hiding)
                Hide();
        });
    }

    public void Hide()
    {
        state = State.Hidden;
        Node.Active = false;
    }
}
