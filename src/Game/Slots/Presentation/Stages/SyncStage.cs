/*
 * Completes a change of stage within one call of OnExecute. Tell picks the app's callback from the
 * pair of the window's current stage and the new one, then hands the new stage to the window.
 * Place hangs the shared objects below nodes of the target stage. Each half has its own flag and
 * runs without the other.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Tells the game around the machine which stage is shown now, and brings the shared objects over to it.</summary>
public sealed class SyncStage : GraphAction<StageController>
{
    public Stage Stage = Stage.Base;

    /// <summary>Where the shared objects hang; unspecified for <see cref="Stage"/>.</summary>
    public Stage shardObjectStage;
    public bool isSyncStage = true;
    public bool isShardedContianer = true;

    protected override void OnExecute()
    {
        SlotsWindow window = Agent.slotsWindow;
        if (isSyncStage)
            Tell(window, window.SlotsAppInterface!);
        if (isShardedContianer && window.SharedObjectContainer is { } container)
            Place(window, container, shardObjectStage == Stage.Unspecified ? Stage : shardObjectStage);
        EndAction();
    }

    void Tell(SlotsWindow window, ISlotsToApp app)
    {
        if (window.CurStage == Stage.Unspecified && Stage == Stage.Base)
            app.HideWinMeter();
        // The old stage has to be read here, before window.SyncStage gets the new one. The pair
        // tells leaving from entering: Picker to Freespin is PickExitEnd, not FreeEnterEnd. A pair
        // without a case, such as Base to Base, makes no call here.
        switch (window.CurStage, Stage)
        {
            case (Stage.Unspecified or Stage.Base or Stage.Freespin, Stage.Picker): app.PickEnterEnd(); break;
            case (Stage.Base, Stage.Freespin): app.FreeEnterEnd(); break;
            case (Stage.Base or Stage.Freespin, Stage.Respin): app.ReSpinEnterEnd(); break;
            case (Stage.Freespin, Stage.Base): app.FreeExitEnd(); break;
            case (Stage.Picker, Stage.Base or Stage.Freespin or Stage.Respin): app.PickExitEnd(); break;
            case (Stage.Respin, Stage.Base or Stage.Freespin): app.ReSpinExitEnd(); break;
        }
        window.SyncStage(Stage);
    }

    static void Place(SlotsWindow window, SharedObjectContainer container, Stage stage)
    {
        if (!window.stageCtrls.TryGetValue(stage, out StageController? controller))
            return;
        foreach (SharedObject shared in container.SharedObjectList)
        {
            // An object that names no node for this stage, or whose name yields none on the
            // blackboard, is hidden and keeps its old parent.
            Node? place = shared.SiblingByStage.TryGetValue(stage, out string? name) ? controller.blackboard.Get<Node>(name) : null;
            shared.Node.Active = place != null;
            if (place != null)
                shared.Node.SetParent(place);
        }
    }
}
