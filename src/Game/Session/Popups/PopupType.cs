namespace Beaconry.Session;

/// <summary>The moments at which a popup may come up.</summary>
public enum PopupType
{
    /// <summary>At any time, beside the game, which goes on.</summary>
    SliderPop = 0,
    SlotsSpinEnd = 1,
    SlotsIdleState = 2,
    SlotsSpinState = 3,

    /// <summary>Whenever nothing waits for the present moment.</summary>
    SlotsAnyState = 4,
    LobbyViewState = 50,
}
