using System.Numerics;

namespace Engine;

/// <summary>One picture that a <see cref="Particles"/> sent out, in the units of its node.</summary>
public struct Particle
{
    public Vector2 At, Velocity;

    /// <summary>Seconds lived, and to live in all.</summary>
    public float Age, Life;
    public float Size, Turn;
    public Color Color;

    /// <summary>0 to 1, drawn at its start: where it lies within each range that two curves or numbers span.</summary>
    public float Chance;
}
