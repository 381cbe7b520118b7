/*
 * Declares sound control by name together with an implementation whose bodies are empty, so a call
 * returns at once and an unknown name passes unnoticed.
 */
namespace Beaconry.Core;

public interface IAudioManager
{
    void Play(string name);
    void Stop(string name);
    void Pause(string name);
    void Resume(string name);
}

/// <summary>Does nothing: every screen plays its own sounds.</summary>
public sealed class AudioManager : Component, IAudioManager
{
    public void Play(string name) { }
    public void Stop(string name) { }
    public void Pause(string name) { }
    public void Resume(string name) { }
}
