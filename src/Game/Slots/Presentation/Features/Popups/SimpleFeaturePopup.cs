using Beaconry.Ui;

namespace Beaconry.Slots;

public enum AudioClipType { intro, loop, outro }

/// <summary>
/// Comes in, waits for a tap or its time, and goes. It is done with the tap: the machine plays on while the dialog leaves.
/// </summary>
public class SimpleFeaturePopup : FeaturePopup
{
    [Needed] public SkeletonGraphicController skeletonGraphicCtrl = null!;
    public SpineButton? spineButton;
    public string enterAnimName = "enter";
    public string loopAnimName = "loop";
    public string exitAnimName = "exit";
    public Dictionary<AudioClipType, Speaker> popupSourceDic = [];

    /// <summary>Goes by itself after <see cref="autoExitDelay"/> seconds.</summary>
    public bool autoExit = true;
    public float autoExitDelay = 10;

    Routine? leaving;

    public override void Execute()
    {
        TakeParameters(skeletonGraphicCtrl.skeletonGraphic);
        dialog.Active = true;
        PlayOn(Source(AudioClipType.intro), Sounds?.EnterAudio);
        spineButton?.ClickAction = OnTap;
        skeletonGraphicCtrl.EndAction = _ => OnEntered();
        skeletonGraphicCtrl.Play(enterAnimName);
    }

    void OnEntered()
    {
        skeletonGraphicCtrl.EndAction = null;
        if (!HasExit())
        {
            spineButton?.ClickAction = null;
            dialog.Active = false;
            Complete();
            return;
        }
        PlayOn(Source(AudioClipType.loop), Sounds?.LoopAudio, loop: true);
        skeletonGraphicCtrl.Play(loopAnimName, true);
        if (autoExit)
            leaving = GameCoroutine.DelayCall(OnTap, autoExitDelay);
    }

    bool HasExit() => skeletonGraphicCtrl.AnimReferenceMap?.ContainsKey(exitAnimName) == true
        || skeletonGraphicCtrl.skeletonGraphic.Skeleton!.Find(exitAnimName) != null;

    /// <summary>The player goes on, or the time is over.</summary>
    public void OnTap()
    {
        leaving?.Stop();
        leaving = null;
        // Closed meanwhile together with its machine.
        if (!IsAlive || !dialog.Active)
            return;
        spineButton?.ClickAction = null;
        Leave();
        Complete();
    }

    void Leave()
    {
        if (Source(AudioClipType.outro) is { } outro && Sounds?.ExitAudio != null)
        {
            Source(AudioClipType.loop)?.Stop();
            PlayOn(outro, Sounds.ExitAudio);
        }
        skeletonGraphicCtrl.EndAction = _ =>
        {
            skeletonGraphicCtrl.EndAction = null;
            Source(AudioClipType.loop)?.Stop();
            dialog.Active = false;
        };
        skeletonGraphicCtrl.Play(exitAnimName);
    }

    Speaker? Source(AudioClipType type) => popupSourceDic.GetValueOrDefault(type);
}

/// <summary>A prize that the board itself shows already: there is no dialog, and the game goes on at once.</summary>
public sealed class PickJackpotWinPopup : CmdActionMono;
