/*
 * Passes one moment of a free spin or pick feature from the stage's graph to the app around the
 * slots, by turning the configured state into the call of the same name on the window's app
 * interface.
 */
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

public enum AppState { FreeEnterStart, FreeEnterEnd, FreeExitStart, FreeExitEnd, PickEnterStart, PickEnterEnd, PickExitStart, PickExitEnd }

/// <summary>Announces a moment of a feature.</summary>
public sealed class SyncAppState : InstantTask<StageController>
{
    /// <summary>
    /// Left unset, it is the first value, so the task announces FreeEnterStart.
    /// </summary>
    public AppState state;

    protected override void Run()
    {
        ISlotsToApp app = Agent.slotsWindow.SlotsAppInterface!;
        // No default case: a state added to the enum announces nothing until it gets its own case
        // here.
        switch (state)
        {
            case AppState.FreeEnterStart: app.FreeEnterStart(); break;
            case AppState.FreeEnterEnd: app.FreeEnterEnd(); break;
            case AppState.FreeExitStart: app.FreeExitStart(); break;
            case AppState.FreeExitEnd: app.FreeExitEnd(); break;
            case AppState.PickEnterStart: app.PickEnterStart(); break;
            case AppState.PickEnterEnd: app.PickEnterEnd(); break;
            case AppState.PickExitStart: app.PickExitStart(); break;
            case AppState.PickExitEnd: app.PickExitEnd(); break;
        }
    }
}
