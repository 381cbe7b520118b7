namespace Engine;

/// <summary>Acts on everything at and below its node.</summary>
public sealed class Fader : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Whether widgets below answer.</summary>
    public bool Usable { get; set; } = true;

    /// <summary>Whether graphics below take pointers.</summary>
    public bool Hits { get; set; } = true;
}
