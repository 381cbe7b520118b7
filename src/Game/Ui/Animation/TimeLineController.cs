/*
 * Finds a clip by name, hands it to the director, and forwards the director's signals to
 * signalCall for as long as the component exists.
 */
namespace Beaconry.Ui;

/// <summary>Plays authored movements by name and passes their signals on.</summary>
public sealed class TimeLineController : Component
{
    [Needed] public ClipPlayer director = null!;
    public List<Clip> timelines = [];

    /// <summary>Timeline and signal.</summary>
    public Action<string, string>? signalCall;

    protected override void OnCreated() => director.Signalled += OnSignal;
    protected override void OnDestroyed() => director.Signalled -= OnSignal;

    public void Play(string name)
    {
        // The first clip of that name wins. An unknown name leaves the director as it is.
        if (timelines.Find(timeline => timeline.Name == name) is { } found)
            director.Play(found);
    }

    public void Stop() => director.Stop();

    /// <summary>
    /// The timeline's name is empty when the director has no clip.
    /// </summary>
    public void OnSignal(string signalName) => signalCall?.Invoke(director.Clip?.Name ?? "", signalName);
}
