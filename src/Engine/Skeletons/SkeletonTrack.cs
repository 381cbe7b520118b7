/*
 * Plays one run at a time and keeps the runs that follow it. Play, Queue and Advance switch runs
 * through Change, which marks the old run as over, leaves notices with the view and lets LeadOver
 * prepare the mix between two animations. ShowPose writes the pose afterwards: first the current
 * animation, then the blend from the values held in mixed.
 */
using System.Numerics;

namespace Engine;

/// <summary>What one layer of a view plays now and next.</summary>
sealed class SkeletonTrack(SkeletonView view)
{
    /// <summary>
    /// At counts in seconds of the run before it. Runs wait only behind a Current, which is why
    /// Advance may use it unchecked.
    /// </summary>
    readonly Queue<(SkeletonRun Run, double At)> waiting = new();
    readonly List<(Timeline Line, Vector4 From)> mixed = [];
    readonly List<Timeline> leaving = [];
    double mixTime, mixLength;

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
        // One step may pass several runs. With 0.3 s left of a 1 s step, the old run gets 0.3 and
        // the next 0.7.
        while (waiting.TryPeek(out var next) && Current!.SecondsUntil(next.At) is double first && first <= seconds)
        {
            Current.Advance(first);
            seconds -= first;
            waiting.Dequeue();
            Change(next.Run);
        }
        Current?.Advance(seconds);
        mixTime += seconds;
        if (mixed.Count > 0 && mixTime >= mixLength)
            EndMix();
    }

    void EndMix()
    {
        mixed.Clear();
        foreach (Timeline line in leaving)
            line.Restore(view);
    }

    /// <summary>Writes what the animation says now, on its way from the pose that it took over.</summary>
    public void ShowPose()
    {
        Current?.Animation.Apply(view, Current.Time);
        if (mixed.Count == 0)
            return;
        // The current animation does not write these, so they still hold the last blend. Back at
        // rest, they give the loop below its target.
        foreach (Timeline line in leaving)
            line.Restore(view);
        foreach ((Timeline line, Vector4 from) in mixed)
            line.Write(view, Vector4.Lerp(from, line.Read(view), (float)(mixTime / mixLength)));
    }

    void Change(SkeletonRun? run)
    {
        if (Current is { } old)
        {
            old.IsOver = true;
            view.Notices.Add(new(NoticeKind.Ended, old));
            if (run == null)
                mixed.Clear();
            else
                LeadOver(old.Animation, run.Animation);
        }
        Current = run;
        if (run != null)
            view.Notices.Add(new(NoticeKind.Started, run));
    }

    /// <summary>What only the old animation moved goes back to rest. A cleared track leaves everything as it stands.</summary>
    void LeadOver(SkeletonAnimation old, SkeletonAnimation next)
    {
        leaving.Clear();
        // Lines of an unfinished mix count too, or a value halfway to rest would be stuck there.
        foreach ((Timeline line, _) in mixed)
            Leave(line, next);
        foreach (Timeline line in old.Timelines)
            Leave(line, next);
        mixed.Clear();
        (mixTime, mixLength) = (0, view.Mix);
        if (mixLength > 0)
        {
            // Reads the pose as shown, so this must come before the lines are restored.
            foreach (Timeline line in leaving)
                mixed.Add((line, line.Read(view)));
            foreach (Timeline line in next.Timelines)
                mixed.Add((line, line.Read(view)));
        }
        foreach (Timeline line in leaving)
            line.Restore(view);
    }

    void Leave(Timeline line, SkeletonAnimation next)
    {
        if (!next.Moves(line) && !leaving.Exists(line.Moves))
            leaving.Add(line);
    }
}
