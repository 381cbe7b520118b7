namespace Engine;

/// <summary>One playing of an animation, from the call that started it until another takes its track. Never used again afterwards.</summary>
public sealed class SkeletonRun
{
    /// <summary>Sums of frame times miss a round length by less than this.</summary>
    const double Slack = 1e-5;

    readonly SkeletonView view;
    double at, heard = -1;
    bool completed;
    float speed = 1;

    internal SkeletonRun(SkeletonView view, SkeletonAnimation animation, bool loop, int track)
    {
        this.view = view;
        Animation = animation;
        Loop = loop;
        Track = track;
    }

    public SkeletonAnimation Animation { get; }
    public int Track { get; }
    public bool Loop { get; set; }

    /// <summary>
    /// Seconds from the animation's start, shown at once when set. Events between are not heard;
    /// set to the end, the run still completes in the next step.
    /// </summary>
    public float Time
    {
        get => (float)Position;
        set
        {
            at = value;
            heard = at - 2 * Slack;
            completed = false;
            view.ShowPose(this);
        }
    }

    /// <summary>0 holds the picture still, below 0 plays backwards; a run that has not begun to play then starts at its end.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            speed = value;
            if (value < 0 && at == 0 && !completed)
                Time = Animation.Length;
        }
    }

    /// <summary>True from the end of the first round on, and as soon as something else took the track: who waits for it goes on.</summary>
    public bool IsComplete => completed || IsOver;

    /// <summary>Raised at the end of every round. A run that is replaced before never raises it.</summary>
    public event Action<SkeletonRun>? Completed;

    /// <summary>Raised when another animation takes the track or the track is cleared.</summary>
    public event Action<SkeletonRun>? Ended;

    public event Action<SkeletonRun, SkeletonEvent>? Event;

    internal bool IsOver { get; set; }

    /// <summary>A call replaced it: what it still had to say is no longer heard.</summary>
    internal bool IsDropped { get; set; }

    double Length => Animation.Length;

    double Position
    {
        get
        {
            if (!Loop || Length == 0)
                return Math.Clamp(at, 0, Length);
            double place = at % Length;
            return place < 0 ? place + Length : place == 0 && at > 0 && speed < 0 ? Length : place;
        }
    }

    /// <summary>At which of this run's seconds a following one starts: the end of the present round, or so long after this one began.</summary>
    internal double FollowedAt(double delay) =>
        delay > 0 ? delay : !Loop || Length == 0 ? Length : Length * (Math.Floor((at + Slack) / Length) + 1);

    /// <summary>Seconds of the view until then.</summary>
    internal double SecondsUntil(double position) => speed switch
    {
        > 0 => Math.Max(0, (position - at) / speed),
        < 0 => Math.Max(0, (at - Length + position) / -speed),
        _ => double.PositiveInfinity,
    };

    internal void Advance(double seconds)
    {
        at += seconds * speed;
        if (speed < 0)
            AdvanceBackwards();
        else if (Length == 0 || !Loop)
            AdvanceOnce();
        else
            AdvanceLoop();
        heard = at;
    }

    void AdvanceOnce()
    {
        HearRound(0);
        if (at + Slack < Length || completed && !Loop)
            return;
        Complete();
    }

    void AdvanceLoop()
    {
        double last = Math.Floor((at + Slack) / Length);
        for (double round = Math.Max(0, Math.Floor((heard + Slack) / Length)); round <= last; round++)
        {
            HearRound(round * Length);
            if (round < last)
                Complete();
        }
    }

    void AdvanceBackwards()
    {
        if (!Loop || Length == 0)
        {
            if (at <= Slack && !completed)
                Complete();
            return;
        }
        for (; at <= Slack; at += Length)
            Complete();
    }

    void HearRound(double start)
    {
        for (int i = 0; i < Animation.Events.Count; i++)
        {
            double time = start + Animation.Events[i].Time;
            if (time > heard + Slack && time <= at + Slack)
                view.Notices.Add(new(NoticeKind.Event, this, Animation.Events[i]));
        }
    }

    void Complete()
    {
        completed = true;
        view.Notices.Add(new(NoticeKind.Completed, this));
    }

    internal void Raise(in Notice notice)
    {
        switch (notice.Kind)
        {
            case NoticeKind.Completed: Completed?.Invoke(this); break;
            case NoticeKind.Ended: Ended?.Invoke(this); break;
            case NoticeKind.Event: Event?.Invoke(this, notice.Event!); break;
        }
    }
}

enum NoticeKind { Started, Event, Completed, Ended }

/// <summary>Something that happened while a skeleton moved, told when the movement is over.</summary>
readonly record struct Notice(NoticeKind Kind, SkeletonRun Run, SkeletonEvent? Event = null);
