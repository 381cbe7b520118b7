namespace Engine;

/// <summary>All tweens of a game. Those of one phase are done in the order of their creation.</summary>
public sealed class Tweens
{
    // A call that starts itself again without a delay must not hold the frame for ever.
    const int MostNewInPhase = 1000;

    readonly Stack<RunningTween> spare = new();
    readonly List<RunningTween> ended = [];
    RunningTween[] running = new RunningTween[64];
    int count;
    bool needsSweep;

    internal Tweens(Game game) => Game = game;

    internal Game Game { get; }

    /// <summary>Pauses the tweens that exist; those made later run.</summary>
    public void PauseAll()
    {
        for (int i = 0; i < count; i++)
            running[i].IsPausedWithAll = true;
    }

    /// <summary>Lets go on what <see cref="PauseAll"/> paused.</summary>
    public void ResumeAll()
    {
        for (int i = 0; i < count; i++)
            running[i].IsPausedWithAll = false;
    }

    /// <summary>Finishes what moves the object or is tied to it, but nothing that a callback starts meanwhile.</summary>
    public void FinishOf(object target)
    {
        int existing = count;
        for (int i = 0; i < existing; i++)
        {
            if (running[i].IsAlive && running[i].IsOf(target))
                running[i].Finish();
        }
    }

    /// <summary>Kills what moves the object or is tied to it.</summary>
    public void KillOf(object target)
    {
        for (int i = 0; i < count; i++)
        {
            if (running[i].IsOf(target))
                Kill(running[i]);
        }
    }

    /// <summary>Kills what moves or is tied to the node, its components and all below them.</summary>
    public void KillBelow(Node root)
    {
        for (int i = 0; i < count; i++)
        {
            if (running[i].IsBelow(root))
                Kill(running[i]);
        }
    }

    internal RunningTween Make(float seconds)
    {
        RunningTween tween = spare.TryPop(out RunningTween? used) ? used : new(this);
        tween.Reuse(seconds);
        if (count == running.Length)
            Array.Resize(ref running, count * 2);
        running[count++] = tween;
        return tween;
    }

    internal void StepFixed(float seconds) => Step(seconds, seconds, isFixed: true);

    /// <summary>
    /// A frame is drawn somewhere between two fixed steps: moves what they drive on to that moment, or even motion would stutter.
    /// </summary>
    internal void ShowBetweenSteps(double sinceStep)
    {
        for (int i = 0; i < count; i++)
        {
            RunningTween tween = running[i];
            if (tween is { IsAlive: true, IsFixed: true, IsPart: false, IsPaused: false, IsPausedWithAll: false })
                tween.ShowAhead(sinceStep);
        }
    }

    internal void StepFrame() => Step(Game.Clock.Delta, Game.Clock.UnscaledDelta, isFixed: false);

    internal void NeedSweep() => needsSweep = true;

    internal void GiveBack(RunningTween tween)
    {
        tween.Clear();
        spare.Push(tween);
    }

    void Step(float seconds, float unscaled, bool isFixed)
    {
        // The count grows while callbacks start further tweens: those begin in this phase.
        int limit = count + MostNewInPhase;
        for (int i = 0; i < Math.Min(count, limit); i++)
        {
            RunningTween tween = running[i];
            if (tween.IsAlive && tween.IsFixed == isFixed && !tween.IsPart && !tween.IsPaused && !tween.IsPausedWithAll)
                Advance(tween, tween.IsUnscaled ? unscaled : seconds);
        }
        if (needsSweep)
            Sweep();
    }

    void Advance(RunningTween tween, float seconds)
    {
        try
        {
            tween.Advance(seconds);
        }
        catch (Exception e)
        {
            Game.Log.Exception(e);
            tween.End();
        }
    }

    static void Kill(RunningTween tween)
    {
        if (tween is { IsAlive: true, IsPart: false })
            tween.End();
    }

    // Parts of sequences leave the list, but are given back only with their sequence.
    void Sweep()
    {
        needsSweep = false;
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            RunningTween tween = running[i];
            if (tween.IsPart)
                continue;
            if (tween.IsAlive)
                running[kept++] = tween;
            else
                ended.Add(tween);
        }
        Array.Clear(running, kept, count - kept);
        count = kept;
        foreach (RunningTween tween in ended)
            GiveBack(tween);
        ended.Clear();
    }
}
