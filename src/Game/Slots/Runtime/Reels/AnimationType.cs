namespace Beaconry.Slots.Runtime;

/// <summary>What a symbol can be told to do; each symbol maps these to animations of its skeleton.</summary>
public enum AnimationType
{
    Idle = 0,
    Win = 1,
    Hit = 2,
    Transform = 3,
    HitLoop = 4,
    Reveal = 5,
    RevealLoop = 6,
    Tail = 7,
    Explode = 8,
    Feature = 9,
}
