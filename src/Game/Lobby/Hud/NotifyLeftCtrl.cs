using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>The column of notices at the left edge. The player slides it out and in; those that are shown stand one below the other.</summary>
public sealed class NotifyLeftCtrl : Component
{
    const float SlideSeconds = 0.5f, FirstY = -45;

    /// <summary>The places of the notices, and what decides whether each takes one.</summary>
    public List<Node> notifyList = [], viewList = [];
    public Node? notifyBg;
    public Node notifyPanel = null!, notifyBtn = null!;
    public GameButton closeBtn = null!, showBtn = null!;

    /// <summary>Where the column stands: hidden, and shown.</summary>
    public Vector2 notifyPanelRange;

    /// <summary>Where its button stands: with the column shown, and hidden.</summary>
    public Vector2 notifyBtnRange;
    public float spaceY = 180;
    public bool isShowing = true;

    readonly Dictionary<string, string> _traceData = new() { ["show"] = "1" };

    /// <summary>Nothing slides.</summary>
    public bool interactive { get; private set; } = true;

    protected override void OnCreated()
    {
        showBtn.pointClick += OnShow;
        closeBtn.pointClick += OnClose;
    }

    protected override void OnDestroyed()
    {
        showBtn.pointClick -= OnShow;
        closeBtn.pointClick -= OnClose;
    }

    void OnShow(PointerData? click) => Press(true);
    void OnClose(PointerData? click) => Press(false);

    void Press(bool show)
    {
        if (!interactive || isShowing == show)
            return;
        _traceData["show"] = show ? "1" : "0";
        SdkService.TraceData("c_g_ficons", _traceData);
        if (show)
            ShowNotifyPanel();
        else
            HideNotifyPanel();
    }

    public void ShowNotifyPanel()
    {
        if (!interactive || isShowing)
            return;
        SetNotices(true);
        isShowing = true;
        Slide(notifyPanelRange.Y, notifyBtnRange.X, () => { });
    }

    public void HideNotifyPanel()
    {
        if (!interactive || !isShowing)
            return;
        isShowing = false;
        Slide(notifyPanelRange.X, notifyBtnRange.Y, () => SetNotices(false));
        GlobalDispatcher.Dispatch(EventName.UI_SWITCH_NOTIFY_LEFT);
    }

    void Slide(float panel, float button, Action done)
    {
        interactive = false;
        Tween.To(notifyPanel, Props.AnchoredX, panel, SlideSeconds).Ease(Ease.OutCirc);
        Tween.To(notifyBtn, Props.AnchoredX, button, SlideSeconds).Ease(Ease.OutCirc).OnDone(() =>
        {
            interactive = true;
            done();
        });
    }

    void SetNotices(bool active)
    {
        foreach (Node notice in notifyList)
            notice.Active = active;
    }

    protected override void OnFrame()
    {
        int row = 0;
        for (int i = 0; i < viewList.Count; i++)
        {
            if (viewList[i].Active)
                notifyList[i].AnchoredPosition = notifyList[i].AnchoredPosition with { Y = FirstY - spaceY * row++ };
        }
    }
}
