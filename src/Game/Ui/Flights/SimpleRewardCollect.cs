/*
 * Starts a timed run for each graphic at once and staggers them by delay alone, so Play returns
 * before anything has arrived.
 */
namespace Beaconry.Ui;

/// <summary>Sends several graphics along one curve, one after the other.</summary>
public sealed class SimpleRewardCollect : Component
{
    [Needed] public BezierCurvePath path = null!;
    public float duration = 1, interval;
    public Ease timeCurve = Ease.InOutSine;

    /// <summary>Size along the way.</summary>
    public Curve scaleCurve = new();
    public List<Graphic> graphics = [];

    public void Play()
    {
        for (int i = 0; i < graphics.Count; i++)
        {
            Graphic graphic = graphics[i];
            // The share, already bent by timeCurve, sets both place and size. With an interval of
            // 0.1 the third graphic leaves after 0.2 seconds; each is enabled when its run begins
            // and disabled when it is done.
            Tween.Run(duration, share =>
            {
                graphic.Node.WorldPosition = path.GetPoint((float)share);
                graphic.Node.Scale = new(scaleCurve.At((float)share));
            }).Delay(interval * i).Ease(timeCurve).For(graphic).OnBegin(() => graphic.Enabled = true).OnDone(() => graphic.Enabled = false);
        }
    }
}
