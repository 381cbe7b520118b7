using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>One stage of a machine: what its graph works on.</summary>
public sealed class StageController : Component, IPause
{
    public Stage stage = Stage.Base;
    public SlotsSettings? slotsSettings;
    [Needed] public GraphRunner fsmOwner = null!;

    /// <summary>None for a stage without reels.</summary>
    public ReelsController? reelsController;
    public Music? music;

    /// <summary>Everything that belongs to the stage's picture.</summary>
    [Needed] public Node view = null!;
    public Node? reel;
    public ShakeController? shakeController;

    /// <summary>What makes room for the rules, and how far it moves.</summary>
    public List<Node> rulesMoveTrans = [];
    public float ruleOffset = 2000;

    readonly Dictionary<Node, float> restingPlaces = [];
    bool _pause;

    public SlotsWindow slotsWindow { get; internal set; } = null!;
    public Blackboard blackboard => fsmOwner.Blackboard;

    public bool Pause
    {
        get => _pause;
        set
        {
            _pause = value;
            fsmOwner.Paused = value;
        }
    }

    protected override void OnCreated() => reelsController?.stageController = this;

    public void ReelMoveOrBack(bool isBack, float duration)
    {
        foreach (Node moved in rulesMoveTrans)
        {
            // Measured once: a player may close the rules while the reels are still on their way out.
            restingPlaces.TryAdd(moved, moved.LocalPosition.Y);
            Tween.To(moved, Props.LocalY, restingPlaces[moved] - (isBack ? 0 : ruleOffset), duration);
        }
    }

    public void Init()
    {
        if (slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(stage) is { BackgroundMusicList: { Count: > 0 } list })
            music?.SetBackgroundMusicList(list);
        if (slotsSettings == null || reelsController is not { } reels)
            return;
        reels.reelFadeCol = slotsSettings.reelsSettings.reelFadeCol;
        foreach (ReelMatrix layer in new[] { reels.reelMatrix, reels.overLayer, reels.winLayer, reels.winOverLayer })
            layer.maskColor = slotsSettings.reelsSettings.reelSymbolFadeCol;
    }
}
