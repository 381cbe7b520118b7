/*
 * Serves the engine's requests on a desktop: textures, glyphs, drawing, clipboard, input and
 * browser. ReadTexture turns a file into a Piece that carries its pixels and can read them again
 * at another density; Prepare, Draw and Free pass such pieces to the pages that hold them on the
 * graphics card. Glyphs from all fonts gather on shared sheets, which lie on the same pages. Draw
 * brings pages and sheets up to date before it renders, and Capture renders into a texture of its
 * own. The window must have its graphics device before the host is made.
 */
using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Numerics;
using Engine;
using Microsoft.Xna.Framework.Graphics;

namespace Beaconry.Desktop;

/// <summary>What the engine sees of this machine: a window, its graphics card, mouse and keyboard, a folder.</summary>
sealed class DesktopHost : IHost, IDisposable
{
    readonly Window window;
    readonly Options options;
    readonly Typefaces typefaces;
    readonly Art art;
    readonly Pages pages;
    readonly GlyphSheets sheets;
    readonly Sharpness sharpness;
    /// <summary>
    /// One entry for each font name asked for, made by Glyphs on first use and kept.
    /// </summary>
    readonly Dictionary<string, IGlyphs> fonts = [];

    public DesktopHost(Window window, Options options, Typefaces typefaces)
    {
        this.window = window;
        this.options = options;
        this.typefaces = typefaces;
        art = new(typefaces, Path.Combine(options.DataFolder, "art"));
        pages = new(window.GraphicsDevice);
        sheets = new(pages);
        sharpness = new(pages);
        Renderer = new(window.GraphicsDevice);
    }

    public Renderer Renderer { get; }

    /// <summary>
    /// At least 1 each way, even if the viewport reports 0, so that sizes worked out from it, such
    /// as Density, do not fall to zero.
    /// </summary>
    public Vector2 Screen => new(Math.Max(1, window.GraphicsDevice.Viewport.Width), Math.Max(1, window.GraphicsDevice.Viewport.Height));
    public Rect SafeArea => new(0, 0, Screen.X, Screen.Y);
    /// <summary>
    /// Read from the shape of the window, not stored: a square counts as landscape. Setting it asks
    /// the window to turn.
    /// </summary>
    public bool Portrait { get => Screen.Y > Screen.X; set => window.TurnTo(value); }
    public bool ShowsPicture => true;
    public DateTime UtcNow => DateTime.UtcNow;
    /// <summary>
    /// With no server, or one on this machine, the game counts as connected without a look at the
    /// network.
    /// </summary>
    public bool NetworkReachable => options.Server is null or { IsLoopback: true } || NetworkInterface.GetIsNetworkAvailable();
    public string DataFolder => options.DataFolder;
    /// <summary>
    /// Three parts of the assembly's version, as in 1.2.3.
    /// </summary>
    public string Version { get; } = typeof(DesktopHost).Assembly.GetName().Version?.ToString(3) ?? "1.0.0";

    public string Clipboard
    {
        get => Sdl.GetClipboardText();
        set => _ = Sdl.SetClipboardText(value);
    }

    public void Read(InputState into) => WindowInput.Read(into, Screen.Y);

    /// <summary>Pixels for each unit of a drawing that is shown at its own size.</summary>
    float Density => Sharpness.Step(MathF.Sqrt(Screen.X * Screen.Y / (2436 * 1125)));

    /// <summary>On a worker thread.</summary>
    public Pixels ReadIcon(string file) => art.Read(file, File.ReadAllBytes(file), density: 0.5f);

    public TextureData ReadTexture(string name, ReadOnlyMemory<byte> file, int width, int height)
    {
        // Read once, so that the pixels and the density noted in the piece agree even if the
        // window changes size meanwhile. A window of 1218 x 562 gives about 0.5 before
        // Sharpness.Step.
        float density = Density;
        Pixels pixels = art.Read(name, file, density);
        var coverage = new Coverage(pixels.Width, pixels.Height, pixels.Rgba);
        // The function keeps hold of the file's bytes, so the drawing can be rasterised again
        // without the asset being loaded again.
        var piece = new Piece(density => art.Read(name, file, density), coverage.Shown(new(0, 0, 1, 1))) { Density = density, Pixels = pixels };
        pages.Expect(piece);
        // Only drawings gain from another density; a pixel file would decode to the same pixels
        // each time.
        if (Art.IsDrawing(file.Span))
            sharpness.Watch(piece);
        return new(width, height, piece, coverage);
    }

    public void Prepare(Engine.Texture texture)
    {
        // Textures without a Piece are passed over, such as those of the glyph sheets, which are
        // made without pixels.
        if (texture.Data.Pixels is Piece piece)
            pages.Prepare(texture, piece);
    }

    public void Free(Engine.Texture texture)
    {
        if (texture.Data.Pixels is not Piece piece)
            return;
        piece.IsFree = true;
        pages.Free(piece);
    }

    /// <summary>
    /// All fonts share the sheets, so text in several fonts can come from one texture page.
    /// </summary>
    public IGlyphs Glyphs(string font) =>
        fonts.TryGetValue(font, out IGlyphs? known) ? known : fonts[font] = new Lettering(typefaces.Chain(font), sheets);

    public void Draw(DrawList list)
    {
        // The order counts: pieces get their places and new glyphs reach the card before the
        // renderer draws a list that may use them. The pages are told last, once the drawing is
        // done.
        sharpness.Look();
        pages.PlaceSome();
        sheets.Upload();
        Renderer.Draw(list);
        pages.Drawn();
    }

    /// <summary>
    /// Draws the renderer's picture again into a texture of the given size and wraps it as an
    /// engine texture. The target is not disposed here, since the page in the returned texture goes
    /// on using it.
    /// </summary>
    public Engine.Texture Capture(int width, int height)
    {
        var target = new RenderTarget2D(window.GraphicsDevice, width, height);
        window.GraphicsDevice.SetRenderTarget(target);
        Renderer.Repeat();
        // Sends later drawing back to the window; otherwise the next frame would land in the
        // captured picture.
        window.GraphicsDevice.SetRenderTarget(null);
        var whole = new Microsoft.Xna.Framework.Rectangle(0, 0, width, height);
        // There is no file to read this picture from at another density, so the function throws;
        // it has its place already and a page to itself.
        var picture = new Piece(_ => throw new NotSupportedException(), new(0, 0, 1, 1)) { Place = new(new Page(target, shared: false), whole, whole) };
        return new("capture", new(width, height, picture));
    }

    public void Open(string address)
    {
        // Only whole web addresses go on to the system, which would otherwise open files or start
        // programs by the same call; anything else is dropped without a word.
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || page.Scheme is not ("http" or "https"))
            return;
        try
        {
            using Process? browser = Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException)
        {
            // A missing browser must not stop the game, so the failure is only written to the
            // error output.
            Console.Error.WriteLine($"no browser opens {page}: {e.Message}");
        }
    }

    public void Quit() => window.Exit();

    public void Dispose()
    {
        Renderer.Dispose();
        pages.Dispose();
    }
}
