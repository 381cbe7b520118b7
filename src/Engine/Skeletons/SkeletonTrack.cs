namespace Engine;

/// <summary>What one layer of a view plays now and next.</summary>
sealed class SkeletonTrack(SkeletonView view)
{
    readonly Queue<(SkeletonRun Run, double At)> waiting = new();

    public SkeletonRun? Current { get; private set; }

    /// <summary>The run that plays last as things stand.</summary>
    SkeletonRun? Last => waiting.Count > 0 ? waiting.Last().Run : Current;

    public void Play(SkeletonRun? run)
    {
        foreach (var next in waiting)
            next.Run.IsOver = true;
        waiting.Clear();
        if (Current != null)
            Current.IsDropped = true;
        Change(run);
    }

    public void Queue(SkeletonRun run, double delay)
    {
        if (Last is { } last)
            waiting.Enqueue((run, last.FollowedAt(delay)));
        else
            Change(run);
    }

    public void Advance(double seconds)
    {
        while (waiting.TryPeek(out var next) && Current!.SecondsUntil(next.At) is double first && first <= seconds)
        {
            Current.Advance(first);
            seconds -= first;
            waiting.Dequeue();
            Change(next.Run);
        }
        Current?.Advance(seconds);
    }

    void Change(SkeletonRun? run)
    {
        if (Current is { } old)
        {
            old.IsOver = true;
            view.Notices.Add(new(NoticeKind.Ended, old));
            // What only the old animation moved goes back to rest. A cleared track leaves everything as it stands.
            if (run != null)
            {
                foreach (Timeline timeline in old.Animation.Timelines)
                {
                    if (!run.Animation.Moves(timeline))
                        timeline.Restore(view);
                }
            }
        }
        Current = run;
        if (run != null)
            view.Notices.Add(new(NoticeKind.Started, run));
    }
}
