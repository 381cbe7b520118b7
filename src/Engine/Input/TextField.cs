using System.Numerics;

namespace Engine;

public class TextField : Component, IPointerTarget
{
    public string Text { get; set; } = "";
    public string Placeholder { get; set; } = "";
    public bool Masked { get; set; }

    /// <summary>The player finished editing; setting the text by code raises nothing.</summary>
    public Action<string>? Edited { get; set; }
    internal void Type(InputState state) { }
    internal void Leave() { }
    public void Focus() => throw new NotImplementedException();
    public bool Takes(PointerKind kind) => throw new NotImplementedException();
    public void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}
