/*
 * Plays the announcement as a chain: Show loads the picture, the answer starts "Intro" and the
 * timer, "Intro" leads into "Loop", and a press or the timer starts "Outro", whose end closes the
 * popup. SlotID must be set before Show, because the picture and the machine to enter are both
 * looked up by it. Close can also come from the base's lobby listener in mid-animation, so it
 * stops the timer and unsubscribes itself.
 */
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>Announces a new machine over the whole screen, and goes by itself after a while.</summary>
public sealed class AppPopUpUnlockFullScreenPopUpMeditor : AppPopUpMeditorBase
{
    const float Patience = 6;

    /// <summary>Has "Intro", whose event "start" makes the buttons work, "Loop" and "Outro".</summary>
    public SkeletonView mainGraphic = null!;
    public Picture img_icon = null!;
    public SpineButton playButton = null!, closeButton = null!;
    public Speaker audio_effect = null!;

    /// <summary>
    /// True while a loaded picture is still to be released. ReleaseIcon clears it, so the outro and
    /// the Close after it release only once.
    /// </summary>
    bool AssetLoadResult;
    Tween delayClose;

    public int SlotID { get; set; }

    public override void InitView(object? initParam)
    {
        base.InitView(initParam);
        SlotID = (int)initParam!;
    }

    public override void Show()
    {
        base.Show();
        mainGraphic.Frozen = true;
        mainGraphic.Completed += OnCompleted;
        mainGraphic.Event += OnEvent;
        img_icon.Node.Active = false;
        // The answer comes for a missing picture too: the intro and the timer start either way,
        // only icon and sound depend on it.
        UnlockIcons.Load(SlotID, img_icon, loaded =>
        {
            AssetLoadResult = loaded;
            mainGraphic.Frozen = false;
            delayClose = Tween.After(Patience, OnCloseClick).For(this);
            mainGraphic.Play("Intro");
            img_icon.Node.Active = loaded;
            if (loaded && audio_effect.Clip is { } clip)
                audio_effect.PlayOnce(clip);
        });
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        if (e.Name != "start")
            return;
        playButton.ClickAction += OnPlayClick;
        closeButton.ClickAction += OnCloseClick;
    }

    void OnCompleted(SkeletonRun run)
    {
        if (run.Animation.Name == "Intro")
            mainGraphic.Play("Loop", loop: true);
        else if (run.Animation.Name == "Outro")
            Close();
    }

    void BeginOutro()
    {
        // With both handlers gone, a second press can't start another outro.
        delayClose.Kill();
        playButton.ClickAction = closeButton.ClickAction = null;
    }

    public void OnCloseClick()
    {
        BeginOutro();
        mainGraphic.Play("Outro");
        ReleaseIcon();
    }

    public void OnPlayClick()
    {
        BeginOutro();
        // OnCompleted closes on the same "Outro"; whichever Close comes second finds isShowing
        // false and sends no second completion event.
        mainGraphic.Play("Outro").Completed += _ => OnEnterGameClick();
    }

    void OnEnterGameClick()
    {
        Close();
        new UnlockedMachine(SlotID).Enter("lvl_up_f");
    }

    public override void Close()
    {
        delayClose.Kill();
        ReleaseIcon();
        mainGraphic.Completed -= OnCompleted;
        mainGraphic.Event -= OnEvent;
        base.Close();
    }

    void ReleaseIcon()
    {
        if (AssetLoadResult)
            UnlockIcons.Release(SlotID);
        AssetLoadResult = false;
    }
}
