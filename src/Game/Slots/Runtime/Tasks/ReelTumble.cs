/*
 * Plays one spin from the press of the button to the last bounce. OnExecute only adds two
 * listeners: the press sends the request, and the reply event makes SpinStart lift the segments of
 * each reel, give them their new symbols and let them drop. Each landing leads through DoBounce to
 * OnBounceDone, where one particular segment ends the action. OnStop takes both listeners away
 * again.
 */
using System.Numerics;

namespace Beaconry.Slots.Runtime;

/// <summary>A spin in which the new symbols fall into the reels, the lowest first. A press of the spin button starts it.</summary>
public sealed class ReelTumble : GraphAction<StageController>
{
    SlotsService _slotService = null!;
    TumblerSettings _tumblerSettings = null!;
    ReelsSettings _reelsSettings = null!;

    ReelsController Reels => Agent.reelsController!;
    ISlotsToApp App => Agent.slotsWindow.SlotsAppInterface!;

    protected override string? OnInit()
    {
        _slotService = Services.slotService;
        return null;
    }

    protected override void OnExecute()
    {
        SlotsSettings settings = Agent.slotsWindow.stageCtrls[Agent.slotsWindow.CurStage].slotsSettings!;
        (_tumblerSettings, _reelsSettings) = (settings.tumblerSettings, settings.reelsSettings);
        App.AddSpinBtnListener(OnSpinClick);
        GlobalDispatcher.AddListener(EventName.SPIN_RESPONSE_SUCCEED, OnSpinResponseSucceed);
    }

    void OnSpinClick(PointerData? press)
    {
        // One spin at a time: a second press would take a second bet.
        Agent.slotsWindow.SlotsAppInterface!.RmvSpinBtnListener(OnSpinClick);
        App.RollupWinMeter(0, 0);
        _slotService.SpinRequest();
    }

    void OnSpinResponseSucceed() => Reels.reelMatrix.reels.ForEach(SpinStart);

    void SpinStart(Reel reel)
    {
        // The first and the last segment stay out of the fall. With 5 segments last is 3, so
        // segments 1 to 3 go up by 3 symbol heights and drop by the same amount.
        int last = reel.segments.Count - 2;
        float height = _reelsSettings.symbolHeight * last;
        for (int i = 1; i <= last; i++)
        {
            Segment segment = reel.segments[i];
            segment.Node.LocalPosition += new Vector3(0, height, 0);
            segment.ChangeSymbolTo(Agent.slotsWindow, PullNewSymbolIndex(reel, segment));
            // With last = 3, segment 3 waits only for the start delay of its reel, segment 2 one
            // segmentDelay longer and segment 1 two.
            Tween.By(segment.Node, Props.LocalY, -height, _tumblerSettings.fallingDuration)
                .Ease(Ease.InQuad)
                .Delay(_tumblerSettings.reelStartDelay[reel.reelIndex] + _tumblerSettings.segmentDelay * (last - i))
                .OnDone(() => DoBounce(reel, segment));
        }
    }

    int PullNewSymbolIndex(Reel reel, Segment segment)
    {
        // The stop goes in by ref, so the service can alter it, and the reel keeps the value that
        // comes back.
        int stop = _slotService.GetReelStripInfoList()[reel.reelIndex].Stop + segment.segIndex;
        int symbol = _slotService.GetSymbolPrefabIdx(_slotService.GetSpinResponseReelStripId(reel.reelIndex), ref stop);
        reel.currentStop = stop;
        return symbol;
    }

    void DoBounce(Reel reel, Segment segment)
    {
        Vector3 at = segment.Node.LocalPosition;
        Tween.Punch(segment.Node, new(at.X, _tumblerSettings.bounceHeight, at.Z),
                _tumblerSettings.bounceDuration, _tumblerSettings.bounceVibrato, _tumblerSettings.bounceElasticity)
            .OnDone(() => OnBounceDone(reel, segment));
    }

    /// <summary>The last symbol to land is the top one of the last reel.</summary>
    void OnBounceDone(Reel reel, Segment segment)
    {
        if (reel == Reels.reelMatrix.reels[^1] && segment.segIndex == 0)
            EndAction();
    }

    protected override void OnStop()
    {
        // An action that is stopped before any press still listens to the button, so the listener
        // is removed here as well.
        Agent.slotsWindow.SlotsAppInterface?.RmvSpinBtnListener(OnSpinClick);
        GlobalDispatcher.RmvListener(EventName.SPIN_RESPONSE_SUCCEED, OnSpinResponseSucceed);
    }
}
