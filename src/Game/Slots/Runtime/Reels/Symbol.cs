namespace Beaconry.Slots.Runtime;

/// <summary>One symbol as it is seen. Symbols are pooled and go from segment to segment.</summary>
public sealed class Symbol : Component
{
    /// <summary>The place in the machine's <see cref="SymbolAssetSet"/>.</summary>
    public int id;

    /// <summary>In cells.</summary>
    public int width = 1, height = 1;
    public bool isWild;
    public bool isOversize;
    public bool isExtendSymbol;
    public bool isMystery;
    public int defaultSkinIndex;
    [Needed] public SkeletonView skeletonGraphic = null!;

    /// <summary>Every symbol has <see cref="AnimationType.Idle"/> and <see cref="AnimationType.Win"/>.</summary>
    public Dictionary<AnimationType, AnimationRef> AnimReferenceMap = [];
    public SoundClip? audioClip;

    /// <summary>Shown in place of the skeleton and its word while the reel runs.</summary>
    public Graphic? passing;
    public Graphic? word;

    readonly Dictionary<AnimationType, AnimationRef> _activeAnimReferenceMap = [];
    bool isListening;

    public Segment? segment { get; set; }

    /// <summary>What tasks hung onto the symbol.</summary>
    public List<Node> dynamicObjs { get; } = [];
    public Action<Symbol, SkeletonRun>? animComplete { get; set; }
    public Action<Symbol, SkeletonRun>? animEnd { get; set; }

    protected override void OnCreated() => RestoreAnimations();

    protected override void OnEnabled()
    {
        if (isListening)
            return;
        isListening = true;
        skeletonGraphic.Completed += OnComplete;
        skeletonGraphic.Ended += OnEnd;
    }

    protected override void OnDestroyed()
    {
        skeletonGraphic.Completed -= OnComplete;
        skeletonGraphic.Ended -= OnEnd;
    }

    void OnComplete(SkeletonRun run) => animComplete?.Invoke(this, run);
    void OnEnd(SkeletonRun run) => animEnd?.Invoke(this, run);

    void RestoreAnimations()
    {
        foreach ((AnimationType type, AnimationRef animation) in AnimReferenceMap)
            _activeAnimReferenceMap[type] = animation;
    }

    /// <summary>None when it plays already or does not exist; a symbol that can't do what it is told is hidden.</summary>
    public SkeletonRun? Play(AnimationType type, bool loop = false, float mix = 0, bool forceReplay = false)
    {
        if (Find(type) is not { } animation)
            return null;
        if (!forceReplay && skeletonGraphic.Current()?.Animation.Name == animation.Name)
            return null;
        return Play(animation, loop, mix);
    }

    /// <summary>Runs past with its reel, smeared, or stands still.</summary>
    public void Pass(bool isPassing)
    {
        if (passing == null || passing.Visible == isPassing)
            return;
        passing.Visible = isPassing;
        skeletonGraphic.Visible = !isPassing;
        skeletonGraphic.Frozen = isPassing;
        word?.Visible = !isPassing;
    }

    /// <summary>Idles from a moment of its own, so that equal symbols don't blink together.</summary>
    public void Rest()
    {
        if (Play(AnimationType.Idle, loop: true, forceReplay: true) is { } run)
            run.Time = Game.Dice.Float(0, run.Animation.Length);
    }

    public SkeletonRun? Play(AnimationRef? animation, bool loop = false, float mix = 0)
    {
        if (animation is not { Name: not null } found)
            return null;
        if (found.Skeleton != skeletonGraphic.Skeleton)
            skeletonGraphic.Skeleton = found.Skeleton;
        skeletonGraphic.Frozen = false;
        skeletonGraphic.Mix = mix;
        SkeletonRun run = skeletonGraphic.Play(found.Name, loop);
        skeletonGraphic.Advance(0);
        return run;
    }

    public SkeletonRun? Play(int index, bool loop = false, float mix = 0)
    {
        Skeleton skeleton = skeletonGraphic.Skeleton!;
        return index < skeleton.Animations.Count ? Play(new AnimationRef(skeleton, skeleton.Animations[index].Name), loop, mix) : null;
    }

    /// <summary>Follows what plays now.</summary>
    public SkeletonRun? AddAnimation(AnimationType type, bool loop = false, float mix = 0)
    {
        if (Find(type) is not { } animation)
            return null;
        skeletonGraphic.Mix = mix;
        return skeletonGraphic.Queue(animation.Name, loop);
    }

    AnimationRef? Find(AnimationType type)
    {
        if (_activeAnimReferenceMap.TryGetValue(type, out AnimationRef animation))
            return animation;
        Game.Log.Error($"{Node.Name} not Find Anim : {type}");
        Node.Active = false;
        return null;
    }

    /// <summary>Until the symbol goes back to the pool.</summary>
    public void SetAnimation(AnimationType type, AnimationRef reference) => _activeAnimReferenceMap[type] = reference;

    public string? GetAnimNameByType(AnimationType type) =>
        _activeAnimReferenceMap.TryGetValue(type, out AnimationRef animation) ? animation.Name : null;

    public void Stop() => skeletonGraphic.Clear();

    public void SetSkin(int skinIndex)
    {
        skeletonGraphic.SkinIndex = skinIndex;
        skeletonGraphic.Reset(slotsOnly: true);
    }

    public void SetSkin(string skinName)
    {
        skeletonGraphic.Skin = skinName;
        skeletonGraphic.Reset(slotsOnly: true);
    }

    /// <summary>Back to the pool, as good as new.</summary>
    public void DeSpawn(GameObjectPool pool)
    {
        Pass(false);
        SetSkin(defaultSkinIndex);
        RestoreAnimations();
        Play(AnimationType.Idle, loop: true, forceReplay: true);
        // Away from its segment, whose symbols are dimmed and lit all together.
        Node.SetParent(pool.Node);
        pool.Despawn(Node);
    }
}
