using System.Numerics;

namespace Engine;

public struct Particle
{
    public Vector2 At, Velocity;
    public float Age, Life, Size, Turn, Spin;
    public Color Color;
}

/// <summary>Emits and ages particles; one graphic with one mesh.</summary>
public class Particles : Graphic, IAnimated
{
    public bool Emits { get; set; } = true;
    public bool Loop { get; set; } = true;
    public CurveRange Rate { get; set; } = 10;
    public CurveRange Life { get; set; } = 1;
    public CurveRange Speed { get; set; } = 100;
    public CurveRange Size { get; set; } = 20;
    public CurveRange Spin { get; set; } = 0;
    public float SizeFactor { get; set; } = 1;
    public int Max { get; set; } = 200;
    public Span<Particle> Live => throw new NotImplementedException();
    public bool IsPlaying => throw new NotImplementedException();
    public bool IsPaused => throw new NotImplementedException();
    public void Play(bool below = true) => throw new NotImplementedException();
    public void Stop(bool below = true) => throw new NotImplementedException();
    public void Pause(bool below = true) => throw new NotImplementedException();

    /// <summary>Starts anew and jumps that many seconds ahead.</summary>
    public void Skip(float seconds) => throw new NotImplementedException();

    AnimationTurn IAnimated.Turn => AnimationTurn.Particles;
    void IAnimated.Animate(float seconds) { }
}
