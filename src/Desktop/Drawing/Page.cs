using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Beaconry.Desktop;

/// <summary>One texture of the graphics card, shared by many pictures or owned by one.</summary>
sealed class Page(Texture2D texture, bool shared) : IDisposable
{
    /// <summary>Of shared pages. In a small window the lobby, a machine and its wins have room on one.</summary>
    public const int Side = 4096;

    const int Columns = 4;

    /// <summary>Of a picture that still fits, with its border.</summary>
    public const int LargestSide = Side / Columns;

    readonly Shelves shelves = new(Side, Side, Columns);

    /// <summary>The same for the engine, which joins what lies on one page.</summary>
    public Engine.Texture Whole { get; } = new("page", new(texture.Width, texture.Height)) { Handle = texture };
    public bool IsShared => shared;

    public bool TryTake(int width, int height, out int x, out int y) => shelves.TryTake(width, height, out x, out y);
    public void GiveBack(int x, int y, int width) => shelves.GiveBack(x, y, width);

    public void Write(Rectangle at, byte[] rgba, int start = 0) => texture.SetData(0, at, rgba, start, at.Width * at.Height * 4);

    public void Dispose() => texture.Dispose();
}

/// <summary>Where a picture lies on its page, without the border around it.</summary>
/// <param name="At">What is taken.</param>
/// <param name="Picture">Where the whole picture would lie: its clear margins are left out.</param>
sealed record Place(Page Page, Rectangle At, Rectangle Picture)
{
    public void Tell(Engine.Texture texture)
    {
        (float width, float height) = (Page.Whole.Width, Page.Whole.Height);
        texture.Page = Page.Whole;
        texture.OnPage = new(Picture.X / width, Picture.Y / height, Picture.Width / width, Picture.Height / height);
        (width, height) = (Picture.Width, Picture.Height);
        texture.Held = new((At.X - Picture.X) / width, (Picture.Bottom - At.Bottom) / height, At.Width / width, At.Height / height);
    }
}
