/*
 * Applies the emitter's steps to one Graphic per particle: colour and visibility go to the graphic
 * itself, scale, turn and place to its node.
 */
using System.Numerics;

namespace Beaconry.Ui;

public sealed class GraphicParticleData : ParticleData
{
    [Needed] public Graphic graphic = null!;
}

/// <summary>Lets ordinary graphics fly as particles.</summary>
public sealed class SimpleGraphicParticle : ParticleEmitter<GraphicParticleData>
{
    /// <summary>
    /// With no target the emitter is at the world's origin, not at this node.
    /// </summary>
    protected override Vector3 TargetPosition => followTarget?.WorldPosition ?? Vector3.Zero;

    protected override void Show(GraphicParticleData particle, bool on) => particle.graphic.Enabled = on;
    protected override void Tint(GraphicParticleData particle, Color color) => particle.graphic.Color = color;
    protected override void Resize(GraphicParticleData particle, float scale) => particle.graphic.Node.Scale = new(scale, scale, 1);
    protected override void Rotate(GraphicParticleData particle, float turn) => particle.graphic.Node.Turn = turn;

    /// <summary>
    /// The space matters only here: the same stored position is written either as a world or as a
    /// local one.
    /// </summary>
    protected override void Place(GraphicParticleData particle)
    {
        if (mainModule.simulationSpace == SimulationSpace.World)
            particle.graphic.Node.WorldPosition = particle.position;
        else
            particle.graphic.Node.LocalPosition = particle.position;
    }
}
