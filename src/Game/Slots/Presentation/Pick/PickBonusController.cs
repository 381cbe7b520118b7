using Beaconry.Slots.Contexts;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>
/// Leads through a pick bonus: one board of closed boxes after the other. The server has decided what opens, and in
/// which order; the player only chooses the box in which it is found.
/// </summary>
public sealed class PickBonusController : Component
{
    /// <summary>The stage that the board belongs to; the one above it by default.</summary>
    public StageController? stageCtrl;

    /// <summary>The board's own graph, with the states "Show", "CheckNext" and "Complete".</summary>
    [Needed] public GraphRunner fsmOwner = null!;
    [Needed] public List<PickTier> Tiers = [];
    public TextRolling? winTxt;
    public Speaker? totalWinUpdate;

    /// <summary>Tier and option that open; tier and box that the player chose.</summary>
    [Needed] public ICommand<uint, uint, uint, uint> sendPickRequest = null!;

    ulong winTotal;

    public PickBonusContext pickContext { get; private set; } = null!;

    /// <summary>What the present pick opens; -1 before the first.</summary>
    public int curTier { get; private set; } = -1;
    public int curPick { get; private set; } = -1;

    /// <summary>A pick is under way.</summary>
    public bool sending { get; private set; }

    protected override void OnStarted() => GlobalDispatcher.AddListener(EventName.PICK_RESPONSE_SUCCEED, OnPickSucceed);
    protected override void OnDestroyed() => GlobalDispatcher.RmvListener(EventName.PICK_RESPONSE_SUCCEED, OnPickSucceed);

    /// <summary>Takes up the bonus where the server says that it stands.</summary>
    public void SyncState()
    {
        SyncContext();
        TriggerState();
    }

    public void SyncContext()
    {
        foreach (PickTier tier in Tiers)
            tier.Join(this);
        pickContext = Services.slotService.GetPickBonusContext()!;
        (curTier, curPick) = pickContext.LastPick ?? new(-1, -1);
        sending = false;
        winTotal = pickContext.Win;
        if (winTotal == 0)
            winTxt?.Clear();
        else
            winTxt?.SetTo(winTotal);
    }

    public void TriggerState()
    {
        foreach (PickTier tier in Tiers)
            tier.fsmOwner.Enter("Sync");
        fsmOwner.Enter(curTier == -1 ? "Show" : "CheckNext");
    }

    /// <summary>Opens the way to the next pick, or ends the board.</summary>
    public void Next()
    {
        List<List<int>> picked = pickContext.PickedList;
        (int tier, int option) = pickContext.LastPick ?? new(-1, -1);
        if (tier == -1)
        {
            ShowTier(0);
        }
        else if (picked[tier][^1] != option)
        {
            curPick = picked[curTier][picked[curTier].IndexOf(option) + 1];
            Tiers[curTier].fsmOwner.Enter("WaitForChoice");
        }
        else
        {
            Tiers[curTier].fsmOwner.Enter("ToComplete");
            if (tier == picked.Count - 1)
                fsmOwner.Enter("Complete");
            else
                ShowTier(curTier + 1);
        }
    }

    void ShowTier(int tier)
    {
        curTier = tier;
        curPick = pickContext.PickedList[tier][0];
        Tiers[tier].fsmOwner.Enter("Show");
    }

    public void OnSelectOption(int idx)
    {
        if (sending)
        {
            Game.Log.Info($"pickBonusController invalid OnSelectOption={idx}");
            return;
        }
        Game.Log.Info($"pickBonusController OnSelectOption={idx}");
        sending = true;
        sendPickRequest.Execute((uint)curTier, (uint)curPick, (uint)curTier, (uint)idx);
    }

    /// <summary>Everything was seen: the stage may go on, unless the player is on the way to the lobby.</summary>
    public void Leave()
    {
        GraphRunner stage = (stageCtrl ?? Node.GetAbove<StageController>()!).fsmOwner;
        if (stage.IsActive)
            stage.Enter("Done");
    }

    void OnPickSucceed()
    {
        sending = false;
        pickContext = Services.slotService.GetPickBonusContext()!;
        pickContext.OptionsList[curTier].list[curPick].ClientCoordinate = new((uint)curTier, (uint)Tiers[curTier].CurrentBox);
        Tiers[curTier].fsmOwner.Enter("Choice");
    }

    /// <summary>The board has shown what the pick opened.</summary>
    public void OnTierChoiceComplete()
    {
        if (pickContext.Win != winTotal)
        {
            winTotal = pickContext.Win;
            totalWinUpdate?.Play();
            winTxt?.RollTo(winTotal, 1);
        }
        fsmOwner.Enter("CheckNext");
    }
}

/// <summary>Tells the server which box the player opened.</summary>
public sealed class SendPickRequest : Meditor, ICommand<uint, uint, uint, uint>
{
    public void Execute(uint x, uint y, uint posX, uint posY) => Services.slotService.PickRequest(x, y, posX, posY);
}
