using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

// Tasks that are over as soon as they have had their effect.

public abstract class InstantTask : GraphAction
{
    protected sealed override void OnExecute()
    {
        Run();
        EndAction();
    }

    protected abstract void Run();
}

/// <inheritdoc cref="GraphAction{TAgent}"/>
public abstract class InstantTask<TAgent> : GraphAction<TAgent> where TAgent : class
{
    protected sealed override void OnExecute()
    {
        Run();
        EndAction();
    }

    protected abstract void Run();
}

public sealed class SetIntVariable : InstantTask
{
    [Needed] public IntVariable IntVariable = null!;
    public int value;

    protected override void Run() => IntVariable.Value = value;
}

/// <summary>Whether a skeleton takes the pointer.</summary>
public sealed class SetSkeletonGraphicRaycast : InstantTask
{
    [Needed] public SkeletonView target = null!;
    public bool raycastTarget;

    protected override void Run() => target.Hits = raycastTarget;
}

/// <summary>Dresses a skeleton in the skin at a place of its list.</summary>
public sealed class SetSkeletonGraphicSkin : InstantTask
{
    [Needed] public SkeletonView Graphic = null!;
    public Var<int> Index, offset;
    public bool needSetupPose;

    protected override void Run()
    {
        Graphic.SkinIndex = Index.Value + offset.Value;
        if (needSetupPose)
            Graphic.Reset(slotsOnly: true);
    }
}

public enum SetActiveMode { Deactivate, Activate, Toggle }

/// <summary>Shows or hides the view of a stage: what is the first child of the stage's object when its graph begins.</summary>
public sealed class SetStageViewActive : InstantTask<Node>
{
    public SetActiveMode setTo = SetActiveMode.Toggle;

    Node view = null!;

    protected override string? OnInit()
    {
        view = Agent.Children[0];
        return null;
    }

    protected override void Run() => view.Active = setTo == SetActiveMode.Toggle ? !view.Active : setTo == SetActiveMode.Activate;

    public override string ToString() => $"{setTo} {Agent.Name}";
}

/// <summary>Lets everything below an object follow the colours of a skeleton, or no longer.</summary>
public sealed class SetUpdateColorFromSpineSlotActive : InstantTask<StageController>
{
    [Needed] public Node root = null!;
    public bool active;

    protected override void Run()
    {
        foreach (UpdateColorFromSpineSlot follower in root.GetAllBelow<UpdateColorFromSpineSlot>())
            follower.Enabled = active;
    }
}

public sealed class ExcuteCommand : InstantTask
{
    [Needed] public ICommand command = null!;

    protected override void Run() => command.Execute();
}

/// <summary>Sends another graph to one of its states.</summary>
public sealed class FSMTriggerState : GraphAction
{
    [Needed] public GraphRunner fsmOwner = null!;
    public string state = "";

    protected override void OnExecute()
    {
        fsmOwner.Enter(state);
        EndAction();
    }
}

/// <summary>Keeps its state until a transition leads out or another graph calls.</summary>
public sealed class FSMPause : GraphAction
{
    protected override void OnExecute() => PauseAction();
}
