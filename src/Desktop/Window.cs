/*
 * Runs the engine's game inside an XNA window. The constructor chooses the window's size,
 * LoadContent builds the host, the game and then what hangs on them, and each Draw steps the game
 * once by the time that the pacer measured. EndDraw shows the picture and lets the pacer wait.
 * Signals only ask for an exit, so the teardown stays in OnExiting. What LoadContent sets is null
 * before it has run.
 */
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Beaconry.Desktop;

/// <summary>The game's window: steps the game at its pace and shows what it draws.</summary>
class Window : Microsoft.Xna.Framework.Game
{
    // The design's own shape; upright it is turned.
    const float Shape = 2436f / 1125;

    readonly GraphicsDeviceManager graphics;
    readonly Options options;
    readonly Typefaces typefaces;
    readonly Action<Engine.Game> start;
    readonly Pacer pacer = new();
    readonly List<PosixSignalRegistration> signals = [];
    protected DesktopHost host = null!;
    protected Engine.Game game = null!;
    SoundOutput? sound;
    Probe? probe;

    public Window(Options options, Typefaces typefaces, Action<Engine.Game> start)
    {
        // With no screen SDL may settle on one of these drivers by itself, which counts as an
        // error; named in the variable, the driver is wanted and the window goes on.
        if (Sdl.VideoDriver is "offscreen" or "dummy" && Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") == null)
            throw new NoSuitableGraphicsDeviceException("there is no display");
        this.options = options;
        this.typefaces = typefaces;
        this.start = start;
        DisplayMode display = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        (int width, int height) = options.Size ?? Fitting(display.Width, display.Height);
        graphics = new(this)
        {
            PreferredBackBufferWidth = width,
            PreferredBackBufferHeight = height,
            PreferredDepthStencilFormat = DepthFormat.None,
            GraphicsProfile = GraphicsProfile.HiDef,
        };
        Window.Title = "Beaconry";
        Window.AllowUserResizing = true;
        IsMouseVisible = true;
        // The framework's own timing is off, since the pacer sets the pace; the next line also
        // stops it from sleeping while the window is inactive.
        IsFixedTimeStep = false;
        InactiveSleepTime = TimeSpan.Zero;
    }

    /// <summary>Off, frames follow each other as fast as they can.</summary>
    public bool IsPaced { get; set; } = true;

    static (int, int) Fitting(int width, int height)
    {
        // A small screen is filled, a large one keeps some desktop around the window.
        float share = width <= 1400 ? 1 : 0.85f;
        // The tighter side decides: 1920 by 1080 allows 1632 in width and about 1988 by height, so
        // the window becomes 1632 by 753.
        float fitted = Math.Min(width * share, height * share * Shape);
        return ((int)fitted, (int)(fitted / Shape));
    }

    protected override void LoadContent()
    {
        WindowInput.Listen();
        host = new(this, options, typefaces);
        typefaces.ReadAhead();
        game = new(host, options.ContentFolder, Environment.TickCount);
        if (!options.Silent)
        {
            // Render is called on the sound's own thread while Step runs on this one; the report
            // comes from there too and is posted to the game.
            sound = new(game.Mixer.Render, text => game.Post(() => game.Log.Info(text)));
            sound.Start();
        }
        if (options.Probe)
            probe = new(game, this, host);
        game.Log.Details = options.Probe;
        // Not awaited, so the game starts while the icon is still being read on a pool thread.
        _ = ShowIcon();
        start(game);
        foreach (PosixSignal signal in new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT })
            signals.Add(PosixSignalRegistration.Create(signal, Terminate));
    }

    async Task ShowIcon()
    {
        Pixels icon = await Task.Run(() => host.ReadIcon(Path.Combine(options.ContentFolder, "start", "art", "icon.svg")));
        Sdl.SetIcon(Window.Handle, icon);
    }

    // The window ends with its next frame, and everything is saved.
    void Terminate(PosixSignalContext signal)
    {
        // Without this the runtime would end the process after the handler, before OnExiting could
        // run.
        signal.Cancel = true;
        Exit();
    }

    /// <summary>
    /// Focus can change before LoadContent has made the game, hence the null check.
    /// </summary>
    protected override void OnActivated(object sender, EventArgs args) => game?.SetFocus(true);
    protected override void OnDeactivated(object sender, EventArgs args) => game?.SetFocus(false);

    protected override void Draw(GameTime time)
    {
        float elapsed = pacer.Elapsed();
        // Without a probe the measured time counts; a step given by the probe replaces it.
        game.Step(probe?.Step ?? elapsed);
        probe?.Answer();
    }

    protected override void EndDraw()
    {
        // The base call presents the frame, so the wait comes after the picture is out.
        base.EndDraw();
        if (IsPaced)
            pacer.Wait();
    }

    /// <summary>Gives the window the other shape.</summary>
    public void TurnTo(bool portrait)
    {
        (int width, int height) = (graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight);
        // The user may have resized the window, so the viewport counts once there is a device.
        if (GraphicsDevice != null)
            (width, height) = (GraphicsDevice.Viewport.Width, GraphicsDevice.Viewport.Height);
        if (portrait == height > width)
            return;
        // Turned, the window must still fit on the screen.
        DisplayMode display = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        // Width and height are already swapped here: 1632 by 753 on a 1920 by 1080 screen shrinks
        // by 0.66 to about 498 by 1080. It never grows.
        float shrink = Math.Min(1, Math.Min((float)display.Width / height, (float)display.Height / width));
        graphics.PreferredBackBufferWidth = (int)(height * shrink);
        graphics.PreferredBackBufferHeight = (int)(width * shrink);
        graphics.ApplyChanges();
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        signals.ForEach(signal => signal.Dispose());
        // The sound thread renders from the game's mixer, so it is stopped before the game goes;
        // the host goes last, as the game was built on it.
        sound?.Dispose();
        game.Dispose();
        host.Dispose();
    }
}
