using System.Numerics;

namespace Engine;

public sealed record SkeletonEvent(float Time, string Name, string Text, int Number);

/// <summary>Names an animation of a skeleton: "address:Animation" in content files.</summary>
public readonly record struct AnimationRef(Skeleton Skeleton, string Name);

/// <summary>Bones, slots, skins and animations as loaded; shared by all views.</summary>
public sealed class Skeleton
{
    public IReadOnlyList<SkeletonAnimation> Animations => throw new NotImplementedException();
    public IReadOnlyList<string> Skins => throw new NotImplementedException();
    public SkeletonAnimation? Find(string name) => throw new NotImplementedException();
    public Sprite? Region(string name) => throw new NotImplementedException();
}

public sealed class SkeletonAnimation
{
    public string Name => throw new NotImplementedException();
    public float Length => throw new NotImplementedException();
    public IReadOnlyList<SkeletonEvent> Events => throw new NotImplementedException();
}

/// <summary>Places are skeleton units; one is 100 canvas units.</summary>
public sealed class Bone
{
    public float X { get; set; }
    public float Y { get; set; }
    public float ScaleX { get; set; } = 1;
    public float ScaleY { get; set; } = 1;
    public float Turn { get; set; }
    public Vector2 InSkeleton => throw new NotImplementedException();
}

public sealed class Slot
{
    public Color Color { get; set; } = Color.White;
    public string? Shown { get; set; }
}
