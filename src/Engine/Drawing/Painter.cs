namespace Engine;

/// <summary>Lays out what is dirty, rebuilds meshes and, where somebody looks, fills the draw list.</summary>
internal sealed class Painter(Game game)
{
    readonly Game game = game;

    public void Step() { }
}
