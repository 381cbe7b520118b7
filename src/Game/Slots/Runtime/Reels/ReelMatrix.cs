/*
 * Colours, shows and hides the symbols of one layer of reels. Colour reaches them in two ways: the
 * direct methods search the nodes below each segment on every call, while the cached ones go
 * through lists that UpdateAllGraphics filled. It has to run before the cached methods and again
 * once symbols have moved, or they colour what stood there earlier. Showing and hiding goes by the
 * symbol each segment holds instead.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>One layer of reels. The base layer holds all segments; the upper ones a place for each row that shows.</summary>
public class ReelMatrix : Component
{
    public List<Reel> reels = [];

    /// <summary>Of dimmed symbols.</summary>
    public Color maskColor = new(0.3019608f, 0.3019608f, 0.3019608f);

    /// <summary>
    /// By reel, then by position in the reel's segments from the top, rows above the window
    /// included. With numAbove at 1, the first visible row is position 1.
    /// </summary>
    readonly List<List<List<Graphic>>> _graphics = [];
    readonly List<Graphic> found = [];

    /// <summary>
    /// Null until the controller's OnCreated calls Init.
    /// </summary>
    public ReelsController? reelsController { get; private set; }

    protected override void OnCreated() => InitReels();

    /// <summary>
    /// Each reel links itself to this layer and its segments to itself; Segment.IsVisible and
    /// SymbolInfo rely on that link.
    /// </summary>
    protected virtual void InitReels() => reels.ForEach(reel => reel.Init(this));

    public void Init(ReelsController controller) => reelsController = controller;

    /// <summary>By the row, whether above, in or below the window.</summary>
    public Segment SegmentAt(int reelIdx, int row) => reels[reelIdx].segments[reels[reelIdx].numAbove + row];

    // ---- colours, found afresh ----

    public void SetSymbolsGrayDirectly(bool isGray) => SetSymbolColorDirectly(isGray ? maskColor : Color.White);

    public void SetSymbolColorDirectly(Color c)
    {
        foreach (Reel reel in reels)
        {
            // Goes by node, so a lifted symbol takes the colour of the layer it hangs in, not that
            // of its own segment.
            foreach (Segment segment in reel.segments)
            {
                found.Clear();
                segment.Node.GetAllBelow(found, inactiveToo: true);
                foreach (Graphic graphic in found)
                    graphic.Color = c;
            }
        }
    }

    // ---- colours of what the cache held when it was last rebuilt ----

    public void UpdateAllGraphics()
    {
        // Lists are only added, so later rebuilds reuse them.
        while (_graphics.Count < reels.Count)
            _graphics.Add([]);
        for (int reel = 0; reel < reels.Count; reel++)
        {
            List<Segment> segments = reels[reel].segments;
            while (_graphics[reel].Count < segments.Count)
                _graphics[reel].Add([]);
            for (int position = 0; position < segments.Count; position++)
            {
                _graphics[reel][position].Clear();
                segments[position].Node.GetAllBelow(_graphics[reel][position], inactiveToo: true);
            }
        }
    }

    public void SetSymbolsGrayCached(bool isGray) => SetSymbolsColorCached(isGray ? maskColor : Color.White);
    public void SetSymbolsGrayCached(IEnumerable<Cell> segments, bool isGray) => SetSymbolsColorCached(segments, isGray ? maskColor : Color.White);
    public void SetSymbolsColorCached(Color c) => SetSymbolsColorCached(c, []);

    /// <param name="segments">Reels with positions in their lists of segments.</param>
    /// <param name="c">The new colour.</param>
    public virtual void SetSymbolsColorCached(IEnumerable<Cell> segments, Color c)
    {
        // A cell outside the cache throws, as does every cell before the first rebuild.
        foreach (Cell cell in segments)
        {
            foreach (Graphic graphic in _graphics[cell.Reel][cell.Row])
                graphic.Color = c;
        }
    }

    public virtual void SetSymbolsColorCached(Color c, IReadOnlyCollection<Cell> except)
    {
        for (int reel = 0; reel < _graphics.Count; reel++)
        {
            for (int position = 0; position < _graphics[reel].Count; position++)
            {
                // Leaves the excepted cells as they are: (2, 1) spares the second segment from the
                // top on the third reel.
                if (except.Count > 0 && except.Contains(new(reel, position)))
                    continue;
                foreach (Graphic graphic in _graphics[reel][position])
                    graphic.Color = c;
            }
        }
    }

    // ---- all symbols ----

    public List<Segment> GetAllSymbols(Predicate<Segment> filter) =>
        [.. reels.SelectMany(reel => reel.segments).Where(segment => filter(segment))];

    public void HideAllSymbols() => SetAllActive(false);
    public void ShowAllSymbols() => SetAllActive(true);

    void SetAllActive(bool active)
    {
        // Lifting changes only the parent node, so the base layer switches its lifted symbols too.
        foreach (Segment segment in reels.SelectMany(reel => reel.segments))
            segment.symbol?.Node.Active = active;
    }

    protected override void OnDestroyed()
    {
        foreach (Reel reel in reels)
            reel.reelMatrix = null;
        reels.Clear();
    }
}

/// <summary>A layer whose reels are of a class of their own.</summary>
public sealed class ReelMatrix<T>(ReelMatrix agent) where T : Reel
{
    public ReelMatrix agent => agent;
    /// <summary>
    /// A copy made once: reels added to the layer later are missing here, and a reel that is not a
    /// T throws.
    /// </summary>
    public List<T> Reels { get; } = agent.reels.ConvertAll(reel => (T)reel);

    public static explicit operator ReelMatrix<T>(ReelMatrix layer) => new(layer);
}
