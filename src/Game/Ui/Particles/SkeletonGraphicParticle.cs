/*
 * Applies the emitter's steps to a skeleton: each particle owns a bone, which carries place, scale
 * and turn, and a slot, which carries picture and colour. Play looks both up by name before the
 * base class starts, and Stop clears the slots again. Positions are divided by UnitsPerBone on
 * their way to a bone and multiplied by it on their way back.
 */
using System.Numerics;

namespace Beaconry.Ui;

public sealed class SpineParticleData : ParticleData
{
    public string boneName = "", slotName = "", attachmentName = "";
    internal Bone? bone;
    internal Slot? slot;
}

/// <summary>Lets pictures of a skeleton fly as particles, so that they are drawn among its other parts.</summary>
public sealed class SkeletonGraphicParticle : ParticleEmitter<SpineParticleData>
{
    [Needed] public SkeletonView skeletonGraphic = null!;

    /// <summary>Followed when there is no target.</summary>
    public string followBoneName = "";

    /// <summary>
    /// Kept once it is found, so a later change of followBoneName has no effect.
    /// </summary>
    Bone? followBone;

    protected override Vector3 TargetPosition
    {
        get
        {
            if (followTarget != null)
                return followTarget.WorldPosition;
            if (followBoneName != "")
                followBone ??= skeletonGraphic.Bone(followBoneName);
            return followBone == null
                ? skeletonGraphic.Node.WorldPosition
                : skeletonGraphic.Node.ToWorld(new Vector3(followBone.X, followBone.Y, 0) * SkeletonView.UnitsPerBone);
        }
    }

    public override void Play()
    {
        // An empty pool leaves before base.Play, so IsPlaying is not set here as it would be in
        // the base class.
        if (particleDatas.Count == 0)
            return;
        foreach (SpineParticleData particle in particleDatas)
        {
            particle.bone = skeletonGraphic.Bone(particle.boneName);
            particle.slot = skeletonGraphic.Slot(particle.slotName);
            // Empties the slot, so that no picture shows before its particle is sent.
            particle.slot?.Shown = null;
        }
        base.Play();
    }

    /// <summary>What flies vanishes.</summary>
    public override void Stop()
    {
        base.Stop();
        foreach (SpineParticleData particle in particleDatas)
        {
            // Only the place goes back to zero; the bone keeps its last scale and turn.
            Move(particle, Vector3.Zero);
            particle.slot?.Shown = null;
        }
    }

    protected override void Show(SpineParticleData particle, bool on) => particle.slot?.Shown = on ? particle.attachmentName : null;
    protected override void Tint(SpineParticleData particle, Color color) => particle.slot?.Color = color;
    protected override void Resize(SpineParticleData particle, float scale)
    {
        particle.bone?.ScaleX = scale;
        particle.bone?.ScaleY = scale;
    }

    protected override void Rotate(SpineParticleData particle, float turn) => particle.bone?.Turn = turn;

    /// <summary>
    /// Bones are placed within the skeleton, so a world position must first be turned into the
    /// skeleton node's own space.
    /// </summary>
    protected override void Place(SpineParticleData particle) =>
        Move(particle, mainModule.simulationSpace == SimulationSpace.World ? skeletonGraphic.Node.ToLocal(particle.position) : particle.position);

    static void Move(SpineParticleData particle, Vector3 place)
    {
        particle.bone?.X = place.X / SkeletonView.UnitsPerBone;
        particle.bone?.Y = place.Y / SkeletonView.UnitsPerBone;
    }
}
