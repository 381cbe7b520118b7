using Beaconry.Slots.Contexts;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Shows how many spins of a feature are played, and of how many.</summary>
public abstract class SpinCounter : InstantTask<StageController>
{
    /// <summary>1 for a spin that is about to begin.</summary>
    public int syncOffset;

    /// <summary>Shown in place of the own count; -1 for none.</summary>
    public int overridePlayed = -1, overrideTotal = -1;

    protected override void Run()
    {
        (int played, int total) = Count();
        Agent.slotsWindow.SlotsAppInterface!.SyncFreeSpinsCounter(
            overridePlayed == -1 ? played : overridePlayed,
            overrideTotal == -1 ? total : overrideTotal);
    }

    protected abstract (int Played, int Total) Count();

    protected (int Played, int Total) Of(FeatureSpins? spins) =>
        spins == null ? (0, 0) : ((int)spins.TotalSpins - (int)spins.RemainSpins + syncOffset, (int)spins.TotalSpins);
}

public sealed class SyncFreeSpinCounter : SpinCounter
{
    protected override (int Played, int Total) Count()
    {
        (int played, int total) = Of(Services.slotService.GetFreeSpinContext());
        int picked = Services.slotService.GetPickBonusContext()?.OptionsList
            .SelectMany(tier => tier.list)
            .Where(option => option.ClientCoordinate != null && option.Type == RewardType.FreespinTimes)
            .Sum(option => (int)option.Value) ?? 0;
        return picked >= 1 ? (played + 1, total + picked) : (played, total);
    }
}

/// <summary>Counts respins.</summary>
public sealed class SyncSuperFreeSpinCounter : SpinCounter
{
    protected override (int Played, int Total) Count() => Of(Services.slotService.GetReSpinContext());
}

/// <summary>Adds up what the pick bonus has paid so far.</summary>
public sealed class UpdateWinToPickContext : InstantTask
{
    protected override void Run() => Services.slotService.UpdateCurPickWin();
}

/// <summary>Holds its state until the graph goes on by itself.</summary>
public sealed class SyncPickOptions : GraphAction;
