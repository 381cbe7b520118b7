using Engine;
using Microsoft.Xna.Framework.Graphics;

namespace Beaconry.Desktop;

/// <summary>One texture of the graphics card, shared by many pictures or owned by one.</summary>
sealed class Page(Texture2D texture, bool shared) : IDisposable
{
    public const int Side = 4096;

    readonly Shelves shelves = new(Side);

    /// <summary>The same for the engine, which joins what lies on one page.</summary>
    public Engine.Texture Whole { get; } = new("page", new(texture.Width, texture.Height)) { Handle = texture };
    public bool IsShared => shared;

    public bool TryTake(int width, int height, out int x, out int y) => shelves.TryTake(width, height, out x, out y);
    public void GiveBack(int x, int y, int width) => shelves.GiveBack(x, y, width);

    public void Write(int x, int y, int width, int height, byte[] rgba, int start = 0) =>
        texture.SetData(0, new(x, y, width, height), rgba, start, width * height * 4);

    public byte[] Read(int x, int y, int width, int height)
    {
        byte[] rgba = new byte[width * height * 4];
        texture.GetData(0, new(x, y, width, height), rgba, 0, rgba.Length);
        return rgba;
    }

    public void Dispose() => texture.Dispose();
}

/// <summary>Where a picture lies on its page, without the border around it.</summary>
sealed record Place(Page Page, int X, int Y, int Width, int Height)
{
    public void Tell(Engine.Texture texture)
    {
        (float width, float height) = (Page.Whole.Width, Page.Whole.Height);
        texture.Page = Page.Whole;
        texture.OnPage = new(X / width, Y / height, Width / width, Height / height);
    }
}
