namespace Engine;

/// <summary>One playing of an animation. Never reused, so waits may hold it.</summary>
public sealed class SkeletonRun
{
    public SkeletonAnimation Animation => throw new NotImplementedException();
    public bool Loop { get; set; }
    public float Time { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>Reached its end, or is off its track.</summary>
    public bool IsComplete => throw new NotImplementedException();
    public event Action<SkeletonRun>? Completed { add { } remove { } }
    public event Action<SkeletonRun>? Ended { add { } remove { } }
    public event Action<SkeletonRun, SkeletonEvent>? Event { add { } remove { } }
}

/// <summary>Draws a skeleton and plays its animations on two tracks; the higher wins.</summary>
public class SkeletonView : Graphic, IAnimated
{
    public Skeleton? Skeleton { get; set; }

    /// <summary>Played when the view is created; empty for none.</summary>
    public string Animation { get; set; } = "";
    public bool Loops { get; set; }
    public bool Frozen { get; set; }
    public float Speed { get; set; } = 1;
    public float Mix { get; set; }
    public string Skin { get; set; } = "";
    public int SkinIndex { get; set; }

    public SkeletonRun Play(string animation, bool loop = false, int track = 0) => throw new NotImplementedException();

    /// <summary>Follows the present run: at its end, or that many seconds after it began.</summary>
    public SkeletonRun Queue(string animation, bool loop = false, float delay = 0, int track = 0) => throw new NotImplementedException();
    public SkeletonRun? Current(int track = 0) => throw new NotImplementedException();
    public void Clear(int? track = null) => throw new NotImplementedException();

    /// <summary>Moves time on now; 0 applies the present pose.</summary>
    public void Advance(float seconds) => throw new NotImplementedException();

    /// <summary>Back to the pose that the skeleton was made in.</summary>
    public void Reset(bool slotsOnly = false) => throw new NotImplementedException();
    public Bone? Bone(string name) => throw new NotImplementedException();
    public Slot? Slot(string name) => throw new NotImplementedException();

    public event Action<SkeletonRun>? Started { add { } remove { } }
    public event Action<SkeletonRun>? Completed { add { } remove { } }
    public event Action<SkeletonRun>? Ended { add { } remove { } }
    public event Action<SkeletonRun, SkeletonEvent>? Event { add { } remove { } }
    public event Action? Updated { add { } remove { } }

    AnimationTurn IAnimated.Turn => AnimationTurn.Skeletons;
    void IAnimated.Animate(float seconds) { }
}

/// <summary>Keeps its node on a bone.</summary>
public sealed class BoneFollower : Component
{
    public SkeletonView? View { get; set; }
    public string BoneName { get; set; } = "";
}
