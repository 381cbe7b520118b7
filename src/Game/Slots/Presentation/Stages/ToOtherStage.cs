using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Sends another stage's graph to one of its states; this one waits until it is called back.</summary>
public sealed class ToOtherStage : GraphAction<StageController>
{
    public Stage stage;
    public string stateName = "";
    public bool notPause;

    protected override void OnExecute()
    {
        // The other graph may come back inside the call: then this run is over already.
        int run = RunNumber;
        Agent.slotsWindow.EnterStage(stage, stateName);
        if (run != RunNumber)
            return;
        if (notPause)
            EndAction();
        else
            PauseAction();
    }
}

/// <summary>Plays a transition and goes on at its first signal.</summary>
public sealed class FadeToOtherStage : GraphAction<StageController>
{
    public string animName = "";

    TimeLineController Player => Agent.slotsWindow.popUpController.fadeToOtherTL!;

    protected override void OnExecute()
    {
        Player.signalCall += OnSignal;
        Player.Play(animName);
    }

    protected override void OnStop() => Player.signalCall -= OnSignal;

    void OnSignal(string timeline, string signal) => EndAction();
}
