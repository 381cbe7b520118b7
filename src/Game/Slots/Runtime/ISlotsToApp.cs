using Beaconry.Lobby;
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>What a running machine asks of the game around it: the HUD answers. Amounts are coins, times seconds.</summary>
public interface ISlotsToApp
{
    bool IsBusy { get; set; }

    /// <summary>The player wants the reels to run at double speed.</summary>
    bool IsTurboSpin { get; set; }

    /// <summary>The stage last announced by <see cref="EnterStage"/>.</summary>
    Stage CurStage { get; set; }

    void OnOpen();
    void OnClose();

    /// <summary>Right after the machine's own start. Forgets every listener of the spin button.</summary>
    void Init();

    /// <summary>Hears every press from now on, until it is removed. There is no pointer when the game presses by itself.</summary>
    void AddSpinBtnListener(Action<PointerData?> callback);
    void RmvSpinBtnListener(Action<PointerData?> callback);

    /// <summary>The machine now shows this stage.</summary>
    void EnterStage(Stage stage);

    // ---- meters ----

    void FadeInWinMeter(float time);
    void FadeOutWinMeter(float time);
    void SetWinMeter(ulong value);
    void SetBalanceMeter(ulong value);

    /// <summary>Adds to what the balance meter shows or rolls to.</summary>
    void RollupBalanceMeter(ulong balance, float duration);

    /// <summary>Ends a running roll at its target.</summary>
    void SlamBalanceMeter();

    /// <summary>Adds to what the win meter shows or rolls to; with (0, 0) a running roll goes on.</summary>
    void RollupWinMeter(ulong win, float time);
    void SlamWinMeter();

    /// <summary>
    /// Rolls the win meter up to <paramref name="singleBetWin"/>, by as much as <paramref name="win"/>, or celebrates a big win in its place.
    /// </summary>
    /// <param name="stage">Levels of the roll-up differ by stage.</param>
    /// <param name="betRatio">Win to bet.</param>
    /// <param name="win">Coins to add.</param>
    /// <param name="singleBetWin">Where the roll ends.</param>
    /// <param name="getCoinStr">Writes the coins.</param>
    /// <param name="onComplete">At the end, with whether it was cut short and the last text.</param>
    /// <returns>Finishes the roll at once; none when the win is celebrated.</returns>
    AnimateWinMeterSlamAction? AnimateWinMeter(Stage stage, float betRatio, ulong win, ulong singleBetWin, Func<ulong, string> getCoinStr, Action<bool, string>? onComplete);

    AppBigWinSettings GetWinCelebrationSetting();

    /// <summary>The roll-up's level for this ratio of win to bet.</summary>
    MeterRollUpSettings.LevelInfo? GetMeterRollUpSettingInfo(Stage stage, double ratio);
    Audio? GetMeterRollUpCoinJetAudio();
    WinMeterEffController GetWinMeterEffController();
    void HideWinMeter();
    void SyncFreeSpinsCounter(int spinPlayed, int totalSpins);
    void ShowBigWin(ulong win, double ratio, Action? callback);

    /// <summary>Whether the coins pay the bet. Tells the player if they don't.</summary>
    bool CanSpin();

    void SetTopFadeIn(float duration);
    void SetTopFadeOut(float duration);
    void SetBottomFadeIn(float duration);
    void SetBottomFadeOut(float duration);

    // ---- moments of the machine, announced to everyone on the slot bus ----

    void Idle();
    void SpinStart();
    void SpinEnd();
    void FreeEnterStart();
    void FreeEnterEnd();
    void FreeExitStart();
    void FreeExitEnd();
    void RetriggerStart();
    void RetriggerEnd();
    void PickEnterStart();
    void PickEnterEnd();
    void PickExitStart();
    void PickExitEnd();
    void ReSpinEnterStart();
    void ReSpinEnterEnd();
    void ReSpinExitStart();
    void ReSpinExitEnd();
    void PreludeStart();
    void PreludeEnd();
}
