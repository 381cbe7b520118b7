using System.Collections;

namespace Engine;

/// <summary>Seconds of game time that a routine waits. Holds only its length, so one object serves many routines at once.</summary>
public sealed class Wait(float seconds)
{
    public float Seconds => seconds;
}

/// <summary>A running routine.</summary>
public sealed class Routine
{
    public bool IsRunning => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();
}

/// <summary>Advances the enumerators that components started.</summary>
internal sealed class Routines(Game game)
{
    readonly Game game = game;

    public Routine Start(Component host, IEnumerator steps) => throw new NotImplementedException();
    public void Stop(Component host, IEnumerator steps) => throw new NotImplementedException();

    /// <summary>The host stopped being active, died, or asked for it. <see cref="Component.HasRoutines"/> is set by <see cref="Start"/>.</summary>
    public void StopAll(Component host) { }

    public void Step() { }
}
