using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>
/// The reels of one stage in four layers. Symbols rest on the base layer; those that are to stand out are lifted over
/// the others and still belong to their place below.
/// </summary>
public class ReelsController : Component
{
    public List<Graphic> reelBgGraphics = [];

    /// <summary>Of the backgrounds while symbols are dimmed.</summary>
    public Color reelFadeCol = new(0.5f, 0.5f, 0.5f);
    public Graphic? blackMask;
    [Needed] public ReelMatrix reelMatrix = null!;
    [Needed] public ReelMatrix overLayer = null!;
    [Needed] public ReelMatrix winLayer = null!;
    [Needed] public ReelMatrix winOverLayer = null!;
    public HyperEffectController? hyperEffectController;

    /// <summary>One for each reel; they play "Stop" when it comes to rest.</summary>
    public List<SkeletonView> stopLights = [];

    public List<SpineAnimSharedGroup> sharingGroups { get; } = [];
    public Music? backGroundMusic { get; private set; }
    public StageController? stageController { get; internal set; }

    protected override void OnCreated()
    {
        backGroundMusic = Node.Get<Music>();
        foreach (ReelMatrix layer in Layers)
            layer.Init(this);
    }

    IEnumerable<ReelMatrix> Layers => [reelMatrix, overLayer, winLayer, winOverLayer];

    // ---- symbols from layer to layer ----

    public virtual void SetSymbolUp(int reelIdx, int segIdx)
    {
        if (GetSymbol(reelIdx, segIdx) is { } symbol)
            SetToLayer(reelIdx, segIdx, symbol.isOversize ? ReelLayer.WinOverLayer : ReelLayer.WinLayer);
    }

    public virtual void SetSymbolDown(int reelIdx, int segIdx)
    {
        if (GetSymbol(reelIdx, segIdx) is { } symbol)
            SetToLayer(reelIdx, segIdx, symbol.isOversize ? ReelLayer.OverLayer : ReelLayer.BaseLayer);
    }

    public virtual void SetToLayer(int reelIdx, int segIdx, ReelLayer layer)
    {
        switch (layer)
        {
            case ReelLayer.BaseLayer: SetToBaselayer(reelIdx, segIdx); break;
            case ReelLayer.OverLayer: SetToOverlayer(reelIdx, segIdx); break;
            case ReelLayer.WinLayer: SetToWinlayer(reelIdx, segIdx); break;
            case ReelLayer.WinOverLayer: SetToWinOverlayer(reelIdx, segIdx); break;
        }
    }

    /// <summary>A symbol that was moved away stays where it is.</summary>
    public virtual void SetToBaselayer(int reelIdx, int segIdx)
    {
        Segment segment = reelMatrix.SegmentAt(reelIdx, segIdx);
        if (!segment.isFake && segment.symbol is { } symbol && symbol.Node.Parent != symbol.segment!.Node)
            symbol.Node.SetParent(symbol.segment.Node, keepPlace: true);
    }

    public virtual void SetToOverlayer(int reelIdx, int segIdx) => Lift(reelIdx, segIdx, overLayer);
    public virtual void SetToWinlayer(int reelIdx, int segIdx) => Lift(reelIdx, segIdx, winLayer);
    public virtual void SetToWinOverlayer(int reelIdx, int segIdx) => Lift(reelIdx, segIdx, winOverLayer);

    void Lift(int reelIdx, int segIdx, ReelMatrix layer)
    {
        Segment segment = reelMatrix.SegmentAt(reelIdx, segIdx);
        if (segment.isFake || segment.symbol is not { } symbol)
            return;
        symbol.Node.SetParent(layer.reels[reelIdx].segments[segIdx].Node);
        symbol.Node.LocalPosition = default;
    }

    public Symbol? GetSymbol(int reelIdx, int segIndex) => reelMatrix.SegmentAt(reelIdx, segIndex).symbol;

    /// <summary>None while the reel runs and no segment stands in that row.</summary>
    public Segment? GetSegment(int reelIdx, int segIndex) => reelMatrix.reels[reelIdx].segments.Find(segment => segment.segIndex == segIndex);

    // ---- light ----

    public void ShowStop(int reelIdx)
    {
        if (reelIdx < stopLights.Count)
            stopLights[reelIdx].Play("Stop");
    }

    /// <summary>Lit, the lifted symbols stand out against the others; otherwise it is the other way round.</summary>
    public void SetWinSymbolsLight(bool isLight)
    {
        reelMatrix.SetSymbolsGrayDirectly(isLight);
        overLayer.SetSymbolsGrayDirectly(isLight);
        winLayer.SetSymbolsGrayDirectly(!isLight);
        winOverLayer.SetSymbolsGrayDirectly(!isLight);
        SetReelBgColor(reelFadeCol);
    }

    public void SetAllSymbolsLight() => SetAll(false, Color.White);
    public void SetAllSymbolsDark() => SetAll(true, reelFadeCol);

    void SetAll(bool isDark, Color background)
    {
        foreach (ReelMatrix layer in Layers)
            layer.SetSymbolsGrayDirectly(isDark);
        SetReelBgColor(background);
    }

    public void SetReelBgColor(Color c) => reelBgGraphics.ForEach(graphic => graphic.Color = c);

    /// <summary>0 lays the mask under the lifted symbols, 1 over them; any other number leaves it where it is.</summary>
    public void ShowBlackMask(int index)
    {
        if (blackMask == null)
            return;
        blackMask.Enabled = true;
        if (index is not (0 or 1))
            return;
        Node below = (index == 0 ? overLayer : winOverLayer).Node, mask = blackMask.Node;
        if (mask.Parent != below.Parent)
            mask.SetParent(below.Parent, keepPlace: true);
        // Its own place counts while it stands below the layer.
        mask.Index = below.Index + (mask.Index < below.Index ? 0 : 1);
    }

    public void HideBlackMask() => blackMask?.Enabled = false;
}
