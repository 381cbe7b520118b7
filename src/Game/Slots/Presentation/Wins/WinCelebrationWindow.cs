using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>
/// Celebrates a big, huge or mega win over the whole screen. It stays open between two wins, empty; whoever opened it
/// finds <see cref="ShowCelebration"/> under value 0.
/// </summary>
public sealed class WinCelebrationWindow : UIWindow
{
    const string _landscapeAnimName = "win_landscape", _portraitAnimName = "win_portrait";

    /// <summary>Before this moment of the animation a tap does nothing: it was meant for the spin.</summary>
    const float SkippableFrom = 2;

    [Needed] public Node view = null!;

    /// <summary>Keeps taps off the machine while something is celebrated.</summary>
    [Needed] public UIRaycastArea area = null!;

    /// <summary>Celebrates over a still picture of the screen.</summary>
    public bool useCapture;
    public Picture? capture;

    public int maxFontSize = 150;
    [Needed] public SkeletonView bigWinAnim = null!, hugeWinAnim = null!, megaWinAnim = null!;

    /// <summary>All particles on and below the node.</summary>
    public Node? bigWinParticle, hugeWinParticle, megaWinParticle;
    [Needed] public TextRolling bigWinRolling = null!, hugeWinRolling = null!, megaWinRolling = null!;
    [Needed] public AppBigWinSettings settings = null!;
    [Needed] public Speaker audioSource = null!;

    readonly List<Particles> systems = [];
    Action? callback;
    SkeletonView? target;
    SkeletonRun? run;
    BigWin? tier;
    Routine? rollup;
    ulong _win;
    IReadOnlyCollection<string>? cullingMask;

    TextRolling Rolling => tier?.Kind switch { BigWinKind.Mega => megaWinRolling, BigWinKind.Huge => hugeWinRolling, _ => bigWinRolling };
    Node? Group => tier?.Kind switch { BigWinKind.Mega => megaWinParticle, BigWinKind.Huge => hugeWinParticle, _ => bigWinParticle };

    protected override void OnCreated()
    {
        if (useCapture)
            capture?.Visible = false;
        Hide();
    }

    protected override void OnWindowOpen()
    {
        GlobalDispatcher.AddListener<bool>(EventName.SCREEN_CHANGE, OnScreenChange);
        ValueInput[0] = (Action<ulong, double, Action?>)ShowCelebration;
    }

    protected override void OnWindowClose()
    {
        GlobalDispatcher.RmvListener<bool>(EventName.SCREEN_CHANGE, OnScreenChange);
        ValueInput.Clear();
        if (target != null)
            OnScreenChange(false);
    }

    /// <summary>Calls <paramref name="complete"/> once, when the number stands: after its roll or a skip.</summary>
    public void ShowCelebration(ulong win, double ratio, Action? complete = null)
    {
        // The next big win may come while the last one's light is still fading.
        if (target != null)
            ShowWinEnd(run);
        area.Enabled = true;
        _win = win;
        if (useCapture && capture != null)
        {
            capture.Sprite = new(GameCenter.UIManager.GetScreenShot(!Game.Host.Portrait));
            cullingMask = GameCenter.UIManager.canvas.ShownLayers;
        }
        tier = settings.Find(ratio);
        if (tier == null)
        {
            area.Enabled = false;
            return;
        }

        callback = complete;
        target = tier.Kind switch { BigWinKind.Mega => megaWinAnim, BigWinKind.Huge => hugeWinAnim, _ => bigWinAnim };
        Rolling.Node.Scale = Vector3.Zero;
        Begin();
        if (tier.Clip != null)
            audioSource.PlayOnce(tier.Clip);
        Emit(true);
        foreach (Particles system in systems)
        {
            Clear(system);
            system.Play(false);
        }
        Prepare(Rolling);
        rollup = GameCoroutine.DelayCall(Roll, tier.Delay);
    }

    void Begin()
    {
        target!.Node.Active = true;
        if (useCapture && capture != null)
        {
            capture.Visible = true;
            GameCenter.UIManager.canvas.ShownLayers = [Node.Layer, GameCenter.UIManager.canvas.Node.Layer];
        }
        bool isPortrait = Game.Host.Portrait;
        view.Scale = isPortrait ? new(0.75f, 0.75f, 1) : Vector3.One;
        view.AnchoredPosition = isPortrait ? new(view.AnchoredPosition.X, 100) : Vector2.Zero;
        run = target.Play(isPortrait ? _portraitAnimName : _landscapeAnimName);
        run.Completed += ShowWinEnd;
    }

    /// <summary>The size is that of the whole win, so that the rolling number never changes it.</summary>
    void Prepare(TextRolling rolling)
    {
        rolling.SetTo(_win);
        Label label = rolling.text!;
        int size = Math.Min((int)(label.Node.Rect.Width / label.PreferredSize.X * label.FontSize) - 1, maxFontSize);
        Fix(label);
        Fix(rolling.textMesh);
        Show(rolling, false);

        void Fix(Label? part)
        {
            part?.BestFit = false;
            part?.FontSize = size;
        }
    }

    void Roll()
    {
        TextRolling rolling = Rolling;
        if (target != null)
            Show(rolling, true);
        rolling.SetTo(0ul);
        rolling.CompleteCallBack = Complete;
        rolling.RollTo(_win, tier!.RollupDuration);
        audioSource.Clip = tier.RollupClip;
        audioSource.Time = 0;
        audioSource.Play();
    }

    void Complete()
    {
        Action? pending = callback;
        callback = null;
        pending?.Invoke();
    }

    /// <summary>The player has seen enough of the rolling number.</summary>
    public void OnAnimationClick()
    {
        if (target == null || run == null || tier == null || run.Time <= SkippableFrom || run.Time >= tier.EndTime)
            return;
        run.Time = tier.EndTime;
        rollup?.Stop();
        Rolling.Stop();
        Rolling.CompleteCallBack = null;
        Rolling.SetTo(_win);
        Show(Rolling, true);
        audioSource.Time = tier.RollupEndTime;
        Emit(false);
        Complete();
    }

    void Emit(bool on)
    {
        systems.Clear();
        Group?.GetAllBelow(systems);
        foreach (Particles system in systems)
            system.Emits = on;
    }

    void ShowWinEnd(SkeletonRun? track)
    {
        run?.Completed -= ShowWinEnd;
        target?.Clear(0);
        OnStop();
    }

    void OnStop()
    {
        Hide();
        if (!useCapture || capture == null)
            return;
        capture.Visible = false;
        capture.Sprite = null;
        GameCenter.UIManager.canvas.ShownLayers = cullingMask;
    }

    void Hide()
    {
        foreach (SkeletonView anim in new[] { bigWinAnim, hugeWinAnim, megaWinAnim })
            anim.Node.Active = false;
        foreach (TextRolling rolling in new[] { bigWinRolling, hugeWinRolling, megaWinRolling })
            Show(rolling, false);
        area.Enabled = false;
        target = null;
        run = null;
    }

    static void Show(TextRolling rolling, bool on)
    {
        rolling.text?.Visible = on;
        rolling.textMesh?.Visible = on;
    }

    /// <summary>A turned screen ends the picture at once. The number rolls on, unseen, and completes.</summary>
    void OnScreenChange(bool isPortrait)
    {
        foreach (Node? group in new[] { bigWinParticle, hugeWinParticle, megaWinParticle })
        {
            systems.Clear();
            group?.GetAllBelow(systems);
            systems.ForEach(Clear);
        }
        ShowWinEnd(run);
    }

    static void Clear(Particles system)
    {
        system.Stop(false);
        system.Clear();
    }
}
