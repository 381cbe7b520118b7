using Beaconry.Lobby;
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>A machine on the screen: its stages, its symbols and what all stages share.</summary>
public partial class SlotsWindow : UIWindow, IAppToSlots
{
    public Dictionary<Stage, StageController> stageCtrls = [];
    public SlotAudioSettings? audioSettings;
    [Needed] public SymbolAssetSet symbolAssetSet = null!;
    [Needed] public GameObjectPool pool = null!;

    /// <summary>How many views of each symbol are made in advance.</summary>
    public int symbolCacheNum;
    [Needed] public PopUpController popUpController = null!;
    [Needed] public RollupController rollupController = null!;
    [Needed] public OneShot oneShot = null!;
    public HyperEffectController? sharedHyperEffCtrl;
    public SharedObjectContainer? SharedObjectContainer;
    public LineOutComeDrawer? lineOutComeDrawer;
    public PreCogController? precogController;
    public Speaker? symbolAudio;

    /// <summary>The machine's own look for the coins that spray out of the win meter; none, no coins.</summary>
    public WinMeterEffControllerConfig? winMeterEffControllerConfig;

    readonly Subscriptions heard = new();

    /// <summary>None before <see cref="Init"/> and after the machine was left.</summary>
    public ISlotsToApp? SlotsAppInterface { get; private set; }

    /// <summary>The stage that the game around the machine was last told of.</summary>
    public Stage CurStage { get; private set; }

    public GraphRunner CurFSMOwner => stageCtrls[CurStage].fsmOwner;

    protected override void OnCreated()
    {
        foreach (Node symbol in symbolAssetSet.symbols)
            pool.Warm(symbol, symbolCacheNum);
        popUpController.SlotsWindow = this;
        foreach (StageController stage in stageCtrls.Values)
        {
            stage.fsmOwner.Enabled = false;
            stage.slotsWindow = this;
            if (sharedHyperEffCtrl != null)
                stage.reelsController?.hyperEffectController = sharedHyperEffCtrl;
        }
    }

    public void Init(ISlotsToApp iapp)
    {
        SlotsAppInterface = iapp;
        AddListener();
        Node.Active = true;
        foreach (StageController stage in stageCtrls.Values)
            stage.Init();
        FSMEnable();
    }

    /// <summary>The player returns to the lobby; the window itself is closed by whoever opened it.</summary>
    public void Exit()
    {
        FSMDisable();
        // Reels that still roll would report to a game that has gone on.
        Game.Tweens.KillBelow(Node);
        foreach (StageController stage in stageCtrls.Values)
        {
            if (stage.music is { audioSource.IsPlaying: true } music)
                music.FadeOut(0.2f);
        }
        SlotsAppInterface = null;
    }

    protected override void OnDestroyed()
    {
        SlotsAppInterface = null;
        Game.Tweens.KillBelow(Node);
        heard.End();
        base.OnDestroyed();
    }

    void AddListener()
    {
        heard.App(EventName.RETURN_TO_LOBBY, Exit);
        heard.Slots(SlotsEvents.SLOTS_PAUSE_FSM, FSMPause);
        heard.Slots(SlotsEvents.SLOTS_RESUME_FSM, FSMResume);
        heard.Slots(SlotsEvents.OPEN_RULES_WINDOW, OpenRulesWindow);
        heard.Slots(SlotsEvents.CLOSE_RULES_WINDOW, CloseRulesWindow);
        heard.Slots(SlotsEvents.PAUSE_ALL_SLOT_AUDIOS, PauseAllAudios);
        heard.Slots(SlotsEvents.RESUME_ALL_SLOT_AUDIOS, ResumeAllAudios);
    }

    /// <summary>Sends a stage's graph to one of its states.</summary>
    public void EnterStage(Stage stage, string state) => stageCtrls[stage].fsmOwner.Enter(state);

    public void SyncStage(Stage stage)
    {
        CurStage = stage;
        SlotsAppInterface!.EnterStage(stage);
    }

    /// <summary>The machine's own sounds; none when it has no such.</summary>
    public T? GetFeatureAudioSettings<T>() where T : class => audioSettings?.FeatureSettings?.As<T>();

    // ---- graphs ----

    public void FSMEnable() => SetGraphs(runner => runner.Enabled = true);
    public void FSMDisable() => SetGraphs(runner => runner.Enabled = false);
    public void FSMPause() => SetGraphs(runner => runner.Paused = true);
    public void FSMResume() => SetGraphs(runner => runner.Paused = false);

    void SetGraphs(Action<GraphRunner> set)
    {
        foreach (StageController stage in stageCtrls.Values)
            set(stage.fsmOwner);
    }

    // ---- sounds ----

    readonly List<Speaker> _playingAudioSources = [];

    public void PauseAllAudios()
    {
        _playingAudioSources.Clear();
        Node.GetAllBelow(_playingAudioSources, inactiveToo: true);
        foreach (Speaker source in _playingAudioSources)
        {
            if (source.IsPlaying)
                source.Pause();
        }
    }

    public void ResumeAllAudios() => _playingAudioSources.ForEach(source => source.IfAlive()?.Resume());
}

/// <summary>Plays short sounds for every task of a machine.</summary>
public sealed class OneShot : Component
{
    [Needed] public Speaker audioSource = null!;
}

/// <summary>Plays the music of the roll-up.</summary>
public sealed class RollupController : Component
{
    [Needed] public Speaker AudioSource = null!;
}
