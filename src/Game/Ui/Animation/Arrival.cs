using System.Collections;
using System.Numerics;
using Beaconry.Core;

namespace Beaconry.Ui;

/// <summary>Lets an entry of a list rise to its place, each a moment after the one before. It waits until the screen before clears.</summary>
public sealed class Arrival : Component
{
    [Needed] public Fader shape = null!;

    /// <summary>The entry in its list.</summary>
    [Needed] public Node entry = null!;
    public float rise = 110, seconds = 0.4f, apart = 0.05f;

    /// <summary>Those further behind come together.</summary>
    public int last = 8;

    protected override void OnStarted()
    {
        shape.Alpha = 0;
        StartRoutine(Rise());
    }

    IEnumerator Rise()
    {
        while (PreloadingWindow.Covers || GameCenter.UIManager.GetLayer(UILayer.Loading).GetBelow<LoadingScreen>() is { Covers: true })
            yield return null;
        float after = Math.Min(entry.Index, last) * apart;
        Vector3 rest = Node.LocalPosition;
        Node.LocalPosition = rest - new Vector3(0, rise, 0);
        Tween.To(Node, Props.LocalPosition, rest, seconds).Ease(Ease.OutBack).Delay(after);
        Tween.To(shape, Props.Fade, 1f, seconds / 2).Delay(after);
    }
}
