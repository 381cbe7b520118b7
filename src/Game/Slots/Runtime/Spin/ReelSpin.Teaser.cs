/*
 * Decides, when the server has answered, whether a teaser plays. ProcessPreCog has to follow
 * CalculateHyperSpin, since a spin with anticipated reels gets none. It lengthens all reels and
 * blocks slamming until the teaser's callback frees it.
 */
using Beaconry.Slots.Outcomes;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

// Before some of the big wins the machine teases the player, and the reels roll on meanwhile.
public partial class ReelSpin
{
    protected PrecogSettings? _precogSettings;

    protected void ProcessPreCog()
    {
        if (!JudgeWhetherPreCog())
            return;
        // The same amount for each reel keeps the order in which they stop.
        for (int reel = 0; reel < SymbolsRemaining.Count; reel++)
            Lengthen(reel, _precogSettings!.addSymbolsCount);
        // OnSlam gives up at the first reel that refuses, so this one flag holds back all reels.
        _canSlam[0] = false;
        PlayPreCog();
    }

    protected virtual bool JudgeWhetherPreCog()
    {
        const OutcomeTypes features = OutcomeTypes.FreeSpinOutcome | OutcomeTypes.ReSpinOutcome | OutcomeTypes.PickBonusOutcome | OutcomeTypes.JackpotOutcome;
        return _precogSettings != null
            && _slotService.GetOutcomeList(features) is not { Count: > 0 }
            && !IsAnyAnticipated()
            && (double)_slotService.GetSpinRecordWin() / _slotService.GetBetAmount() >= _precogSettings.triggerBetRatio
            && Runner.Game.Dice.Int(0, 100) <= _precogSettings.triggerProbability;
    }

    /// <summary>Nobody can slam until it sets <see cref="_canSlam"/> for the first reel again.</summary>
    protected virtual void PlayPreCog()
    {
        if (_slotsWindow.precogController is not { } teaser)
        {
            _canSlam[0] = true;
            return;
        }
        PlayPreCogAudio();
        teaser.Play(_precogSettings!.duration, () =>
        {
            _canSlam[0] = true;
            Agent.music?.FadeTo(1, 0.2f);
        });
    }

    protected virtual void PlayPreCogAudio()
    {
        // Without a clip the music isn't ducked either.
        if (audioSettings?.Precog is not { Clip: not null } teaser)
            return;
        _audioSource.PlayOneShot(teaser);
        Agent.music?.FadeTo(audioSettings.PrecogBackgroundDucking, 0.2f);
    }
}
