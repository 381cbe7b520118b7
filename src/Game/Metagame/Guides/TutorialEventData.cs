using System.Numerics;

namespace Beaconry.Metagame;

/// <summary>What a guide points at, or which of its steps the player has just taken.</summary>
public sealed class TutorialEventData
{
    public uint GuidID { get; set; }
    public uint StepID { get; set; }
    public string TutorialEventSource { get; set; } = "";

    /// <summary>Where the tip stands in the world.</summary>
    public Vector3 GuidPos { get; set; }

    /// <summary>The control to lift above the mask, and where it belongs.</summary>
    public Node? TutorialObj { get; set; }
    public Node? TutorialObjParent { get; set; }

    /// <summary>Tells a running guide that its step is done.</summary>
    public static void Done(uint guide, uint step) =>
        GlobalDispatcher.Dispatch(EventName.TUTORIAL_STEP_TIRGGER, new TutorialEventData { GuidID = guide, StepID = step });

    /// <summary>Lets a guide begin, if it is its time.</summary>
    public static void Show(uint guide, uint step, Vector3 at, Node? control = null) =>
        GlobalDispatcher.Dispatch(EventName.TUTORIAL_EVENT_TRIGGER, new TutorialEventData
        {
            GuidID = guide, StepID = step, GuidPos = at, TutorialObj = control, TutorialObjParent = control?.Parent,
        });
}
