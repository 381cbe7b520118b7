/*
 * Copies a bone's place to the component's own node, once on enabling and then in the late frame
 * hook. The bone is looked up by name and kept until View, BoneName or the view's skeleton
 * changes; setting skeleton to null is what forces a new lookup.
 */
using System.Numerics;

namespace Engine;

/// <summary>Keeps its node on a bone of a view, after all animation of the frame.</summary>
public sealed class BoneFollower : Component, IChecked
{
    string boneName = "";
    SkeletonView? view;
    Skeleton? skeleton;
    Bone? bone;

    public SkeletonView? View
    {
        get => view;
        set
        {
            view = value;
            skeleton = null;
        }
    }

    public string BoneName
    {
        get => boneName;
        set
        {
            boneName = value;
            skeleton = null;
        }
    }

    /// <summary>Whether the node also turns and grows with the bone.</summary>
    public bool Turns { get; set; }
    public bool Scales { get; set; }

    IEnumerable<ContentFault> IChecked.Faults()
    {
        if (view?.Skeleton is { } shown && boneName != "" && view.Bone(boneName) == null)
            yield return new(nameof(BoneName), $"{shown.Name} has no bone \"{boneName}\"", shown.Bones.Select(bone => bone.Name));
    }

    protected override void OnEnabled() => Follow();
    protected override void OnLateFrame() => Follow();

    /// <summary>Places the node now.</summary>
    public void Follow()
    {
        if (view is not { IsAlive: true, Skeleton: not null })
            return;
        // Also keeps a failed lookup, so an unknown name isn't sought every frame.
        if (skeleton != view.Skeleton)
        {
            skeleton = view.Skeleton;
            bone = view.Bone(boneName);
        }
        if (bone == null)
            return;
        Matrix3x2 place = bone.Place();
        Node.WorldPosition = view.Node.ToWorld(new(place.Translation * SkeletonView.UnitsPerBone, 0));
        // M11 and M12 tell where the bone's x axis points: (0, 1) gives 90 degrees.
        if (Turns)
            Node.Turn = MathF.Atan2(place.M12, place.M11) * (180 / MathF.PI);
        // Lengths of both axes, so the scales of the bones above count too.
        if (Scales)
            Node.Scale = new(new Vector2(place.M11, place.M12).Length(), new Vector2(place.M21, place.M22).Length(), 1);
    }
}
