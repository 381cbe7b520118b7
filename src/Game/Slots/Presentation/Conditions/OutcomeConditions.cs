using Beaconry.Slots.Outcomes;

namespace Beaconry.Slots;

// About what the shown record has won.

/// <summary>Also tells what the outcomes of these kinds won together.</summary>
public sealed class HasOutCome : GraphCondition
{
    public OutcomeTypes outcomeType;
    public Var<ulong> winResult;

    protected override bool Check()
    {
        bool found = Outcome.ContainsOutcome(outcomeType, Services.slotService.GetOutcomeList() ?? [], out ulong win);
        if (!winResult.IsNone)
            winResult.Value = win;
        return found;
    }
}

/// <summary>Also tells how many free spins were won.</summary>
public sealed class IsFreeSpinTriggered : GraphCondition
{
    public Var<ulong> outputNumber;

    protected override bool Check()
    {
        ulong spins = 0;
        foreach (Outcome outcome in Services.slotService.GetOutcomeList() ?? [])
            spins += (outcome as FreeSpinOutcome)?.NumOfSpins ?? 0;
        if (outputNumber.IsBound)
            outputNumber.Value = spins;
        return spins != 0;
    }
}

public sealed class IsReSpinTriggered : GraphCondition
{
    protected override bool Check() => Services.slotService.GetOutcomeList()?.Exists(outcome => outcome is ReSpinOutcome) ?? false;
}

/// <summary>Whether one of these jackpots was won; 0 is the smallest.</summary>
public sealed class CheckJackpotWin : GraphCondition
{
    public List<int> checkJackpotLevels = [];

    protected override bool Check() => Services.slotService.GetOutcomeList()?
        .Exists(outcome => outcome is JackpotOutcome { Win: not 0 } jackpot && checkJackpotLevels.Contains(jackpot.Level - 1)) ?? false;
}
