namespace Beaconry.Ui;

/// <summary>Gives graphics the colour that an animation gives one of its slots.</summary>
public sealed class UpdateColorFromSpineSlot : Component
{
    public Graphic? target;
    public SkeletonView? skeletonGraphic;
    public string slotName = "";
    public bool ignoreColor;
    public bool ignoreAlpha;

    /// <summary>Also all graphics that were below the node when it was created.</summary>
    public bool includeChildren;

    readonly List<Graphic> children = [];

    protected override void OnCreated()
    {
        if (includeChildren)
            Node.GetAllBelow(children, inactiveToo: true);
    }

    protected override void OnEnabled() => Follow();
    protected override void OnLateFrame() => Follow();

    void Follow()
    {
        if (skeletonGraphic?.Skeleton == null || skeletonGraphic.Slot(slotName) is not { } slot)
            return;
        if (target != null)
            Paint(target, slot.Color);
        foreach (Graphic child in children)
            Paint(child, slot.Color);
    }

    void Paint(Graphic graphic, Color color)
    {
        if (ignoreColor)
            color = graphic.Color.WithAlpha(color.A);
        if (ignoreAlpha)
            color = color.WithAlpha(graphic.Alpha);
        graphic.Color = color;
        if (!graphic.Node.Active && skeletonGraphic!.Current() != null)
            graphic.Node.Active = true;
    }
}

/// <summary>Gives all graphics below the node the opacity that an animation gives one of its slots.</summary>
public sealed class UpdateGraphicsFromSpineSlot : Component
{
    public SkeletonView? skeletonGraphic;
    public string slotName = "";

    readonly List<Graphic> graphics = [];

    protected override void OnEnabled() => Follow();
    protected override void OnLateFrame() => Follow();

    void Follow()
    {
        if (skeletonGraphic?.Skeleton == null || skeletonGraphic.Slot(slotName) is not { } slot)
            return;
        graphics.Clear();
        Node.GetAllBelow(graphics);
        foreach (Graphic graphic in graphics)
            graphic.Alpha = slot.Color.A;
    }
}

/// <summary>Shows as much of everything below its node as an animation shows of one of its slots.</summary>
public sealed class FaderFromSpineSlot : Component
{
    [Needed] public SkeletonView skeletonGraphic = null!;
    public string slotName = "";

    protected override void OnEnabled() => Follow();
    protected override void OnLateFrame() => Follow();

    void Follow()
    {
        if (skeletonGraphic.Slot(slotName) is { } slot)
            Node.Get<Fader>()?.Alpha = slot.Color.A;
    }
}
