using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Has the machine's jackpots go on from what the last reply says.</summary>
public sealed class SyncJackpotServerData : GraphAction<StageController>
{
    JackpotSync? _jackpotSync;

    protected override string? OnInit()
    {
        _jackpotSync = Agent.slotsWindow.Node.Get<JackpotSync>();
        return _jackpotSync == null ? $"{Agent.slotsWindow.Node.Name} has no JackpotSync" : null;
    }

    protected override void OnExecute()
    {
        _jackpotSync!.SyncServerData();
        EndAction();
    }
}
