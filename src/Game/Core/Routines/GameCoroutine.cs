/*
 * Hosts routines on one component, which enters itself in Live when created; the static methods
 * throw before that. StartEnumerator wraps the caller's enumerator in an Enumerator and lists it
 * in ieMap, where pause, resume and stop look it up. The delayed calls start their routine
 * directly and are not listed, so the methods for all enumerators don't reach them; they end only
 * through the Routine they return.
 */
using System.Collections;

namespace Beaconry.Core;

/// <summary>
/// Runs routines for everyone, whatever becomes of the object that starts them. Those of
/// <see cref="StartEnumerator"/> can be paused, resumed and stopped by the enumerator.
/// </summary>
public sealed class GameCoroutine : Component
{
    public static readonly Wait waitOneSecond = new(1);
    public static readonly Wait waitOne10PercentSec = new(0.1f);

    readonly Dictionary<IEnumerator, (Enumerator Steps, Routine Routine)> ieMap = [];

    public static GameCoroutine self => Live<GameCoroutine>.Needed;

    protected override void OnCreated() => Live<GameCoroutine>.One = this;

    /// <summary>
    /// Throws if the same enumerator is still listed, since it is the key of the map.
    /// </summary>
    public static Routine StartEnumerator(IEnumerator ie)
    {
        GameCoroutine host = self;
        var steps = new Enumerator(ie);
        steps.complete = () =>
        {
            // Cleared so that it runs once; a later call could remove the entry of a new start
            // with the same enumerator.
            steps.complete = null;
            host.ieMap.Remove(ie);
        };

        // Listed first: the first step runs inside the start and may end or stop the routine.
        host.ieMap.Add(ie, (steps, null!));
        Routine routine = host.StartRoutine(steps);
        // If the first step called StopEnumerator, the entry went while its routine was still
        // null, so nothing was stopped then and it is stopped here. Comparing the steps tells this
        // start from a newer one with the same enumerator.
        if (host.ieMap.TryGetValue(ie, out var entry) && entry.Steps == steps)
            host.ieMap[ie] = (steps, routine);
        else
            routine.Stop();
        return routine;
    }

    public static void PauseEnumerator(IEnumerator ie) => SetPause(ie, true);
    public static void ResumeEnumerator(IEnumerator ie) => SetPause(ie, false);

    public static void StopEnumerator(IEnumerator ie)
    {
        if (self.ieMap.Remove(ie, out var entry))
            entry.Routine?.Stop();
    }

    public static void PauseAllEnumerator() => SetPauseAll(true);
    public static void ResumeAllEnumerator() => SetPauseAll(false);

    public static void StopAllEnumerator()
    {
        // Walks a copy of the keys, as each stop takes an entry out of the map.
        foreach (IEnumerator ie in self.ieMap.Keys.ToArray())
            StopEnumerator(ie);
    }

    static void SetPause(IEnumerator ie, bool pause)
    {
        if (self.ieMap.TryGetValue(ie, out var entry))
            entry.Steps.pause = pause;
    }

    static void SetPauseAll(bool pause)
    {
        foreach (var entry in self.ieMap.Values)
            entry.Steps.pause = pause;
    }

    /// <summary>Whole seconds, to yield from another routine.</summary>
    public static IEnumerator WaitForSeconds(int count) => Repeat(waitOneSecond, count);

    /// <summary>Tenths of a second, to yield from another routine.</summary>
    public static IEnumerator WaitFor10PercentSec(int count) => Repeat(waitOne10PercentSec, count);

    static IEnumerator Repeat(Wait wait, int count)
    {
        for (int i = 0; i < count; i++)
            yield return wait;
    }

    public static Routine DelayCall(Action callback, float time) => CallAfter(new Wait(time), callback);
    public static Routine DelayCallSec(Action callback, float num) => CallAfter(new Wait(num), callback);
    /// <summary>
    /// Whole numbers come here: 2 yields the one-second wait twice, while 2f yields a single wait
    /// of two seconds. With 0 or less there is nothing to repeat.
    /// </summary>
    public static Routine DelayCallSec(Action callback, int num) => CallAfter(WaitForSeconds(num), callback);
    public static Routine DelayCall10PercentSec(Action callback, int num) => CallAfter(WaitFor10PercentSec(num), callback);

    static Routine CallAfter(object wait, Action callback)
    {
        return self.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return wait;
            callback();
        }
    }
}
