namespace Beaconry.Slots;

/// <summary>Chooses the machine's set of paylines.</summary>
public sealed class SetWinLines : GraphAction
{
    public int winLineIndex;

    protected override void OnExecute()
    {
        Services.slotService.SlotsTable.CurrentWinLineConfigIndex = winLineIndex;
        EndAction();
    }
}

/// <summary>Holds the state until the graph leaves it.</summary>
public sealed class PostWincycle : GraphAction;
