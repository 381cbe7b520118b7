/*
 * Latches a click on the agent node, so that Check can still report it when polled later.
 */
namespace Beaconry.Slots;

/// <summary>The node was clicked since the state was entered.</summary>
public sealed class PointerClick : GraphCondition<Node>
{
    PointerTrigger? trigger;
    PointerTrigger.Entry? entry;
    bool isClicked;

    protected override void OnWatch()
    {
        isClicked = false;
        // A trigger added here stays on the node; OnUnwatch takes away only this entry.
        trigger = Agent.Get<PointerTrigger>() ?? Agent.Add<PointerTrigger>();
        entry = trigger.On(PointerKind.Click, click => isClicked = true);
    }

    protected override void OnUnwatch() => trigger!.Entries.Remove(entry!);
    protected override bool Check() => isClicked;
}
