/*
 * Builds one sequence of two scalings when it starts: from scale_min_value up to a peak, then to
 * the final size. With the default times it lasts 1.4 + 0.1 = 1.5 seconds.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Lets a popup spring up when it starts.</summary>
public sealed class PopupAnimation : Component
{
    /// <summary>Smaller on an upright canvas.</summary>
    public bool enable_match;
    public Vector3 scale_min_value;
    public Vector3 scale_max_value = new(1.02f, 1.02f, 1);
    public float scale_to_max_time = 1.4f;
    public float scale_to_one_time = 0.1f;

    public Curve curve = new(
    [
        new(0, 0),
        new(0.0796417f, 0.3721580f, 4.5043178f, 4.5043178f),
        new(0.2764479f, 1.0036707f, 0.7723052f, 0.7723052f),
        new(0.5452432f, 1.0467279f, -0.0324170f, -0.0324170f),
        new(0.6750672f, 1.0271883f, -0.3724731f, -0.3724731f),
        new(0.7701153f, 1.0120791f, -0.0748121f, -0.0748121f),
        new(0.9026718f, 1.0028762f, -0.0596774f, -0.0596774f),
        new(0.9951041f, 0.9870371f, -0.3683251f, -0.3683251f),
        new(1, 1.0048332f),
    ]);

    protected override void OnStarted()
    {
        Vector2 reference = GameCenter.UIManager.canvasScaler.Reference;
        // On an upright canvas with enable_match the default peak is 0.7 * 1.02 = 0.714, and the
        // popup settles at 0.7.
        float full = enable_match && reference.X < reference.Y ? 0.7f : 1;
        // Set before the tweens are built, so that the popup grows from here and not from its
        // authored size.
        Node.Scale = scale_min_value;
        Tween up = Tween.Sequence()
            .Then(Tween.To(Node, Props.Scale,
                new Vector3(full * scale_max_value.X, full * scale_max_value.Y, 1), scale_to_max_time).Ease(Ease.Linear))
            .Then(Tween.To(Node, Props.Scale, new Vector3(full, full, 1), scale_to_one_time).Ease(Ease.Linear));
        // Eases the sequence as a whole. Both parts are linear, so this curve alone shapes the
        // motion.
        up.Ease(curve);
    }
}
