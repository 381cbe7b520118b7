using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Gives the symbols of the first win of a kind another animation, until they go back to the pool.</summary>
public sealed class SwapWinAnimationByOutcome : GraphAction<StageController>
{
    /// <summary>Parts of the names of the outcomes' classes.</summary>
    public enum OutcomeType { Lines = 0, Ways = 1, Scatter = 2, FreeSpin = 3, ReSpin = 4, Jackpot = 5, PickBounus = 6 }

    public OutcomeType swapType;
    public AnimationRef? winSpineReferenceAsset;

    protected override void OnExecute()
    {
        if (winSpineReferenceAsset is { } animation && Find() is { } outcome)
        {
            foreach (Cell cell in outcome.Involved)
                Agent.reelsController!.GetSymbol(cell.Reel, cell.Row)?.SetAnimation(AnimationType.Win, animation);
        }
        EndAction();
    }

    Outcome? Find()
    {
        Log log = Runner.Game.Log;
        string wanted = swapType.ToString();
        log.Info(wanted);
        return Services.slotService.GetOutcomeList()?.Find(outcome =>
        {
            log.Info(outcome.GetType().FullName!);
            return outcome.GetType().Name.Contains(wanted);
        });
    }
}
