using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>A reel that may change its height.</summary>
public class ExtensibleReel : Reel
{
    public bool isExtensible = true;
    public AnimationHelperForExtensibleReel? helper;
}

/// <summary>Lifts parts of a reel over or under others while it moves, and brings them back.</summary>
public sealed class AnimationHelperForExtensibleReel : Component
{
    public enum Level { BackGround, Segment, ForeGround, ForeFront }

    [Needed] public Node backGroundArea = null!, segmentSlots = null!, foreGroundArea = null!, forefrontArea = null!;

    readonly OrderedDictionary<Node, (Node? Parent, int Index)> lifted = [];

    /// <param name="t">What is already lifted stays where it is.</param>
    /// <param name="level">Over and under what it moves.</param>
    /// <param name="asFirst">Under all others of its level.</param>
    public void Storage(Node t, Level level, bool asFirst)
    {
        if (!lifted.TryAdd(t, (t.Parent, t.Index)))
            return;
        t.SetParent(level switch
        {
            Level.BackGround => backGroundArea,
            Level.Segment => segmentSlots,
            Level.ForeGround => foreGroundArea,
            Level.ForeFront => forefrontArea,
            _ => throw new ArgumentOutOfRangeException(nameof(level)),
        }, keepPlace: true);
        if (asFirst)
            t.ToBack();
    }

    public void Recover()
    {
        foreach ((Node node, (Node? parent, int index)) in lifted)
        {
            node.SetParent(parent, keepPlace: true);
            node.Index = index;
        }
        lifted.Clear();
    }
}
