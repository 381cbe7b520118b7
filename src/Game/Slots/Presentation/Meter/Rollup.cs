using System.Collections;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Rolls a win up for as long as the stage's own tune for it lasts. The spin button hurries it.</summary>
public abstract class Rollup : GraphAction<StageController>
{
    public bool BalanceMeter = true;

    float _clipEndTime;
    Routine? waiting;

    protected static SlotsService Slots => Services.slotService;
    protected ISlotsToApp App => Agent.slotsWindow.SlotsAppInterface!;
    protected Speaker Source => Agent.slotsWindow.rollupController.AudioSource;

    /// <summary>Runs for as long as the level of this win says. Without a level the task ends.</summary>
    protected RollupSettings.LevelInfo? Begin(ulong win, out float ratio)
    {
        ratio = (float)win / Slots.GetBetAmount();
        App.AddSpinBtnListener(OnPress);
        if (Find(ratio) is not { } level)
        {
            EndAction();
            return null;
        }
        waiting = StartRoutine(EndAfter(level.Duration));
        return level;
    }

    /// <summary>The first level whose key is above the ratio.</summary>
    RollupSettings.LevelInfo? Find(float ratio)
    {
        OrderedDictionary<float, RollupSettings.LevelInfo>? levels = Agent.slotsSettings?.rollupSettings.ThresholdMap;
        foreach ((float below, RollupSettings.LevelInfo level) in levels ?? [])
        {
            if (below > ratio)
                return level;
        }
        Runner.Game.Log.Warning("Couldn't find roll up threshold");
        return levels != null && levels.TryGetValue(0, out RollupSettings.LevelInfo first) ? first : null;
    }

    protected void PlayTune(RollupSettings.LevelInfo level)
    {
        Source.Clip = level.WinTune;
        Source.Time = 0;
        Source.Play();
        _clipEndTime = level.clipEndTime;
    }

    /// <summary>Medium wins are worth a quieter music.</summary>
    protected void RollWin(ulong win, float ratio, float duration)
    {
        if (ratio is >= 5 and < 10)
            Agent.music?.FadeTo(0.2f, 1);
        App.RollupWinMeter(win, duration);
    }

    IEnumerator EndAfter(float seconds)
    {
        yield return new Wait(seconds);
        EndAction();
    }

    void OnPress(PointerData? press)
    {
        App.RmvSpinBtnListener(OnPress);
        App.SlamBalanceMeter();
        App.SlamWinMeter();
        if (Source.IsPlaying)
            Source.Time = _clipEndTime;
        EndAction();
    }

    protected override void OnStop()
    {
        Agent.slotsWindow.SlotsAppInterface?.RmvSpinBtnListener(OnPress);
        waiting?.Stop();
        Agent.music?.FadeTo(1, 1);
    }
}

/// <summary>Rolls up what the record at hand has won.</summary>
public sealed class MeterRollup : Rollup
{
    public bool WinMeter = true;

    protected override void OnExecute()
    {
        ulong win = Slots.GetSpinRecordWin();
        if (win == 0)
        {
            EndAction();
            return;
        }
        if (Begin(win, out float ratio) is not { } level)
            return;
        PlayTune(level);
        if (BalanceMeter && Slots.GetNextStage() == Stage.Base)
            App.RollupBalanceMeter(win, level.Duration);
        if (WinMeter)
            RollWin(win, ratio, level.Duration);
    }
}

/// <summary>Pays out what a feature has won when it is over.</summary>
public sealed class PostRollup : Rollup
{
    /// <summary>Free spins, respins or a pick bonus.</summary>
    public Stage SourceStage = Stage.Freespin;

    protected override void OnExecute()
    {
        switch (SourceStage)
        {
            case Stage.Freespin or Stage.Respin:
                if (Begin(Slots.SingleBetWin, out _) is { } time)
                    App.RollupBalanceMeter(Slots.SingleBetWin, time.Duration);
                break;
            case Stage.Picker:
                ulong win = Slots.GetPickBonusContext()?.Win ?? 0;
                Runner.Game.Log.Info($"PivkBonusContext.Win : {win}");
                if (Begin(win, out float ratio) is not { } level)
                    break;
                App.RollupBalanceMeter(win, level.Duration);
                if (win == 0)
                    break;
                PlayTune(level);
                RollWin(win, ratio, level.Duration);
                break;
        }
    }
}
