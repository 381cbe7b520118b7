/*
 * Handles trigger symbols from the server's answer to the end of the spin. CalculateHyperSpin
 * stores a result for each trigger symbol; ProcessHyperSpin then runs for each segment that stops,
 * plays its hit and, once per reel, may make the next reel wait. Waiting works through the step
 * counters and step times that the rolling code reads. HideHyperSpinEffect cleans up after the
 * last bounce. ForgetHyperSpin has to run before each spin, after the settings were read.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

// Trigger symbols are hit when they land; reels that may bring the last one keep the player waiting.
public partial class ReelSpin
{
    protected HyperSpinSettings? _hyperSpinSettings;

    /// <summary>By trigger symbol, for the spin that runs.</summary>
    protected Dictionary<int, HyperSpinResult> _hyperSpinResults = [];

    /// <summary>
    /// Pitch of the next anticipation sound by trigger symbol; it starts at 1 and rises with each
    /// sound played in the spin.
    /// </summary>
    readonly Dictionary<int, float> _hyperSpinAudioPitch = [];

    HyperEffectController? Effects => _reelsController.hyperEffectController;

    /// <summary>
    /// Null when the machine has no sounds for this stage; then nothing is calculated and no symbol
    /// is hit or anticipated.
    /// </summary>
    protected virtual void UpdateHyperSpinSettings() =>
        _hyperSpinSettings = _slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(Agent.stage)?.HyperSpin;

    void ForgetHyperSpin()
    {
        _hyperSpinResults.Clear();
        _hyperSpinAudioPitch.Clear();
        if (_hyperSpinSettings == null)
            return;
        foreach (int symbol in _hyperSpinSettings.SettingsBySymbol.Keys)
            _hyperSpinAudioPitch[symbol] = 1;
    }

    protected virtual void CalculateHyperSpin()
    {
        if (_hyperSpinSettings != null)
            _hyperSpinResults = HyperSpin.Calculate(_hyperSpinSettings);
    }

    /// <summary>
    /// OnSlam asks this to leave waiting reels alone on the first press. Before the server's answer
    /// the results are empty, so it is false for every reel.
    /// </summary>
    bool IsAnticipated(int reel)
    {
        foreach (HyperSpinResult result in _hyperSpinResults.Values)
        {
            if (result.ReelList.Contains(reel))
                return true;
        }
        return false;
    }

    bool IsAnyAnticipated() => _hyperSpinResults.Values.Any(result => result.ReelList.Count > 0);

    /// <summary>A segment has come to its stop.</summary>
    protected virtual void ProcessHyperSpin(Reel reel, Segment segment)
    {
        foreach ((int symbol, HyperSpinResult result) in _hyperSpinResults)
        {
            HyperSpinSettings.Settings settings = _hyperSpinSettings!.SettingsBySymbol[symbol];
            Hit(reel.reelIndex, segment, result, settings);
            // A reel has one segment in row 0, the first visible row, so the next reel is
            // lengthened once per symbol and not once per row.
            if (segment.segIndex == 0 && result.ReelList.Count > 0)
                Anticipate(reel.reelIndex, symbol, result, settings);
        }
    }

    protected virtual bool WhetherPlayHit(int reelIndex, int segIndex) => true;

    void Hit(int reelIndex, Segment segment, HyperSpinResult result, HyperSpinSettings.Settings settings)
    {
        if (!result.SymbolList.Contains(new(reelIndex, segment.segIndex)) || !WhetherPlayHit(reelIndex, segment.segIndex))
            return;
        Symbol symbol = segment.symbol!;
        symbol.Stop();
        // After the hit the symbol returns to Idle and joins the Hit sync group, which OnStop
        // clears.
        symbol.Play(AnimationType.Hit, false, 0, true)?.Completed += _ =>
        {
            symbol.Play(AnimationType.Idle, true, 0, true);
            SpineAnimationSyncManager.Add(AnimationSyncType.Hit, symbol.skeletonGraphic);
        };

        // Two triggers on one reel both move, but only the upper one is heard.
        bool isTopmost = !result.SymbolList.Exists(cell => cell.Reel == reelIndex && cell.Row < segment.segIndex);
        if (!isTopmost || settings.hitAudio.Count == 0)
            return;
        // Each reel with a trigger is heard a little higher than the one before.
        int ordinal = result.SymbolList.Select(cell => cell.Reel).Distinct().Count(other => other < reelIndex);
        // With triggers on reels 0, 2 and 4, reel 4 has ordinal 2; if there are just two sounds,
        // it repeats the last, index 1.
        Audio sound = settings.hitAudio[Math.Min(ordinal, settings.hitAudio.Count - 1)];
        _audioSource.Pan = settings.isHitStereo ? settings.hitAudioStereo.ElementAtOrDefault(reelIndex) : 0;
        _audioSource.PlayOneShot(sound);
        // The speaker is shared with the machine's other short sounds, so the pan goes back to the
        // centre when the clip is over.
        if (sound.Clip != null)
            Tween.After(sound.Clip.Length, () => _audioSource.Pan = 0).For(_audioSource);
    }

    void Anticipate(int reelIndex, int symbol, HyperSpinResult result, HyperSpinSettings.Settings settings)
    {
        // Comes before the early return, so that the landed reel loses its effect even when no
        // other reel has to wait.
        EndEffect(reelIndex);
        int next = reelIndex + 1, order = result.ReelList.IndexOf(next);
        // A second press has ended all waiting, also that which had not begun.
        if (order < 0 || _hyperSpinSlammed)
            return;
        Runner.Game.Log.Info($"Hyper spin is triggered on reel {next}");
        if (Effects is { } effects)
        {
            // A missing entry leaves this reel silent and the pitch as it was.
            if (settings.hyperSpinAudio.ElementAtOrDefault(order) is { } sound && _hyperSpinAudioSource is { } speaker)
            {
                speaker.Play(sound);
                speaker.Pitch = _hyperSpinAudioPitch[symbol];
                _hyperSpinAudioPitch[symbol] += settings.hyperSpinPitchIncrease;
                Runner.Game.Log.Info($"play hyperspin audio{order}");
            }
            if (1 - settings.hyperSpinBGDucking > 0.01f)
                Agent.music?.FadeTo(settings.hyperSpinBGDucking, 0);
            if (effects.introAnim != null)
                effects.Play(next);
            else
                effects.Show(next);
        }

        SpinFor(next, settings.numberOfSymbolsSpinBy);
        // The next reel gets the waiting step time; all others go back to the plain one, whatever
        // turbo or a slam had set.
        for (int i = 0; i < _speedByReel.Count; i++)
            _speedByReel[i] = i == next ? settings.perSymbolAdvanceDuration : _spinnerSettings.perSymbolAdvanceDuration;
        // Every later reel goes on for as long as one more reel that keeps the player waiting.
        int more = (int)(settings.perSymbolAdvanceDuration / _spinnerSettings.perSymbolAdvanceDuration * settings.numberOfSymbolsSpinBy);
        // With steps of 0.025 against 0.05 seconds and a count of 40, more is 20: the reel after
        // next gets 60 steps, the one after that 80.
        for (int later = next + 1; later < SymbolsRemaining.Count; later++)
            SpinFor(later, settings.numberOfSymbolsSpinBy + (later - next) * more);
    }

    /// <summary>
    /// Shifts all counters of the reel by the same amount, so that the top one becomes count and
    /// the differences between rows stay. A top counter of 7 and a count of 40 add 33 to each.
    /// </summary>
    void SpinFor(int reelIndex, int count) => Lengthen(reelIndex, count - SymbolsRemaining[reelIndex][0]);

    /// <summary>
    /// Does nothing unless this reel's effect is showing, so a reel that lands without one doesn't
    /// cut off the sound.
    /// </summary>
    void EndEffect(int reelIndex)
    {
        if (Effects is not { } effects || reelIndex >= effects.hyperObjs.Count || !effects.hyperObjs[reelIndex].Active)
            return;
        if (effects.outroAnim != null)
            effects.Stop(reelIndex);
        else
            effects.Hide(reelIndex);
        StopHyperSpinAudioSource();
    }

    protected virtual void StopHyperSpinAudioSource() => _hyperSpinAudioSource?.Stop();

    /// <summary>All reels stand.</summary>
    protected virtual void HideHyperSpinEffect(Reel reel)
    {
        // The reel passed in is the one whose segment came to rest last. Only its effect may play
        // an outro; the others are hidden at once.
        if (Effects is not { } effects)
            return;
        EndEffect(reel.reelIndex);
        if (IsAnyAnticipated())
            Agent.music?.FadeIn(0);
        for (int i = 0; i < effects.hyperObjs.Count; i++)
        {
            if (i != reel.reelIndex)
                effects.Hide(i);
        }
    }
}
