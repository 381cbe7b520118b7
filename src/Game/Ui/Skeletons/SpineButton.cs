namespace Beaconry.Ui;

/// <summary>Makes a part of a skeleton a button: the slot that is named like the bone which the node follows.</summary>
public sealed class SpineButton : Component
{
    public BoneFollower boneFollower = null!;
    public Color SelectColor = new(0.78f, 0.78f, 0.78f);

    /// <summary>Shows the press by the skins "button_press" and "button_normal" in place of colour and size.</summary>
    public bool switchSkin;

    Slot? _slot;
    Color released;

    public Action? ClickAction { get; set; }

    SkeletonView view => boneFollower.View!;

    protected override void OnStarted()
    {
        _slot = view.Slot(boneFollower.BoneName);
        Node.Add<PointerTrigger>().On(PointerKind.Click, OnPointerClick);
    }

    public void SetSlotColor(Color color) => _slot?.Color = color;

    public void OnPointerDown(PointerData? data)
    {
        if (!HasSlot())
            return;
        if (switchSkin)
        {
            view.Skin = "button_press";
            return;
        }
        released = _slot!.Color;
        _slot.Color = SelectColor;
        SetScale(0.95f);
    }

    public void OnPointerUp(PointerData? data)
    {
        if (!HasSlot())
            return;
        if (switchSkin)
        {
            view.Skin = "button_normal";
            return;
        }
        _slot!.Color = released;
        SetScale(1);
    }

    public void OnPointerClick(PointerData? data)
    {
        if (ClickAction == null)
            Game.Log.Info("ClickAction null");
        else
            ClickAction();
    }

    bool HasSlot()
    {
        if (_slot == null)
            Game.Log.Info($"_slot not found,name={boneFollower.BoneName}");
        return _slot != null;
    }

    void SetScale(float scale)
    {
        if (view.Bone(boneFollower.BoneName) is { } bone)
            bone.ScaleX = bone.ScaleY = scale;
    }
}
