namespace Beaconry.Slots.Runtime;

/// <summary>Tells the game around the machine that it waits for a spin.</summary>
public sealed class ReelIdle : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        Agent.slotsWindow.SlotsAppInterface!.Idle();
        EndAction();
    }
}
