namespace Engine;

/// <summary>A named movement of a skeleton.</summary>
public sealed class SkeletonAnimation
{
    internal SkeletonAnimation(string name, float length, IReadOnlyList<SkeletonEvent> events, Timeline[] timelines)
    {
        Name = name;
        Length = length;
        Events = events;
        Timelines = timelines;
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    /// <summary>By time, the earliest first.</summary>
    public IReadOnlyList<SkeletonEvent> Events { get; }

    internal Timeline[] Timelines { get; }

    internal void Apply(SkeletonView view, float time)
    {
        foreach (Timeline timeline in Timelines)
            timeline.Apply(view, time);
    }

    internal bool Moves(Timeline what)
    {
        foreach (Timeline timeline in Timelines)
        {
            if (timeline.Moves(what))
                return true;
        }
        return false;
    }
}

/// <summary>A mark in an animation that listeners hear when it is passed.</summary>
public sealed record SkeletonEvent(float Time, string Name, string Text = "", int Number = 0);
