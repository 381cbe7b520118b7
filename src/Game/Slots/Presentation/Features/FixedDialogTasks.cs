using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>The parts of a dialog that a graph task shows by itself.</summary>
public sealed record FixedDialog(Node dialog, SkeletonGraphicController ctrl, SpineButton? spineButton, TextRolling? txt)
{
    /// <summary>None when the machine lacks it.</summary>
    public static FixedDialog? Of(Node? dialog, SkeletonGraphicController? ctrl, SpineButton? spineButton, TextRolling? txt) =>
        dialog != null && ctrl != null ? new(dialog, ctrl, spineButton, txt) : null;
}

/// <summary>
/// Shows one of the machine's fixed dialogs. A tap, accepted from the first moment on, ends the task;
/// the dialog goes while the machine plays on.
/// </summary>
public abstract class FixedDialogTask : GraphAction<StageController>
{
    protected FixedDialog Dialog { get; private set; } = null!;
    protected SkeletonGraphicController Ctrl => Dialog.ctrl;

    protected override string? OnInit()
    {
        Dialog = Find(Agent.slotsWindow.popUpController)!;
        return Dialog == null ? "the machine has no such dialog" : null;
    }

    protected abstract FixedDialog? Find(PopUpController host);
    protected virtual ulong Count() => 0;

    protected override void OnExecute()
    {
        Dialog.txt?.SetTo(Count());
        Dialog.dialog.Active = true;
        Ctrl.EndAction = OnEntered;
        Ctrl.Play("enter");
        Dialog.spineButton?.ClickAction = Exit;
    }

    protected virtual void OnEntered(string animation)
    {
        Ctrl.EndAction = null;
        Ctrl.Play("loop", true);
    }

    /// <summary>Ends the task and sends the dialog away.</summary>
    protected void Exit()
    {
        Dialog.spineButton?.ClickAction = null;
        EndAction();
        HideAfterExit(null);
    }

    protected void HideAfterExit(Action? gone)
    {
        Ctrl.EndAction = _ =>
        {
            Ctrl.EndAction = null;
            Dialog.dialog.Active = false;
            gone?.Invoke();
        };
        Ctrl.Play("exit");
    }

    protected override void OnStop() => Ctrl.StartAction = Ctrl.EndAction = null;
}

public class ShowFreeEnterDialog : FixedDialogTask
{
    protected override FixedDialog? Find(PopUpController host) => FixedDialog.Of(host.freeEnterDialog, host.freeEnterCtrl, host.freeEnterSpineButton, host.freeEnterTxt);
    protected override ulong Count() => FeatureCounts.WonFreeSpins();
}

/// <summary>Machines without a jackpot dialog of their own use that of the free spins.</summary>
public sealed class ShowJackpotDialog : ShowFreeEnterDialog;

public sealed class ShowFreeExitDialog : FixedDialogTask
{
    protected override FixedDialog? Find(PopUpController host) => FixedDialog.Of(host.freeExitDialog, host.freeExitCtrl, host.freeExitSpineButton, host.freeExitTxt);
    protected override ulong Count() => Services.slotService.SingleBetWin;
}

public sealed class ShowPickEnterDialog : FixedDialogTask
{
    protected override FixedDialog? Find(PopUpController host) => FixedDialog.Of(host.pickEnterDialog, host.pickEnterCtrl, host.pickEnterSpineButton, null);
}

/// <summary>The bonus's win. On demand it goes by itself.</summary>
public sealed class ShowPickExitDialog : FixedDialogTask
{
    public Var<int> skinIndex;
    public bool isAutoHide;
    public float delayAutoHide = 5;
    public float delayHideAfterClick = 0.5f;

    // Moments of the task; 0 while they have not come.
    float tapped, looping;

    protected override FixedDialog? Find(PopUpController host) => FixedDialog.Of(host.pickExitDialog, host.pickExitCtrl, host.pickExitSpineButton, host.pickExitTxt);
    protected override ulong Count() => Services.slotService.GetPickBonusContext()!.Win;

    protected override void OnExecute()
    {
        tapped = looping = 0;
        SkeletonView skeleton = Ctrl.skeletonGraphic;
        if (!skinIndex.IsNone)
            skeleton.SkinIndex = skinIndex.Value;
        skeleton.Clear();
        skeleton.Reset();
        base.OnExecute();
        Dialog.spineButton?.ClickAction = null;
    }

    protected override void OnEntered(string animation)
    {
        base.OnEntered(animation);
        Dialog.spineButton?.ClickAction = OnTap;
        if (isAutoHide)
            looping = Elapsed;
    }

    void OnTap()
    {
        Dialog.spineButton!.ClickAction = null;
        if (isAutoHide)
            tapped = Elapsed;
        else
            Exit();
    }

    protected override void OnUpdate()
    {
        if (!isAutoHide)
            return;
        if (tapped > 0 ? Elapsed - tapped > delayHideAfterClick : looping > 0 && Elapsed - looping > delayAutoHide)
            Exit();
    }
}

/// <summary>More free spins: shown for a moment, without a button.</summary>
public sealed class ShowRetriggerDialog : FixedDialogTask
{
    /// <summary>Skins by the number of spins from which on they are worn.</summary>
    public Dictionary<int, int> skinDic = [];

    protected override FixedDialog? Find(PopUpController host) => FixedDialog.Of(host.retriggerDialog, host.retriggerCtrl, null, host.retriggerTxt);
    protected override ulong Count() => FeatureCounts.WonFreeSpins();

    protected override void OnExecute()
    {
        if (skinDic.Count > 0)
        {
            Ctrl.skeletonGraphic.SkinIndex = SkinFor((int)Count());
            Ctrl.skeletonGraphic.Reset(slotsOnly: true);
        }
        base.OnExecute();
    }

    int SkinFor(int spins)
    {
        int[] thresholds = [.. skinDic.Keys.Order()];
        return skinDic[thresholds.LastOrDefault(threshold => threshold <= spins, thresholds[0])];
    }

    protected override void OnEntered(string animation)
    {
        base.OnEntered(animation);
        GameCoroutine.DelayCallSec(() =>
        {
            if (IsRunning)
                HideAfterExit(() => EndAction());
        }, 1);
    }

    // Nothing else closes it when the machine has gone on before its time.
    protected override void OnStop()
    {
        base.OnStop();
        if (Dialog.dialog.Active)
            HideAfterExit(null);
    }
}
