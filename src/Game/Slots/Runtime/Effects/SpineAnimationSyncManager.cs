/*
 * Keeps, for each sync type, the first run added for a skeleton, skin and animation name, and sets
 * the time of later runs with the same key to that run's time. The table belongs to the current
 * game; a leader stays until Clear or ClearAll drops it.
 */
namespace Beaconry.Slots.Runtime;

public enum AnimationSyncType { Hit, Bingo }

/// <summary>Lets symbols of one kind that began to move at different moments move in step.</summary>
public static class SpineAnimationSyncManager
{
    sealed class Leaders
    {
        public readonly Dictionary<AnimationSyncType, Dictionary<(Skeleton, string, string), SkeletonRun>> _targets = [];
    }

    public static void Add(AnimationSyncType type, SkeletonView? graphic)
    {
        if (graphic?.Skeleton == null || graphic.Current() is not { } run)
            return;
        var targets = Game.Current.One<Leaders>()._targets;
        if (!targets.TryGetValue(type, out var leaders))
            targets[type] = leaders = [];
        // With a leader at 1.2, a run that joins at 0 jumps to 1.2 once; afterwards nothing here
        // ties them.
        if (!leaders.TryAdd((graphic.Skeleton, graphic.Skin, run.Animation.Name), run))
            run.Time = leaders[(graphic.Skeleton, graphic.Skin, run.Animation.Name)].Time;
    }

    public static void Clear(AnimationSyncType type) => Game.Current.One<Leaders>()._targets.Remove(type);

    public static void ClearAll() => Game.Current.One<Leaders>()._targets.Clear();
}
