using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>A machine on the screen: its stages, its symbols and what all stages share.</summary>
public class SlotsWindow : UIWindow, IAppToSlots
{
    public Dictionary<Stage, StageController> stageCtrls = [];
    public SlotAudioSettings? audioSettings;
    [Needed] public SymbolAssetSet symbolAssetSet = null!;
    [Needed] public GameObjectPool pool = null!;

    /// <summary>How many views of each symbol are made in advance.</summary>
    public int symbolCacheNum;
    [Needed] public RollupController rollupController = null!;
    [Needed] public OneShot oneShot = null!;
    public HyperEffectController? sharedHyperEffCtrl;
    public LineOutComeDrawer? lineOutComeDrawer;
    public PreCogController? precogController;
    public Speaker? symbolAudio;

    /// <summary>None before <see cref="Init"/> and after the machine was left.</summary>
    public ISlotsToApp? SlotsAppInterface { get; private set; }

    /// <summary>The stage that the game around the machine was last told of.</summary>
    public Stage CurStage { get; private set; } = Stage.Base;
    public GraphRunner CurFSMOwner => stageCtrls[CurStage].fsmOwner;

    protected override void OnCreated()
    {
        foreach (Node symbol in symbolAssetSet.symbols)
            pool.Warm(symbol, symbolCacheNum);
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
        Node.Active = true;
        foreach (StageController stage in stageCtrls.Values)
            stage.Init();
        FSMEnable();
    }

    public void EnterStage(Stage stage, string state) => stageCtrls[stage].fsmOwner.Enter(state);

    public void SyncStage(Stage stage)
    {
        CurStage = stage;
        SlotsAppInterface!.EnterStage(stage);
    }

    public void FSMEnable() => SetGraphs(true);
    public void FSMDisable() => SetGraphs(false);

    void SetGraphs(bool enabled)
    {
        foreach (StageController stage in stageCtrls.Values)
            stage.fsmOwner.Enabled = enabled;
    }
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
