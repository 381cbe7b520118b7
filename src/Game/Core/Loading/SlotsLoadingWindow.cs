using System.Globalization;
using Beaconry.Ui;

namespace Beaconry.Core;

/// <summary>The loading screen of one machine, with music, progress and a way back.</summary>
public sealed class SlotsLoadingWindow : LoadingScreen
{
    public Node progressBar = null!;

    /// <summary>The bar's width at 0 and at 100 %.</summary>
    public System.Numerics.Vector2 barWidth;
    public Label? text;
    public GameButton? backBtn;
    public Music? music;

    /// <summary>
    /// What the machine is made of, drawn over the screen: "Away" opens this window and "Across" ends it. An event
    /// "covered" in both tells when nothing else is to be seen.
    /// </summary>
    public SkeletonView? curtain;

    /// <summary>Seconds for which the curtain stays shut: a machine that is ready by then needs no loading screen.</summary>
    public float patience = 0.35f;

    float percent;
    bool isOpening, isLeaving, isHidden;
    Action? left;

    protected override void OnCreated()
    {
        curtain?.Event += OnCurtainEvent;
        curtain?.Completed += OnCurtainCompleted;
    }

    protected override void OnWindowOpen()
    {
        PlayMusic();
        base.OnWindowOpen();
        (isOpening, isLeaving) = (true, false);
        Hide(false);
        Draw("Away");
        backBtn?.pointClick += OnBackClick;
        SetWidth(barWidth.X);
    }

    protected override void OnWindowClose()
    {
        if (fadeOut)
            StopMusic();
        base.OnWindowClose();
        backBtn?.pointClick -= OnBackClick;
    }

    public void PlayMusic() => music?.FadeIn(0.5f).Ease(Ease.Linear);
    public void StopMusic() => music?.FadeOut(1).Ease(Ease.Linear);

    public override void ShowBackBtn(bool show) => backBtn?.SetActive(show);

    public override void SetProgress(float p)
    {
        percent = p;
        if (p > 0.9f)
            ShowBackBtn(false);
    }

    public override void OnBackClick(PointerData? data)
    {
        SdkService.TraceData("c_g_preload_back", new() { ["game_id"] = $"{Services.slotService.CurThemeTable?.ID}" });
        base.OnBackClick(data);
    }

    // The bar follows by a tenth of its way per frame, but goes back at once.
    protected override void OnFrame()
    {
        float target = float.Lerp(barWidth.X, barWidth.Y, percent), width = progressBar.Size.X;
        SetWidth(width <= target ? width + (target - width) * 0.1f : target);
    }

    void SetWidth(float width)
    {
        progressBar.Size = progressBar.Size with { X = width };
        float share = (width - barWidth.X) / (barWidth.Y - barWidth.X);
        text?.Text = string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(share * 100):0}%");
    }

    public override void Close(Action? complete = null)
    {
        GlobalDispatcher.Dispatch(EventName.SLOTS_LOADING_VIEW_CLOSE);
        StopMusic();
        if (curtain == null || !fadeOut)
        {
            base.Close(complete);
            return;
        }
        (isLeaving, left) = (true, complete);
        if (curtain.Frozen)
            OpenCurtain();
        else if (!isOpening)
            Draw("Across");
    }

    /// <summary>Moves the curtain, with its own sound if it has one.</summary>
    void Draw(string way)
    {
        curtain?.Play(way);
        curtain?.Node.Get<Speaker>()?.Play();
    }

    void OnCurtainEvent(SkeletonRun run, SkeletonEvent told)
    {
        if (told.Name != "covered")
            return;
        if (isLeaving)
            Hide(true);
        else
        {
            curtain!.Frozen = true;
            Tween.After(patience, OpenCurtain).For(this);
        }
    }

    void OpenCurtain()
    {
        curtain!.Frozen = false;
        if (isLeaving)
            Hide(true);
    }

    void OnCurtainCompleted(SkeletonRun run)
    {
        isOpening = false;
        if (!isLeaving)
            return;
        if (!isHidden)
        {
            Draw("Across");
            return;
        }
        CloseWindow();
        left?.Invoke();
    }

    /// <summary>Leaves only the curtain.</summary>
    void Hide(bool hide)
    {
        isHidden = hide;
        if (curtain == null)
            return;
        foreach (Node child in Node.Children)
            if (child != curtain.Node && child != backBtn?.Node)
                child.Active = !hide;
    }
}
