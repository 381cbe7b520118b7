namespace Engine;

public enum Wrap { Hold, Loop, None }

/// <summary>Keyed values of the nodes below a player, spans in which components are on, and signals.</summary>
public sealed class Clip
{
    public string Name => throw new NotImplementedException();
    public float Length => throw new NotImplementedException();
}

/// <summary>Plays clips: authored movements of a whole screen.</summary>
public sealed class ClipPlayer : Component, IAnimated
{
    public Clip? Clip { get; set; }

    /// <summary>Clips that can be played by name.</summary>
    public Dictionary<string, Clip> Clips { get; set; } = [];
    public bool PlayOnEnable { get; set; }
    public Wrap Wrap { get; set; }
    public float Time { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool IsPlaying => throw new NotImplementedException();

    public bool Has(string name) => throw new NotImplementedException();
    public float Length(string? name = null) => throw new NotImplementedException();
    public void Play(string name) => throw new NotImplementedException();
    public void Play(Clip? clip = null, bool signals = true) => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();
    public void Pause() => throw new NotImplementedException();

    /// <summary>Writes the values of the present time now.</summary>
    public void Apply() => throw new NotImplementedException();

    public event Action<ClipPlayer>? Stopped { add { } remove { } }
    public event Action<string>? Signalled { add { } remove { } }

    AnimationTurn IAnimated.Turn => AnimationTurn.Clips;
    void IAnimated.Animate(float seconds) { }
}
