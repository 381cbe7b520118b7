/*
 * Brings a win onto the win meter and cleans up afterwards. OnExecute lets FindWin choose the
 * amount, and Execute sends it to Celebrate when its ratio to the bet reaches a big win tier, or
 * else to Roll. Both hand Write and OnComplete to the app's meter animation; OnComplete ends
 * music, jet and mask and calls Finish, which a zero win or a missing setting reaches directly.
 * The fields describe one showing at a time, so a new Execute should wait until the last has
 * finished.
 */
using Beaconry.Lobby;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>
/// Shows what was won: the meter rolls up with its music and coins, or a big win is celebrated. The spin button and a
/// change of the bet hurry the roll. Other tasks may use it too, through <see cref="Execute"/>.
/// </summary>
public sealed class AnimateWinMeter : GraphAction<StageController>
{
    const float FadeSeconds = 0.2f;

    // Which win; by default that of the record at hand.
    public bool isPickWin;
    public bool allRecordWin;
    public bool respinTotalWinSofar;

    /// <summary>The balance rolls up as well.</summary>
    public bool BalanceMeter = true;
    public bool UseComma = true;
    public bool UseKMBT;

    /// <summary>Seconds in which the last coins of a jet may fall.</summary>
    public float effFadeOutDuration = 2;
    public OutcomeTypes OutcomeTypes = OutcomeTypes.All;

    ISlotsToApp _slotsToApp = null!;
    RollupController _rollupController = null!;
    WinMeterEffController? _winMeterEffController;
    ReelsController? _reelsController;
    MeterRollUpSettings.LevelInfo? _currentSetting;
    WinMeterLevelAudioSettings? _currentAudioClipInfo;
    AnimateWinMeterSlamAction? _slamAction;
    Action? _finishCallback;
    Particles? toBeHidenEffectObj;
    Routine? fadeOut;

    static SlotsService Slots => Services.slotService;
    Speaker Source => _rollupController.AudioSource;

    protected override string? OnInit()
    {
        Init();
        return null;
    }

    /// <summary>
    /// Fills the references that Execute relies on. A task that calls Execute on an instance of its
    /// own must run this first, with Agent set.
    /// </summary>
    public void Init()
    {
        SlotsWindow window = Agent.slotsWindow;
        _rollupController = window.rollupController;
        _slotsToApp = window.SlotsAppInterface!;
        _winMeterEffController = _slotsToApp.GetWinMeterEffController();
        _winMeterEffController?.Init(window.winMeterEffControllerConfig);
        _reelsController = window.stageCtrls[Agent.stage].reelsController;
    }

    protected override void OnExecute()
    {
        ulong singleBetWin = Slots.SingleBetWin;
        Execute(FindWin(ref singleBetWin), singleBetWin, null);
    }

    /// <summary>
    /// The flags are tried in order: isPickWin, allRecordWin, respinTotalWinSofar. Only the default
    /// case at the end changes singleBetWin.
    /// </summary>
    ulong FindWin(ref ulong singleBetWin)
    {
        if (isPickWin)
        {
            // A list without a pick win falls back on the bonus context, and on 0 when there is
            // none.
            ulong picked = Slots.GetOutcomeListWin(OutcomeTypes.PickBonusOutcome);
            if (picked == 0)
                picked = Slots.GetPickBonusContext()?.Win ?? 0;
            return picked + (allRecordWin ? Slots.GetAllSpinRecordWin() : 0);
        }
        if (allRecordWin)
            return Slots.GetAllSpinRecordWin();
        if (respinTotalWinSofar)
            return Slots.GetReSpinContext()?.TotalWinSoFar ?? 0;
        ulong win = Slots.GetOutcomeListWin(OutcomeTypes);
        // Swaps the record's whole win for that of the chosen outcomes: 500 on the bet, 200 from
        // the record and 50 from the chosen outcomes make the meter end at 350.
        singleBetWin = singleBetWin + win - Slots.GetSpinRecordWin();
        return win;
    }

    /// <param name="win">Coins to add.</param>
    /// <param name="singleBetWin">What the meter shows in the end.</param>
    /// <param name="finishCallback">Called once, whatever way it ends.</param>
    public void Execute(ulong win, ulong singleBetWin, Action? finishCallback)
    {
        // Stored first, because a zero win goes straight to Finish, which takes the callback from
        // this field. The settings of the last roll are dropped too: a celebration sets none, so
        // its OnComplete then stops no jet and plays no closing clip.
        _finishCallback = finishCallback;
        (_currentSetting, _currentAudioClipInfo, _slamAction) = (null, null, null);
        if (win == 0)
        {
            Finish();
            return;
        }
        Source.Stop();
        // The win in bets; the cast keeps the fraction, so 250 coins at a bet of 100 give 2.5.
        double ratio = win / (double)Slots.GetBetAmount();
        AppBigWinSettings bigWins = _slotsToApp.GetWinCelebrationSetting();
        if (bigWins.Find(ratio) is { } tier)
            Celebrate(win, singleBetWin, ratio, tier, bigWins.backGroundDucking);
        else
            Roll(win, singleBetWin, ratio);
    }

    void Celebrate(ulong win, ulong singleBetWin, double ratio, BigWin tier, float ducking)
    {
        Agent.music?.FadeTo(ducking, FadeSeconds);
        _reelsController?.ShowBlackMask(1);
        // The returned slam action is not kept and no listeners are added, so the spin button and
        // the bet do not hurry a celebration from here.
        _slotsToApp.AnimateWinMeter(Agent.stage, (float)ratio, win, singleBetWin, Write, OnComplete);
        // The interface is read again when the delay is over, as the window may have lost it by
        // then.
        if (BalanceMeter)
            GameCoroutine.DelayCall(() => Agent.slotsWindow.SlotsAppInterface?.RollupBalanceMeter(win, tier.RollupDuration), tier.Delay);
    }

    void Roll(ulong win, ulong singleBetWin, double ratio)
    {
        // Without a level, or a sound for it below, the meter does not roll, but Finish still runs
        // so that the graph and the callback go on.
        if (_slotsToApp.GetMeterRollUpSettingInfo(Agent.stage, ratio) is not { } level)
        {
            Finish();
            return;
        }
        WinMeterAudioSettings? sounds = Agent.slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(Agent.stage)?.WinMeterAudioSettings;
        if (sounds == null || Last(sounds.WinMeterAudioSettingsMap, level.BetRatio) is not { } sound)
        {
            SdkService.LogError($"slot {Agent.slotsWindow.Node.Name} doesn't contain a win meter audio . BetRatio :{level.BetRatio}, check the winMeterStageAudioClip");
            Finish();
            return;
        }
        (_currentSetting, _currentAudioClipInfo) = (level, sound);
        StartJet(level);
        if (sound.MainClip != null)
        {
            Source.Loop = sounds.isLoop;
            Source.Play(sound.MainClip);
            // A synced clip joins the background music at its present position, or starts at 0
            // without music; others start at their own offset.
            Source.Time = sound.ForceSyncWithBGM ? Agent.music?.audioSource?.Time ?? 0 : sound.StartTimeOffset;
        }
        Agent.music?.FadeTo(sound.BackGroundDucking, FadeSeconds);

        // Added before the animation starts, so that OnComplete finds them to remove even if the
        // animation were to complete at once.
        _slotsToApp.AddSpinBtnListener(OnPress);
        SlotsEventDispatcher.AddListener(SlotsEvents.BET_CHANGE, Slam);
        _slamAction = _slotsToApp.AnimateWinMeter(Agent.stage, (float)ratio, win, singleBetWin, Write, OnComplete);
        if (BalanceMeter)
            _slotsToApp.RollupBalanceMeter(win, level.Duration);
    }

    string Write(ulong coins) => Utilities.GetCoinStr(coins, UseComma, UseKMBT);

    void OnPress(PointerData? press) => Slam();

    /// <summary>
    /// The listeners go first, so a press followed by a change of the bet hurries the roll only
    /// once.
    /// </summary>
    void Slam()
    {
        RmvListeners();
        _slamAction?.Invoke();
    }

    void RmvListeners()
    {
        _slotsToApp.RmvSpinBtnListener(OnPress);
        SlotsEventDispatcher.RmvListener(SlotsEvents.BET_CHANGE, Slam);
    }

    /// <summary>
    /// A task that is stopped in the middle of a roll leaves no handler behind on the button or the
    /// bet event.
    /// </summary>
    protected override void OnStop() => RmvListeners();

    void OnComplete(bool quickFinish, string text)
    {
        RmvListeners();
        _slotsToApp.SlamBalanceMeter();
        // Switched off before EndMusic, so that an ending within the clip plays out once and does
        // not start over.
        Source.Loop = false;
        EndMusic(quickFinish);
        StopJet();
        _reelsController?.HideBlackMask();
        Finish();
    }

    void EndMusic(bool quickFinish)
    {
        WinMeterLevelAudioSettings? sound = _currentAudioClipInfo;
        // Here the ending is part of the main clip. A normal finish lets it play on; a quick one
        // jumps ahead, so with TermStartTime 8 a slam at second 3 continues at 8, restarting the
        // source if it has gone silent.
        if (sound is { ForceSyncWithBGM: false, TermBakedIn: true })
        {
            if (quickFinish)
            {
                Source.Time = sound.TermStartTime;
                if (!Source.IsPlaying)
                    Source.Play();
            }
            return;
        }
        Source.Stop();
        if (sound is { TermBakedIn: false, TermClip: not null })
            Source.Play(sound.TermClip);
    }

    /// <summary>The last record's win leads on to the next stage.</summary>
    void Finish()
    {
        Agent.music?.FadeTo(1, FadeSeconds);
        // Taken out of the field before the call, so that it runs once and a callback that starts
        // Execute again does not have its new callback wiped.
        Action? callback = _finishCallback;
        _finishCallback = null;
        callback?.Invoke();
        if (!Slots.HasMoreSpinRecord())
            SlotsEventDispatcher.Dispatch(SlotsEvents.ANIMATE_WINMETER, Slots.GetNextStage());
        EndAction();
    }

    // ---- coins that spray out of the meter ----

    void StartJet(MeterRollUpSettings.LevelInfo level)
    {
        if (_winMeterEffController is not { } effects || JetOf(level) is not { } jet)
            return;
        // This jet may still be waiting to be hidden after the last roll; without stopping that
        // routine, its node would go off in the middle of this one.
        if (jet == toBeHidenEffectObj)
        {
            fadeOut?.Stop();
            toBeHidenEffectObj = null;
        }
        // The last playAudio entry not above the ratio decides; with no such entry the result is
        // false and the jet stays silent.
        if (Last(effects.playAudio, level.BetRatio) && effects.audioSource is { } speaker && _slotsToApp.GetMeterRollUpCoinJetAudio() is { } sound)
        {
            speaker.Loop = true;
            speaker.Play(sound);
        }
        jet.Emits = true;
        jet.Node.Active = true;
        jet.Play();
    }

    void StopJet()
    {
        if (_currentSetting == null || _winMeterEffController is not { } effects || JetOf(_currentSetting) is not { } jet)
            return;
        jet.Stop();
        jet.Emits = false;
        toBeHidenEffectObj = jet;
        // The player may have left the machine while the meter rolled.
        fadeOut = GameCoroutine.DelayCall(() => Hide(jet), effFadeOutDuration);
        effects.audioSource?.Stop();
    }

    void Hide(Particles jet)
    {
        jet.Node.Active = false;
        // Another jet may have been stopped since, and its mark must stay for StartJet to find.
        if (toBeHidenEffectObj == jet)
            toBeHidenEffectObj = null;
    }

    /// <summary>A win below the first level has the first jet.</summary>
    Particles? JetOf(MeterRollUpSettings.LevelInfo level)
    {
        OrderedDictionary<float, Particles> jets = _winMeterEffController!.efObjs;
        return Last(jets, level.BetRatio) ?? (jets.Count > 0 ? jets.GetAt(0).Value : null);
    }

    /// <summary>The last entry for a ratio that is not above the level's.</summary>
    static T? Last<T>(OrderedDictionary<float, T> map, float ratio)
    {
        // Later matches overwrite earlier ones, so the map must be in ascending order: keys 1, 5
        // and 20 with ratio 7 give the entry of 5. Without a match the default remains, null for a
        // jet and false for a flag.
        T? found = default;
        foreach ((float from, T value) in map)
        {
            if (from <= ratio)
                found = value;
        }
        return found;
    }
}
