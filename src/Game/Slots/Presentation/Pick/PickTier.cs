using Beaconry.Slots.Contexts;

namespace Beaconry.Slots;

/// <summary>One board of a pick bonus. Its graph has the states that <see cref="PickBonusController"/> sends it to.</summary>
public sealed class PickTier : Component
{
    public int tierIdx;
    [Needed] public GraphRunner fsmOwner = null!;
    [Needed] public List<PickObject> PickObjects = [];

    public PickBonusController pickCtrl { get; private set; } = null!;

    /// <summary>Boxes that the player opened, in this order.</summary>
    public List<int> selectIdxList { get; } = [];

    /// <summary>For each box the option that it shows.</summary>
    public List<int> randomDataIdxList { get; } = [];

    List<PickOption> Options => pickCtrl.pickContext.OptionsList[tierIdx].list;

    public PickOption OptionAt(int box) => Options[randomDataIdxList[box]];
    public bool IsOpen(int box) => OptionAt(box).ClientCoordinate != null;

    /// <summary>The box in which the present pick was found.</summary>
    public int CurrentBox => randomDataIdxList.IndexOf(pickCtrl.curPick);

    internal void Join(PickBonusController controller)
    {
        pickCtrl = controller;
        foreach (PickObject box in PickObjects)
            box.tier = this;
    }

    /// <summary>Puts what is open already into the boxes where the player found it, and the rest anywhere.</summary>
    public void Fill()
    {
        selectIdxList.Clear();
        randomDataIdxList.Clear();
        randomDataIdxList.AddRange(Enumerable.Repeat(-1, Math.Min(PickObjects.Count, Options.Count)));
        List<int> picked = pickCtrl.pickContext.PickedList[tierIdx];
        var closed = new List<int>();
        for (int option = 0; option < Options.Count; option++)
        {
            if (Options[option].ClientCoordinate is { } found && found.Value < randomDataIdxList.Count)
                randomDataIdxList[(int)found.Value] = option;
            else
                closed.Add(option);
        }
        // With more options than boxes, those that will be found must be among the boxes.
        closed.Sort((a, b) => picked.Contains(b).CompareTo(picked.Contains(a)));
        List<int> free = [.. Enumerable.Range(0, randomDataIdxList.Count).Where(box => randomDataIdxList[box] < 0)];
        foreach (int option in closed.Take(free.Count).ToArray())
        {
            int taken = Game.Dice.Int(0, free.Count);
            randomDataIdxList[free[taken]] = option;
            free.RemoveAt(taken);
        }
    }

    public void SyncState()
    {
        int lastTier = pickCtrl.pickContext.LastPick?.Key ?? -1;
        if (tierIdx > lastTier)
            fsmOwner.Enter("Inactive");
        else if (tierIdx < lastTier || pickCtrl.pickContext.PickedList[tierIdx][^1] == pickCtrl.curPick)
            fsmOwner.Enter("Complete");
    }

    /// <summary>The player opens a box.</summary>
    public void OnSelectOption(int idx)
    {
        if (pickCtrl.sending || IsOpen(idx))
            return;
        selectIdxList.Add(idx);
        Game.Log.Info($"pickTier OnSelectOption={idx}");
        SwitchChosenSelect(idx);
        pickCtrl.OnSelectOption(idx);
    }

    /// <summary>What the present pick opens comes into the chosen box; open boxes stay as they are.</summary>
    public void SwitchChosenSelect(int select)
    {
        int from = CurrentBox;
        (randomDataIdxList[from], randomDataIdxList[select]) = (randomDataIdxList[select], randomDataIdxList[from]);
    }

    public void OnTierChoiceComplete() => pickCtrl.OnTierChoiceComplete();
}

/// <summary>One box of a board.</summary>
public sealed class PickObject : Component
{
    /// <summary>What shows the box, by names of the machine's own.</summary>
    public Dictionary<string, Component> views = [];

    public PickTier tier { get; internal set; } = null!;
}
