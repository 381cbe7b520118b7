/*
 * Drives the HUD's numbers. The balance meter and the player's record change at different times;
 * unpaidBet, unseenWin and earlyCoins hold the difference, so that RollUpCoins adds landing coins
 * only as far as the record covers them. The win is written either by winRolling or, in
 * AnimateWinMeter, by two curve animators, and BeginWin stops the animators and the fade before a
 * new value is put in. Wins above a set ratio go to a celebration window first.
 */
using System.Numerics;
using Beaconry.Slots;
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Lobby;

// The numbers: balance, gems, win and free spins.
public sealed partial class DefaultSlotsToApp
{
    const float ArrivalRollSeconds = 0.5f, RiseSeconds = 0.5f;

    /// <summary>In the world: the win comes up from below the screen.</summary>
    const float RiseHeight = 10;

    RollTextCurveAnimator? _winTextAnimator;
    RollRectTransformCurveAnimator? _winScaleAnimator;
    Tween winPanelRise, winFade;

    // ---- balance ----

    // The player's coins hold the bet until the server has taken it, and a win before the machine has shown it.
    ulong unpaidBet, unseenWin;

    // Coins that have landed before the player's record told of them.
    ulong earlyCoins;

    /// <summary>
    /// The new value settles everything, so the three differences start again from zero.
    /// </summary>
    public void SetBalanceMeter(ulong value)
    {
        SetNow(_window.balanceRolling, value);
        (unpaidBet, unseenWin, earlyCoins) = (0, 0, 0);
    }

    public void SetBalanceGem(ulong value) => SetNow(_window.gemRolling, value);

    static void SetNow(TextRolling? meter, ulong value)
    {
        // Stopped first, so that a roll under way cannot go on past the new value.
        meter?.Stop();
        meter?.SetTo(value);
    }

    public void RollupBalanceMeter(ulong balance, float duration)
    {
        // What rolls up now is no longer unseen. The Min keeps the unsigned number from wrapping:
        // 300 unseen less a roll of 500 leaves 0.
        unseenWin -= Math.Min(unseenWin, balance);
        // Added to the target and not to the number on show, so a roll under way loses nothing.
        _window.balanceRolling.RollTo(_window.balanceRolling.TargetValue + balance, duration);
    }

    public void SlamBalanceMeter() => _window.balanceRolling.Slam();

    // The start of a spin has shown all coins that the player had by then, also those that were still flying.
    void RollUpCoins(ulong more)
    {
        // The part of the record that is already accounted for. With a target of 900, an open bet
        // of 50 and a record of 1100, away is 950 and 150 are new: of 200 landing coins 150 roll
        // up and 50 wait in earlyCoins. A record below away gives 0, and all of them wait.
        ulong away = unpaidBet + unseenWin + _window.balanceRolling.TargetValue, coins = Services.playerService.Coin;
        ulong known = Math.Min(more, coins - Math.Min(coins, away));
        earlyCoins += more - known;
        RollUp(_window.balanceRolling, known);
    }

    void OnNetEvent(NetEventData data)
    {
        if (data.Key != Protocol.GateWay_Player || earlyCoins == 0)
            return;
        ulong early = earlyCoins;
        // Cleared before the second try, because RollUpCoins adds back whatever the record still
        // does not cover; otherwise that would count twice.
        earlyCoins = 0;
        RollUpCoins(early);
    }

    /// <summary>
    /// The answer settles the bet, while its win is in the player's coins before the meter shows
    /// it.
    /// </summary>
    void OnSpinResponse() => (unpaidBet, unseenWin) = (0, Services.slotService.GetAllSpinRecordWin());

    void OnPickResponse()
    {
        // The win counts only when picking is over; as long as another pick follows, nothing is
        // added.
        if (Services.slotService.GetNextStage() != Stage.Picker)
            unseenWin += Services.slotService.GetPickBonusContext()?.Win ?? 0;
    }

    void RollUpGems(ulong more) => RollUp(_window.gemRolling, more);

    // What lands while the bars are out is there when they come back.
    void RollUp(TextRolling? meter, ulong more)
    {
        if (meter == null || !Node.ActiveInTree)
            return;
        if (isFadeOut)
            SetNow(meter, meter.TargetValue + more);
        else
            meter.RollAdd(more, ArrivalRollSeconds);
    }

    // ---- win ----

    Label WinText => _window.winRolling.text!;

    public void FadeInWinMeter(float time) => FadeWin(1, time);

    /// <summary>
    /// ClearWin empties the text at the end and makes it opaque again for the next win.
    /// </summary>
    public void FadeOutWinMeter(float time) => FadeWin(0, time).OnDone(FadeOutWinMeterComplete);

    void FadeOutWinMeterComplete() => ClearWin();

    Tween FadeWin(float to, float time)
    {
        winFade.Kill();
        return winFade = Tween.To<Graphic, float>(WinText, Props.Alpha, to, time);
    }

    public void SetWinMeter(ulong value)
    {
        // Zero leaves the meter blank instead of showing a 0.
        if (value == 0)
        {
            ClearWin();
            return;
        }
        BeginWin();
        RaiseWinPanel();
        _window.winRolling.SetTo(value);
    }

    public void HideWinMeter()
    {
        ClearWin();
        if (_window.winPanel == null)
            return;
        // The rise is a relative move. Cut off halfway it would leave the panel too low, and the
        // next rise would start from there.
        winPanelRise.Finish();
        _window.winPanel.Active = false;
    }

    public void RollupWinMeter(ulong win, float time)
    {
        if (win == 0)
            return;
        BeginWin();
        _window.winRolling.RollAdd(win, time);
    }

    public void SlamWinMeter() => _window.winRolling.Slam();

    void ClearWin()
    {
        BeginWin();
        _window.winRolling.Stop();
        _window.winRolling.SetTo(0ul);
        WinText.Text = "";
    }

    // A slammed roll still eases to its end for a moment: it must not write over what comes next.
    void BeginWin()
    {
        winFade.Kill();
        WinText.Alpha = 1;
        _winTextAnimator?.Stop();
        _winScaleAnimator?.Stop();
        _window.winRollingPanel.Scale = Vector3.One;
    }

    void RaiseWinPanel()
    {
        // A panel that is already up stays where it is.
        if (_window.winPanel is not { Active: false } panel)
            return;
        panel.Active = true;
        // Lowered by 10 and then raised by 10, so it ends where it stood.
        panel.WorldPosition -= new Vector3(0, RiseHeight, 0);
        winPanelRise = Tween.By(panel, Props.WorldY, RiseHeight, RiseSeconds).Ease(Ease.OutCirc);
    }

    /// <summary>
    /// Returns the action that cuts the roll short, or null when the celebration takes over. The
    /// text ends on singleBetWin, of which win is the part just added: a win of 200 with a
    /// singleBetWin of 500 rolls from 300 to 500. The win must not exceed singleBetWin, as the
    /// difference is unsigned.
    /// </summary>
    public AnimateWinMeterSlamAction? AnimateWinMeter(
        Stage stage, float betRatio, ulong win, ulong singleBetWin, Func<ulong, string> getCoinStr, Action<bool, string>? onComplete)
    {
        if (betRatio >= _window.appBigWinSettings.bigWinRatioMin)
        {
            ShowBigWin(win, betRatio, () =>
            {
                // After the celebration the meter jumps to the sum without a roll.
                SetWinMeter(singleBetWin);
                onComplete?.Invoke(false, "");
            });
            return null;
        }

        BeginWin();
        RaiseWinPanel();
        _window.winRolling.Stop();
        // The animator writes the text, but winRolling must know the sum too, so that a later
        // RollupWinMeter adds to it.
        _window.winRolling.SetTo(singleBetWin);
        WinText.Text = getCoinStr(singleBetWin);
        _winTextAnimator ??= new(WinText);
        _winScaleAnimator ??= new(_window.winRollingPanel.Add<RollHost>());
        MeterRollUpSettings.LevelInfo? level = GetMeterRollUpSettingInfo(stage, betRatio);
        // Without a matching level the roll takes no time.
        float seconds = level?.Duration ?? 0;
        _winTextAnimator.Set(level?.ValueCurve ?? new(), singleBetWin - win, singleBetWin, getCoinStr);
        _winScaleAnimator.Set(level?.ScaleCurve ?? new());
        _winTextAnimator.RollUp(seconds, (quick, text) => onComplete?.Invoke(quick, text.Text));
        _winScaleAnimator.RollUp(seconds);
        return () =>
        {
            winPanelRise.Finish();
            _winTextAnimator.Slam();
            _winScaleAnimator.Slam();
        };
    }

    public void ShowBigWin(ulong win, double ratio, Action? callback)
    {
        // The window offers its start under number 0 of ValueInput. If it cannot open, the
        // callback runs all the same, so that whoever waits for it goes on.
        GameCenter.UIManager.OpenWindow(PathName.WinCelebration.Address(),
            callback: window => ((Action<ulong, double, Action?>)window.ValueInput[0]!)(win, ratio, callback),
            failed: _ => callback?.Invoke());
        SlotsEventDispatcher.Dispatch(SlotsEvents.WIN_CELEBRATION);
    }

    public AppBigWinSettings GetWinCelebrationSetting() => _window.appBigWinSettings;

    /// <summary>
    /// Takes the last level that the ratio reaches, so ThresholdMap must ascend: with levels at 1,
    /// 2 and 5, a ratio of 3 gives the one at 2. Null for a stage without settings.
    /// </summary>
    public MeterRollUpSettings.LevelInfo? GetMeterRollUpSettingInfo(Stage stage, double ratio) =>
        _window.appAnimateWinMeterSettings.MeterRollUpSettings.meterRollUpSetting.GetValueOrDefault(stage)?
            .ThresholdMap.FindLast(level => level.BetRatio <= ratio);

    public Audio? GetMeterRollUpCoinJetAudio() => _window.appAnimateWinMeterSettings.winMeterCoinJetAudio;
    public WinMeterEffController GetWinMeterEffController() => _window.WinMeterEffController;

    // ---- free spins ----

    public void SyncFreeSpinsCounter(int spinPlayed, int totalSpins)
    {
        _window.freeSpinCount.Text = $"{spinPlayed} / {totalSpins}";
        // Only hides the part; a later count above 0 does not bring it back here.
        if (totalSpins == 0)
            _window.freeShowPart?.Active = false;
    }

    /// <summary>Hosts the roll of the number's size.</summary>
    sealed class RollHost : Component;
}
