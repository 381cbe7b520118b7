using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>
/// One spin of a stage's reels: they start before the server has answered, roll until it has, and land on its stops one
/// after the other. The spin button cuts it short, a second press also the reels that keep the player waiting.
/// Machines derive from it and change single steps.
/// </summary>
/// <remarks>
/// All segments of a reel move one row at a time. Each row has a counter of the steps that are left; a segment that
/// arrives at a row reads it and either goes on or stops there, so that a reel stops as a whole.
/// </remarks>
public partial class ReelSpin : GraphAction<StageController>
{
    const float turboSpdMul = 0.5f;

    public bool ReplaceMysterySymbolsDirectly;

    /// <summary>Symbol that plays its tail where enough of it follow each other; -1 for none.</summary>
    public int TailSymbolId = -1;
    public int TailSymbolMinCount = 1;

    protected SlotsService _slotService = null!;
    protected SlotsWindow _slotsWindow = null!;
    protected ReelsController _reelsController = null!;
    protected Speaker _audioSource = null!;
    protected Speaker? _hyperSpinAudioSource;
    protected SpinnerSettings _spinnerSettings = null!;
    protected ReelsSettings _reelsSettings = null!;
    protected StageAudioSettings? audioSettings;

    /// <summary>Steps left, by reel and by position from the top.</summary>
    protected readonly List<List<int>> SymbolsRemaining = [];

    /// <summary>Seconds of a step, by reel.</summary>
    protected readonly List<float> _speedByReel = [];

    /// <summary>A slam goes no further than the first reel that refuses it.</summary>
    protected readonly List<bool> _canSlam = [];

    /// <summary>Whether the spin button may slam.</summary>
    protected bool SlamEnable = true;
    protected bool _slammed, _hyperSpinSlammed, _responseReceived;

    /// <summary>The reels don't land while it is set, whatever the server has said.</summary>
    protected bool _keepRolling;

    /// <summary>Segments that still move. The spin ends with the last of them.</summary>
    protected int _segmentDoneCounter;

    readonly Dictionary<Segment, Steps> steps = [];
    readonly HashSet<int> _mysterySymbolIDs = [];
    int _tallestVisible;

    /// <summary>What follows the steps of a segment. Made once, so that rolling leaves no garbage.</summary>
    sealed record Steps(Action Advanced, Action Bounced);

    protected IReadOnlyList<Reel> Reels => _reelsController.reelMatrix.reels;

    protected override string? OnInit()
    {
        _slotService = Services.slotService;
        _slotsWindow = Agent.slotsWindow;
        if (Agent.reelsController == null || Agent.slotsSettings == null)
            return $"{Agent.Node.Name} has no reels to spin, or no settings for them";
        _reelsController = Agent.reelsController;
        _audioSource = _slotsWindow.oneShot.audioSource;
        _hyperSpinAudioSource = _reelsController.hyperEffectController?.audioSource;
        audioSettings = _slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(Agent.stage);
        for (int i = 0; i < _slotsWindow.symbolAssetSet.symbols.Count; i++)
        {
            if (_slotsWindow.symbolAssetSet.symbols[i].Get<Symbol>() is { isMystery: true })
                _mysterySymbolIDs.Add(i);
        }
        foreach (Reel reel in Reels)
        {
            _canSlam.Add(true);
            _speedByReel.Add(0);
            SymbolsRemaining.Add([]);
        }
        return null;
    }

    // ---- start ----

    protected override void OnExecute()
    {
        UpdateHyperSpinSettings();
        SlotsSettings settings = Agent.slotsSettings!;
        (_spinnerSettings, _reelsSettings, _precogSettings) = (settings.spinnerSettings, settings.reelsSettings, settings.precogSettings);
        _responseReceived = _keepRolling = _slammed = _hyperSpinSlammed = false;
        ISlotsToApp app = _slotsWindow.SlotsAppInterface!;
        if (SlamEnable)
            app.AddSpinBtnListener(OnSpinClick);
        GlobalDispatcher.AddListener(EventName.SPIN_RESPONSE_SUCCEED, OnSpinResponseSucceed);
        _segmentDoneCounter = _tallestVisible = 0;
        ForgetHyperSpin();
        SetSymbolsRemaining();
        ResetSpeedByReel();
        UpdateBalanceMeter();
        _slotService.SpinRequest();
        foreach (Reel reel in Reels)
        {
            _canSlam[reel.reelIndex] = true;
            _tallestVisible = Math.Max(_tallestVisible, reel.segments.Count);
            SpinStart(reel);
        }
        if (_segmentDoneCounter > 0)
            PlayReelStartAudio();
        app.SpinStart();
    }

    protected virtual void SetSymbolsRemaining()
    {
        foreach (Reel reel in Reels)
        {
            List<int> counters = SymbolsRemaining[reel.reelIndex];
            counters.Clear();
            for (int i = 0; i < reel.segments.Count; i++)
                counters.Add(_spinnerSettings.numberOfSymbolsSpinBy[reel.reelIndex]);
        }
    }

    protected void ResetSpeedByReel()
    {
        float step = _spinnerSettings.perSymbolAdvanceDuration * (_slotsWindow.SlotsAppInterface!.IsTurboSpin ? turboSpdMul : 1);
        for (int i = 0; i < _speedByReel.Count; i++)
            _speedByReel[i] = step;
    }

    /// <summary>The bet leaves the balance at once, before the server has taken it.</summary>
    protected void UpdateBalanceMeter()
    {
        if (Agent.stage == Stage.Base)
            _slotsWindow.SlotsAppInterface!.SetBalanceMeter(Services.playerService.Coin - Math.Min(Services.playerService.Coin, _slotService.GetBetAmount()));
    }

    protected virtual void PlayReelStartAudio() => _audioSource.PlayOneShot(audioSettings?.ReelStart);

    /// <summary>The first step swings back before it goes.</summary>
    protected virtual void SpinStart(Reel reel)
    {
        foreach (Segment segment in reel.segments)
        {
            _segmentDoneCounter++;
            Tween.By(segment.Node, Props.LocalY, -_reelsSettings.symbolHeight, _spinnerSettings.buckUpAcceDuration)
                .Ease(_spinnerSettings.startCurve)
                .Delay(_spinnerSettings.reelStartDelay[reel.reelIndex])
                .Fixed()
                .OnDone(StepsOf(reel, segment).Advanced);
        }
    }

    Steps StepsOf(Reel reel, Segment segment) =>
        steps.TryGetValue(segment, out Steps? known) ? known : steps[segment] = MakeSteps(reel, segment);

    Steps MakeSteps(Reel reel, Segment segment) => new(() => OnAdvance(reel, segment), () => OnEndBounceDone(reel, segment));

    // ---- rolling ----

    protected virtual void OnAdvance(Reel reel, Segment segment)
    {
        CheckSymbolsRemaining(reel, segment);
        bool isNew = IsLowest(reel, segment);
        if (isNew)
        {
            segment.Node.LocalPosition += new System.Numerics.Vector3(0, _reelsSettings.symbolHeight * reel.segments.Count, 0);
            segment.segIndex = -reel.numAbove;
            PullNewAboveSymbol(reel, segment);
            reel.segments.Remove(segment);
            reel.segments.Insert(0, segment);
        }
        else
        {
            segment.segIndex++;
        }

        int position = segment.segIndex + reel.numAbove;
        List<int> counters = SymbolsRemaining[reel.reelIndex];
        if (counters[position] == 1 && !_keepRolling)
        {
            OnPrepareStop(reel, segment);
        }
        else
        {
            if (TailSymbolId == -1 || segment.symbol?.id != TailSymbolId)
                segment.symbol?.Pass(true);
            else if (isNew)
                CheckPlayTailAnimation(reel, segment);
            Tween.By(segment.Node, Props.LocalY, -_reelsSettings.symbolHeight, _speedByReel[reel.reelIndex])
                .Ease(Ease.Linear)
                .Fixed()
                .OnDone(StepsOf(reel, segment).Advanced);
        }
        counters[position]--;
    }

    static bool IsLowest(Reel reel, Segment segment) => segment.segIndex + 1 == reel.numVisible + reel.numBelow;

    /// <summary>Until the server has answered no reel comes so close to its stop that it could miss it.</summary>
    protected virtual void CheckSymbolsRemaining(Reel reel, Segment segment)
    {
        if (!IsLowest(reel, segment) || _responseReceived && !_keepRolling)
            return;
        int left = SymbolsRemaining[reel.reelIndex][^1];
        int count = reel.segments.Count;
        if (left > count)
            return;
        // The later reels as well, so that they still stop one after the other.
        for (int i = reel.reelIndex; i < SymbolsRemaining.Count; i++)
            Lengthen(i, count - left + 1);
    }

    protected void Lengthen(int reelIndex, int by)
    {
        List<int> counters = SymbolsRemaining[reelIndex];
        for (int i = 0; i < counters.Count; i++)
            counters[i] += by;
    }

    // ---- new symbols ----

    protected virtual void PullNewAboveSymbol(Reel reel, Segment segment)
    {
        segment.ChangeSymbolTo(_slotsWindow, PullNewSymbolIndex(reel, segment));
        SetSymbolSkin(reel, segment);
        SetSegmentSibling(reel, segment);
        // One from the pool stands at its beginning already.
        segment.symbol!.Play(AnimationType.Idle, true);
    }

    protected virtual void SetSymbolSkin(Reel reel, Segment segment) { }

    /// <summary>The strip's next symbol. At the right moment the strip jumps to where the server wants it to stop.</summary>
    protected int PullNewSymbolIndex(Reel reel, Segment segment)
    {
        reel.currentStop--;
        int stop = reel.currentStop - reel.numAbove;
        if (_responseReceived && !_keepRolling && SymbolsRemaining[reel.reelIndex][0] == reel.segments.Count)
            stop = _slotService.GetReelStripInfoList()[reel.reelIndex].Stop + reel.numVisible + reel.numBelow - 1;
        int symbol = _slotService.GetSymbolPrefabIdx(GetReelStripId(reel.reelIndex), ref stop);
        reel.currentStop = stop + reel.numAbove;
        return ReplaceMysterySymbolsDirectly ? WithoutMystery(reel, symbol) : symbol;
    }

    int WithoutMystery(Reel reel, int symbol)
    {
        if (_slotService.GetSpinRecord() is { } record)
            return record.ReelStripInfoList[reel.reelIndex].Mystery.GetValueOrDefault(symbol, symbol);
        if (!_mysterySymbolIDs.Contains(symbol))
            return symbol;
        Runner.Game.Log.Info($"Replace Mystery {symbol} to 2");
        return 2;
    }

    protected virtual int GetReelStripId(int reelIndex) => _responseReceived
        ? _slotService.GetSpinResponseReelStripId(reelIndex)
        : _slotService.GetDefaultReelStripId(_slotsWindow.CurStage, reelIndex);

    /// <summary>Symbols that are larger than their cell are drawn over the others.</summary>
    protected internal static void SetSegmentSibling(Reel reel, Segment segment)
    {
        if (!segment.symbol!.isOversize)
        {
            segment.Node.ToBack();
            return;
        }
        int first = reel.segments.FindIndex(other => other.symbol is { isOversize: true });
        segment.Node.Index = Math.Max(0, (first < 0 ? reel.segments.Count - 1 : first) - 1);
    }

    protected void CheckPlayTailAnimation(Reel reel, Segment segment)
    {
        int from = reel.segments.IndexOf(segment), count = reel.segments.Count;
        for (int i = 0; i < TailSymbolMinCount; i++)
        {
            if (reel.segments[(from + i) % count].symbol?.id != TailSymbolId)
                return;
        }
        segment.symbol!.Play(AnimationType.Tail, true, 0, true);
    }

    // ---- the server has answered ----

    protected virtual void OnSpinResponseSucceed()
    {
        _responseReceived = true;
        CalculateHyperSpin();
        ProcessPreCog();
        if (_slammed)
            OnSlam();
    }

    protected virtual void OnSpinClick(PointerData? press)
    {
        if (!SlamEnable)
            return;
        if (_slammed)
            _hyperSpinSlammed = true;
        _slammed = true;
        OnSlam();
    }

    /// <summary>Lets the reels stop as soon as they can, one step after each other.</summary>
    protected virtual void OnSlam()
    {
        if (!_responseReceived || _keepRolling)
            return;
        for (int reel = 0; reel < SymbolsRemaining.Count; reel++)
        {
            if (!_canSlam[reel])
                return;
            if (!_hyperSpinSlammed && IsAnticipated(reel))
                continue;
            int left = SymbolsRemaining[reel][0];
            if (_tallestVisible >= left)
                continue;
            if (left - reel - _tallestVisible >= 0)
                Lengthen(reel, reel + _tallestVisible + 1 - left);
            _speedByReel[reel] = _spinnerSettings.perSymbolAdvanceSDurationOnSlam;
        }
    }

    // ---- stopping ----

    protected virtual void OnPrepareStop(Reel reel, Segment segment)
    {
        segment.symbol!.Pass(false);
        segment.symbol.Rest();
        ProcessHyperSpin(reel, segment);
        Node node = segment.Node;
        Tween bounce = _slammed
            ? Tween.By(node, Props.LocalY, _spinnerSettings.bounceOffset, _spinnerSettings.bounceDuration).Ease(_spinnerSettings.endCurve)
            : Tween.Punch(node, new(node.LocalPosition.X, -30, node.LocalPosition.Z), 0.2f, 15, 0.5f);
        bounce.Fixed().OnDone(StepsOf(reel, segment).Bounced);
        if (segment.segIndex != reel.numVisible)
            return;
        PlayReelStopAudio(reel.reelIndex);
        _reelsController.ShowStop(reel.reelIndex);
    }

    protected virtual void PlayReelStopAudio(int reelIndex)
    {
        if (_reelsSettings.reelStopAudio.ElementAtOrDefault(reelIndex) is { } clip)
            _audioSource.PlayOnce(clip);
    }

    protected virtual void OnEndBounceDone(Reel reel, Segment segment)
    {
        if (segment.symbol is { isOversize: true } large)
        {
            if (segment.IsVisible)
                _reelsController.SetSymbolDown(reel.reelIndex, segment.segIndex);
            else
                large.Stop();
        }
        if (--_segmentDoneCounter > 0)
            return;
        HideHyperSpinEffect(reel);
        _slotsWindow.SlotsAppInterface?.SpinEnd();
        OnEndSpin();
    }

    protected virtual void OnEndSpin() => EndAction();

    protected override void OnStop()
    {
        RevertAllSymbolsOnStop();
        SpineAnimationSyncManager.Clear(AnimationSyncType.Hit);
        _audioSource.Pan = 0;
        _hyperSpinAudioSource?.Pitch = 1;
        if (SlamEnable)
            _slotsWindow.SlotsAppInterface?.RmvSpinBtnListener(OnSpinClick);
        GlobalDispatcher.RmvListener(EventName.SPIN_RESPONSE_SUCCEED, OnSpinResponseSucceed);
    }

    protected virtual void RevertAllSymbolsOnStop()
    {
        foreach (Reel reel in Reels)
        {
            foreach (Segment segment in reel.segments)
            {
                if (!segment.isFake)
                    segment.symbol?.Play(AnimationType.Idle, true);
            }
        }
    }
}
