using System.Globalization;
using System.Numerics;

namespace Beaconry.Lobby;

/// <summary>One long page in sections. The button of the section in view is highlighted, and each button leads to its section.</summary>
public sealed class GameRulesCtrl : Component
{
    const float JumpSeconds = 0.2f, LayoutDelay = 0.1f;

    public ScrollView scrollRect = null!;

    /// <summary>Pieces that darken what lies behind.</summary>
    public List<Graphic> bgGraphics = [];
    public float bgAlpha = 0.5f;

    /// <summary>One for each section, with the mark that it is the chosen one.</summary>
    public List<Graphic> btns = [];
    public List<Node> pitchOnGos = [];

    /// <summary>The sections from top to bottom.</summary>
    public List<Node> items = [];
    public bool isPortrait;

    /// <summary>Keeps its height at the top of an upright page.</summary>
    public Node? topTran;

    /// <summary>Reports every place of the page, to find out where sections begin.</summary>
    public bool OpenLog;
    public Color normalColor = Color.White, targetColor = Color.White;

    /// <summary>Where each section begins and ends, as places of the scroll view; computed.</summary>
    public List<Vector2> rulesConfs { get; } = [];
    public int unit = 1000;
    public Vector2 CanvasRefResolution = new(2436, 1125);
    public float CanvasMatch;
    public Canvas? canvasScaler;

    bool btnCanClick;
    Vector2 fitted;

    protected override void OnEnabled()
    {
        foreach (Graphic graphic in bgGraphics)
            graphic.Color = Color.Black.WithAlpha(bgAlpha);
        fitted = default;
        Utilities.DelayCall(this, LayoutDelay, InitScorllHeight);
        btnCanClick = true;
        Highlight(0);
        scrollRect.Changed += ValueChange;
    }

    protected override void OnDisabled() => scrollRect.Changed -= ValueChange;

    // The window may change its size while the page is open.
    protected override void OnLateFrame()
    {
        if (fitted != default && fitted != Game.Host.Screen)
            InitScorllHeight();
    }

    /// <summary>Spans the screen's width and height, whatever its shape, and finds where the sections lie.</summary>
    void InitScorllHeight()
    {
        canvasScaler ??= Game.FindTagged("Root")?.GetBelow<Canvas>();
        if (canvasScaler != null)
            (CanvasRefResolution, CanvasMatch) = (canvasScaler.Reference, canvasScaler.Match);
        Game.Log.Info(string.Create(CultureInfo.InvariantCulture, $"  current GameRule CanvasMatch is {CanvasMatch}"));

        Vector2 screen = fitted = Game.Host.Screen, wanted = CanvasRefResolution / screen;
        float unitsPerPixel = MathF.Pow(2, float.Lerp(MathF.Log2(wanted.X), MathF.Log2(wanted.Y), CanvasMatch));
        float scale = unitsPerPixel * screen.X / Node.Size.X;
        Node.Scale = new(scale, scale, Node.Scale.Z);
        float whole = unitsPerPixel * screen.Y / scale, height = whole - (isPortrait && topTran != null ? topTran.Size.Y : 0);
        Node.Size = new(Node.Size.X, whole);
        Node view = scrollRect.Node;
        view.Size = new(view.Size.X, height);

        rulesConfs.Clear();
        float hidden = scrollRect.Content!.Rect.Height - height, top = 1;
        foreach (Node item in items)
        {
            float bottom = hidden > 0 ? Math.Max(0, top - item.Rect.Height / hidden) : 0;
            rulesConfs.Add(new(top, bottom));
            top = bottom;
        }
    }

    void ValueChange(Vector2 place)
    {
        if (OpenLog)
            SdkService.LogError(place.Y.ToString(CultureInfo.InvariantCulture));
        if (place.Y <= 1 && rulesConfs.Count > 0)
            Highlight(SectionAt((int)(place.Y * unit)));
    }

    int SectionAt(int place)
    {
        int section = rulesConfs.FindIndex(conf => (int)(conf.X * unit) >= place && (int)(conf.Y * unit) < place);
        return section < 0 && rulesConfs.Count > 0 && place <= (int)(rulesConfs[^1].Y * unit) ? rulesConfs.Count - 1 : section;
    }

    void Highlight(int section)
    {
        for (int i = 0; i < btns.Count; i++)
        {
            btns[i].Color = i == section ? targetColor : normalColor;
            pitchOnGos[i].Active = i == section;
        }
    }

    /// <summary>Leads to a section.</summary>
    public void SetRectPos(int idx)
    {
        if (!btnCanClick || idx >= rulesConfs.Count)
            return;
        btnCanClick = false;
        Tween.To(scrollRect, Props.Scroll, new Vector2(0, rulesConfs[idx].X), JumpSeconds).Ease(Ease.Linear).For(this).OnDone(() => btnCanClick = true);
    }
}
