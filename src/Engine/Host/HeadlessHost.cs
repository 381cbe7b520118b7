using System.Numerics;

namespace Engine;

/// <summary>A machine without window, sound and time of its own: what tests play on. Everything can be set.</summary>
public sealed class HeadlessHost : IHost
{
    readonly InputState next = new();
    readonly TestGlyphs glyphs = new();
    Vector2 screen = new(1218, 562.5f);

    /// <param name="dataFolder">Kept between games to play a restarted program; a new folder by default.</param>
    public HeadlessHost(string? dataFolder = null) =>
        DataFolder = dataFolder ?? Path.Combine(Path.GetTempPath(), "beaconry-" + Guid.NewGuid().ToString("N")[..12]);

    public Vector2 Screen { get => Portrait == screen.Y > screen.X ? screen : new(screen.Y, screen.X); set => screen = value; }
    public Rect SafeArea { get => field.IsEmpty ? new(0, 0, Screen.X, Screen.Y) : field; set; }
    public bool Portrait { get; set; }
    public bool ShowsPicture { get; set; }
    public DateTime UtcNow { get; set; } = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
    public bool NetworkReachable { get; set; } = true;
    public string DataFolder { get; }
    public string Version { get; set; } = "1.0.0";
    public string Clipboard { get; set; } = "";

    /// <summary>Names of the textures that nothing used any more.</summary>
    public List<string> Freed { get; } = [];
    public string? OpenedAddress { get; private set; }
    public bool HasQuit { get; private set; }

    /// <summary>The picture that was drawn last, when <see cref="ShowsPicture"/> is on.</summary>
    public DrawList? Drawn { get; private set; }

    /// <summary>Whether time stands still while an asset loads or a server answers; off for tests that hold an answer back.</summary>
    public bool WaitsForWorld { get; set; } = true;

    public void Move(Vector2 pixel) => next.Position = pixel;

    public void Press(Vector2 pixel)
    {
        next.Position = pixel;
        next.Presses.Add(new(true, pixel));
    }

    public void Release(Vector2 pixel)
    {
        next.Position = pixel;
        next.Presses.Add(new(false, pixel));
    }

    public void Scroll(Vector2 by) => next.Scrolled += by;
    public void Hold(Key key, bool down) => next.Keys.Add((key, down));
    public void Type(string text) => next.Typed.Append(text);

    public void Read(InputState into)
    {
        into.Clear();
        into.Position = next.Position;
        into.Scrolled = next.Scrolled;
        into.Presses.AddRange(next.Presses);
        into.Keys.AddRange(next.Keys);
        into.Typed.Append(next.Typed);
        next.Clear();
    }

    public TextureData ReadTexture(string name, ReadOnlyMemory<byte> file, int width, int height) => new(width, height);

    public IGlyphs Glyphs(string font) => glyphs;
    public void Prepare(Texture texture) { }
    public void Draw(DrawList list) => Drawn = list;
    public Texture Capture(int width, int height) => new("capture", new(width, height));
    public void Free(Texture texture) => Freed.Add(texture.Name);
    public void Open(string address) => OpenedAddress = address;
    public void Quit() => HasQuit = true;

    /// <summary>Every letter is half as wide as it is high.</summary>
    sealed class TestGlyphs : IGlyphs
    {
        readonly Texture page = new("glyphs", new(1, 1));

        public float Ascent(float size) => size * 0.8f;
        public float LineHeight(float size) => size * 1.2f;
        public float Advance(int rune, float size) => size * 0.5f;
        public float Kerning(int left, int right, float size) => 0;

        public Glyph Glyph(int rune, float size, float outline, float blur)
        {
            float around = outline + blur;
            return rune == ' ' ? default : new(page, new(-around, -around, size * 0.5f + 2 * around, size * 0.7f + 2 * around), new(0, 0, 1, 1));
        }
    }
}
