/*
 * Keeps the running routines in one list and steps them with the game's clock. A routine takes its
 * first step inside Start and later ones when Step goes through the list. Stopping only marks a
 * routine; Step drops the marked ones after its pass, so indexes stay valid when one routine stops
 * another.
 */
using System.Collections;

namespace Engine;

/// <summary>The running routines of a game, advanced once a frame in starting order.</summary>
internal sealed class Routines(Game game)
{
    readonly List<Routine> running = [];

    public Routine Start(Component host, IEnumerator steps)
    {
        var routine = new Routine(host, steps);
        if (!host.IsActive)
        {
            game.Log.Error($"{host.Node.Path}: {host.GetType().Name} is not active and can't run {steps.GetType().Name}");
            routine.Stop();
            return routine;
        }
        host.HasRoutines = true;
        // Listed before its first step, so that code run by that step can already find and stop
        // it.
        running.Add(routine);
        routine.Step(game.Clock);
        return routine;
    }

    public void Stop(Component host, IEnumerator steps)
    {
        for (int i = 0; i < running.Count; i++)
        {
            if (running[i].Host == host && running[i].Runs(steps))
                running[i].Stop();
        }
    }

    public void StopAll(Component host)
    {
        host.HasRoutines = false;
        for (int i = 0; i < running.Count; i++)
        {
            if (running[i].Host == host)
                running[i].Stop();
        }
    }

    public void Step()
    {
        // Those that start meanwhile have had their first step.
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = running[i];
            if (!routine.IsRunning)
                continue;
            // A routine whose host is found inactive ends for good; it doesn't wait for the host
            // to come back.
            if (routine.Host.IsActive)
                routine.Step(game.Clock);
            else
                routine.Stop();
        }
        running.RemoveAll(static routine => !routine.IsRunning);
    }
}
