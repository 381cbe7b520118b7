using Engine;

namespace Beaconry.Desktop;

/// <summary>A picture between its file and the graphics card. Made on a worker thread, placed on the game's.</summary>
sealed class Piece(string name)
{
    public string Name => name;

    /// <summary>Wait for their upload; null afterwards.</summary>
    public volatile Pixels? Pixels;
    public Place? Place { get; set; }

    /// <summary>What the engine draws, as soon as it does.</summary>
    public Texture? Texture { get; set; }
    public bool IsFree { get; set; }
}
