namespace Beaconry.Slots.Runtime;

/// <summary>A column of segments. While it runs, the lowest segment goes on at the top.</summary>
public class Reel : Component
{
    public int reelIndex;

    /// <summary>From top to bottom.</summary>
    public List<Segment> segments = [];
    public int numVisible = 3;

    // Out of sight, ready to come in.
    public int numAbove = 1;
    public int numBelow = 1;

    public ReelMatrix? reelMatrix { get; internal set; }

    /// <summary>Place on the strip of the first visible row.</summary>
    public int currentStop { get; set; }

    public virtual void Init(ReelMatrix matrix)
    {
        reelMatrix = matrix;
        segments.ForEach(segment => segment.reel = this);
    }

    protected override void OnDestroyed()
    {
        segments.ForEach(segment => segment.reel = null);
        segments.Clear();
    }
}
