/*
 * Wraps a popup's node with its priority and time of making, so that popups of different types can
 * be sorted, opened and closed alike. The generic layer finds the popup component on the node and
 * passes Open and Close on to it, and the sealed classes hand over their own data in InitInfo.
 * Open doesn't call InitInfo, so the caller has to do that first.
 */
using Beaconry.Metagame;

namespace Beaconry.Session;

/// <summary>Speaks for one popup, for those who keep popups in lists of their own.</summary>
public abstract class AppPopUpControllerBase : IComparable
{
    public int Priority { get; protected init; }
    public DateTime TimeStamp { get; protected init; }
    public PathName PopUpType { get; protected init; }
    public Node Entity { get; protected init; } = null!;

    /// <summary>The lower priority first, of equals the earlier one.</summary>
    public virtual int CompareTo(object? obj)
    {
        var other = (AppPopUpControllerBase)obj!;
        // Priority 1 sorts before 5 here, while AppPopUpMeditorBase.CompareTo puts 5 before 1; the
        // two orders must not be mixed.
        return Priority != other.Priority ? Priority.CompareTo(other.Priority) : TimeStamp.CompareTo(other.TimeStamp);
    }

    public abstract bool IsFullScreen { get; }
    public abstract void Open();
    public abstract void InitInfo();
    public abstract void Close();

    public int GetPriority() => Priority;
}

public abstract class AppPopUpControllerBase<T> : AppPopUpControllerBase where T : AppPopUpMeditorBase
{
    protected AppPopUpControllerBase(Node entity, PathName popUpType, int priority)
    {
        (Entity, PopUpType, Priority, TimeStamp) = (entity, popUpType, priority, entity.Game.Clock.Now);
        // A node without the expected component fails here, when the controller is made, and not
        // later in Open.
        Meditor = entity.Get<T>() ?? throw new ArgumentException($"{entity} is no {typeof(T).Name}");
    }

    protected T Meditor { get; }

    public override void Open()
    {
        Entity.Active = true;
        Meditor.Show();
    }

    /// <summary>
    /// The base popup destroys its node when it closes, so a controller is good for one opening.
    /// </summary>
    public override void Close() => Meditor.Close();
}

public sealed class LevelUpPopUpController(uint level, Node entity, int priority)
    : AppPopUpControllerBase<AppPopUpLevelUpMeditor>(entity, PathName.LevelUpLitPopup, priority)
{
    /// <summary>
    /// Must be set before InitInfo, which reads it once; null counts as no rewards.
    /// </summary>
    public List<RewardData>? Rewards { get; set; }
    public override bool IsFullScreen => false;

    public override void InitInfo()
    {
        Meditor.SetLevelNum(level);
        ulong coins = 0;
        // Only coins are added up: coins of 500 and 200 with a reward of another kind between them
        // give 700.
        foreach (RewardData reward in Rewards ?? [])
            coins += reward.MainType == RewardKind.Coins ? reward.Value : 0;
        Meditor.SetAwardCoinNum(coins);
    }
}

public sealed class UnlockMachinePopUpController(Node entity, PathName popUpType, int slotID, int priority)
    : AppPopUpControllerBase<AppPopUpUnlockMeditor>(entity, popUpType, priority)
{
    public override bool IsFullScreen => false;
    /// <summary>
    /// Stands in for the popup's InitView, which the controllers don't call.
    /// </summary>
    public override void InitInfo() => Meditor.SlotID = slotID;
}

public sealed class UnlockMachineFullScreenPopUpController(Node entity, PathName popUpType, int slotID, int priority)
    : AppPopUpControllerBase<AppPopUpUnlockFullScreenPopUpMeditor>(entity, popUpType, priority)
{
    public override bool IsFullScreen => true;
    public override void InitInfo() => Meditor.SlotID = slotID;
}
