namespace Beaconry.Slots;

/// <summary>The dialogs that lead into features and out of them. Content files store the numbers too.</summary>
public enum FeaturePopupType
{
    FreeSpinEnter = 0,
    FreeSpinExit = 1,
    Retrigger = 2,
    SuperRetrigger = 3,
    PickEnter = 4,
    PickExit = 5,
    PickJackpotWin = 6,
    PickFreeSpinWin = 7,
    PickGrandJackpotWin = 8,
    ReSpinEnter = 9,
    ReSpinExit = 10,
    JackpotWin = 11,
    ReSpinEnter2 = 12,
    ReSpinEnter3 = 13,
    Feature = 14,
    Feature2 = 15,
    Feature3 = 16,
    Jackpot1 = 17,
    Jackpot2 = 18,
    Jackpot3 = 19,
    Jackpot4 = 20,
}
