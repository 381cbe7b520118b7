using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>Something that several stages show, each in a place of its own.</summary>
public sealed class SharedObject : Component
{
    /// <summary>By stage: the variable of its graph that holds the place.</summary>
    public Dictionary<Stage, string> SiblingByStage = [];
}

/// <summary>Knows the shared objects that hang below it when the machine opens, wherever they are later.</summary>
public sealed class SharedObjectContainer : Component
{
    public List<SharedObject> SharedObjectList { get; } = [];

    protected override void OnCreated()
    {
        foreach (Node child in Node.Children)
        {
            if (child.Get<SharedObject>() is { } shared)
                SharedObjectList.Add(shared);
        }
    }
}

/// <summary>Takes over another object's size.</summary>
public sealed class Follower : Component
{
    public bool FollowScale;
    public Node? target;

    protected override void OnLateFrame()
    {
        if (target != null && FollowScale && Node.Parent != target)
            Node.Scale = target.Scale;
    }
}
