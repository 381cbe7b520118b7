using Engine;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Beaconry.Desktop;

/// <summary>A picture between its file and the graphics card. Made on a worker thread, placed on the game's.</summary>
/// <param name="read">Reads the file for so many pixels a unit.</param>
/// <param name="shown">Where it shows anything, in shares of its size, y up. Only this part is placed.</param>
sealed class Piece(Func<float, Pixels> read, Rect shown)
{
    /// <summary>Wait for their upload; null afterwards.</summary>
    public volatile Pixels? Pixels;

    /// <summary>Pixels for each unit of the drawing.</summary>
    public float Density { get; set; }
    public Place? Place { get; set; }

    /// <summary>What the engine draws, as soon as it does.</summary>
    public Texture? Texture { get; set; }
    public bool IsFree { get; set; }

    public Pixels Read() => read(Density);

    /// <summary>The pixels that are placed.</summary>
    public Rectangle PartOf(Pixels pixels)
    {
        if (Texture is { Repeat: true } or { IsDrawnWhole: true })
            return new(0, 0, pixels.Width, pixels.Height);
        int left = (int)(shown.X * pixels.Width), top = (int)((1 - shown.Top) * pixels.Height);
        int right = (int)MathF.Ceiling(shown.Right * pixels.Width), bottom = (int)MathF.Ceiling((1 - shown.Y) * pixels.Height);
        return new(left, top, Math.Max(1, right - left), Math.Max(1, bottom - top));
    }
}
