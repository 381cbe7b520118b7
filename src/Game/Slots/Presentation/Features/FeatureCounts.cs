using Beaconry.Slots.Contexts;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>The numbers that feature dialogs show.</summary>
static class FeatureCounts
{
    static SlotsService Slots => Services.slotService;

    /// <summary>Free spins won by the spin that is shown; 0 without any.</summary>
    public static ulong WonFreeSpins() =>
        (ulong)(Slots.GetOutcomeList()?.OfType<FreeSpinOutcome>().Sum(outcome => outcome.NumOfSpins) ?? 0);

    public static ulong WonRespins() =>
        (ulong)(Slots.GetOutcomeList()?.OfType<ReSpinOutcome>().Sum(outcome => outcome.NumOfSpins) ?? 0);

    public static ulong WonJackpots(int level) =>
        Slots.GetOutcomeList()?.OfType<JackpotOutcome>().Where(jackpot => jackpot.Level == level)
            .Aggregate(0ul, (sum, jackpot) => sum + jackpot.Win) ?? 0;

    /// <summary>What the last pick opened.</summary>
    public static PickOption LastPicked()
    {
        PickBonusContext context = Slots.GetPickBonusContext()!;
        return context.OptionsList[context.LastPick!.Key].list[context.LastPick.Value];
    }
}
