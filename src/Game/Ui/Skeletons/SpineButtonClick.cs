/*
 * Answers pointer down and up with a tint, a shift and a sound. OnStarted picks the things to
 * change by btnType and hooks a pair of press and release methods to a pointer trigger. One pair
 * works on the node and a button's graphic, the other on a bone and a slot of a skeleton. The
 * shifts are relative, so each press needs its release to bring the position back.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>
/// SpineBtnData comes first and is thus the default of btnType.
/// </summary>
public enum BtnType
{
    SpineBtnData,
    GameBtnData,
}

/// <summary>The part of a skeleton that answers a press.</summary>
public sealed class SpineBtnData
{
    public SkeletonView skeletonGraphic = null!;
    public string slotName = "";
    public string boneName = "";

    /// <summary>The node moves with the bone.</summary>
    public bool isChildFollow;
}

/// <summary>Gives a button colour, movement and a sound when it is pressed.</summary>
public sealed class SpineButtonClick : Component
{
    public BtnType btnType;
    public Color normalColor = Color.White;
    public Color pressedColor = new(0.7f, 0.7f, 0.7f);

    /// <summary>Canvas units.</summary>
    public Vector2 offsetPos = new(0, -3);
    public SoundClip? clip;
    public SpineBtnData spineBtnData = new();
    public Speaker? audioSource;

    Bone? bone;
    Slot? slot;
    Picture? target;

    protected override void OnStarted()
    {
        audioSource ??= Node.Add<Speaker>();
        var button = Node.Get<GameButton>();
        if (btnType == BtnType.GameBtnData)
        {
            target = button?.targetGraph;
            if (target == null)
                Game.Log.Warning(" GameButton  targetGraph  is  null");
            // Without a GameButton the trigger is null, and Listen then hooks up nothing.
            Listen(button?.trigger, PressNode, ReleaseNode);
            return;
        }

        SkeletonView view = spineBtnData.skeletonGraphic;
        bone = view.Bone(spineBtnData.boneName);
        slot = view.Slot(spineBtnData.slotName);
        if (spineBtnData.isChildFollow && bone != null)
        {
            var follower = Node.Add<BoneFollower>();
            follower.View = view;
            follower.BoneName = spineBtnData.boneName;
        }
        // SpineButton wins when the node has both kinds of button.
        if (Node.Get<SpineButton>() != null)
            Listen(Node.Add<PointerTrigger>(), PressBone, ReleaseBone);
        else if (button != null)
            Listen(button.trigger, PressBone, ReleaseBone);
        else
            Game.Log.Warning("not find GameButton   and   not find SpineButton");
    }

    // The trigger, not the button's own callbacks: those leave out the release after a hold.
    static void Listen(PointerTrigger? trigger, Action press, Action release)
    {
        trigger?.On(PointerKind.Down, _ => press());
        trigger?.On(PointerKind.Up, _ => release());
    }

    void PressNode()
    {
        Sound();
        target?.Color = pressedColor;
        MoveNode(offsetPos);
    }

    void ReleaseNode()
    {
        // Sets the configured colour, not the one the graphic had before the press.
        target?.Color = normalColor;
        MoveNode(-offsetPos);
    }

    void MoveNode(Vector2 by) => Node.LocalPosition = new(Node.LocalPosition.X + by.X, Node.LocalPosition.Y + by.Y, 0);

    void PressBone()
    {
        slot?.Color = pressedColor;
        MoveBone(offsetPos);
        Sound();
    }

    void ReleaseBone()
    {
        slot?.Color = normalColor;
        MoveBone(-offsetPos);
    }

    void MoveBone(Vector2 by)
    {
        // A bone moves by a hundredth of the canvas offset: the default of -3 becomes -0.03. A
        // bone that was not found is skipped.
        bone?.X += by.X / 100;
        bone?.Y += by.Y / 100;
    }

    void Sound()
    {
        // OnStarted fills audioSource before it hooks up any press, so only the clip can be
        // missing.
        if (clip != null)
            audioSource!.PlayOnce(clip);
    }
}
