using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Shows a machine's feature dialogs. Each kind is a command that is done when the player goes on.</summary>
public sealed class PopUpController : Component
{
    public Dictionary<FeaturePopupType, CmdActionMono> featurePopupMap = [];

    /// <summary>Transitions from one stage to another.</summary>
    public TimeLineController? fadeToOtherTL;

    // The parts of dialogs that tasks of their own drive.
    public SkeletonGraphicController? freeEnterCtrl, freeExitCtrl, retriggerCtrl, pickEnterCtrl, pickExitCtrl;
    public SpineButton? freeEnterSpineButton, freeExitSpineButton, pickEnterSpineButton, pickExitSpineButton;
    public TextRolling? freeEnterTxt, freeExitTxt, retriggerTxt, pickExitTxt;
    public Node? freeEnterDialog, freeExitDialog, retriggerDialog, pickEnterDialog, pickExitDialog;

    public SlotsWindow SlotsWindow { get; set; } = null!;

    protected override void OnStarted()
    {
        foreach (Node child in Node.Children)
            child.Find("dialog")?.Active = false;
    }

    /// <param name="count">The number that the dialog shows.</param>
    /// <param name="skin">Index of the skeleton's skin; -1 keeps the present one.</param>
    /// <param name="callback">When the player goes on; the dialog may still be on its way out.</param>
    public void ShowFeaturePopup(FeaturePopupType type, ulong count, int skin, Action? callback)
    {
        if (!featurePopupMap.TryGetValue(type, out CmdActionMono? popup))
        {
            // Whoever waits for the dialog must go on without it.
            Game.Log.Error($"{SlotsWindow.Node.Name} has no dialog for {type}");
            callback?.Invoke();
            return;
        }
        var parameters = new Dictionary<string, object> { ["Count"] = count, ["Skin"] = skin };
        if (SlotsWindow.audioSettings?.TransitionSettings?.Audios.GetValueOrDefault(type) is { } audio)
            parameters["Audio"] = audio;
        popup.param = parameters;
        popup.complete += _ =>
        {
            popup.complete = null;
            callback?.Invoke();
        };
        popup.Execute();
    }
}
