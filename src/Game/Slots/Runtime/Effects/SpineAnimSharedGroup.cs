/*
 * Lets the first graphic animate and shows its mesh on the others, which are frozen. Add makes the
 * first one the leader, Share runs on each Updated of that leader, and Clear undoes both. Groups
 * are reused: Despawn clears one and puts it on the current game's stack, from which Spawn takes
 * it.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>Many graphics that show the animation of one, the first: they cost no more than it alone.</summary>
public sealed class SpineAnimSharedGroup
{
    sealed class Released
    {
        public readonly Stack<SpineAnimSharedGroup> list = [];
    }

    public List<SkeletonView> graphics { get; } = [];

    public static SpineAnimSharedGroup Spawn() => Game.Current.One<Released>().list.TryPop(out SpineAnimSharedGroup? kept) ? kept : new();

    public static void Despawn(SpineAnimSharedGroup group)
    {
        group.Clear();
        Game.Current.One<Released>().list.Push(group);
    }

    public void Despawn() => Despawn(this);

    public void Add(SkeletonView graphic)
    {
        graphics.Add(graphic);
        graphic.Frozen = graphics.Count > 1;
        if (graphics.Count == 1)
            graphic.Updated += Share;
    }

    /// <summary>
    /// Needs at least one graphic in the group, since it plays on graphics[0].
    /// </summary>
    public void Play(string name, bool loop, int track) => graphics[0].Play(name, loop, track);

    void Share()
    {
        for (int i = 1; i < graphics.Count; i++)
            graphics[i].ShowMeshOf(graphics[0]);
    }

    public void Clear()
    {
        // The leader must be unsubscribed while graphics still holds it.
        if (graphics.Count > 0)
            graphics[0].Updated -= Share;
        for (int i = 1; i < graphics.Count; i++)
        {
            graphics[i].Frozen = false;
            graphics[i].ShowMeshOf(null);
        }
        graphics.Clear();
    }
}
