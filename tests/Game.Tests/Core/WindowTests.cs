/*
 * Checks windows, panels and screen adaptation on nodes built by hand, without loading window
 * files. The lifecycle test has a window and its panels write into one shared list, so the order
 * of their calls can be compared. The adaptation tests set the screen on the HeadlessHost first,
 * then build a canvas with a node beneath it and measure the node after the component has done its
 * work.
 */
using System.Numerics;

namespace Beaconry.Tests.Core;

public sealed class WindowTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), "");

    public void Dispose() => game.Dispose();

    sealed class Window : UIWindow
    {
        public readonly List<string> Heard = [];

        protected override void OnWindowOpen() => Heard.Add("open");
        protected override void OnWindowClose() => Heard.Add("close");
    }

    sealed class Panel : UIPanel
    {
        /// <summary>
        /// Make fills this in right after adding the panel and before the window opens; the open
        /// and close handlers would fail on null.
        /// </summary>
        public Window Window = null!;

        protected override void OnOpen() => Window.Heard.Add($"{Node.Name} open");
        protected override void OnClose() => Window.Heard.Add($"{Node.Name} close");
    }

    [Fact]
    public void Panels_open_after_their_window_and_close_before_it()
    {
        var window = new Node("Window").Add<Window>();
        Panel Make(string name)
        {
            var panel = new Node(name, window.Node).Add<Panel>();
            panel.Window = window;
            return panel;
        }
        Panel a = Make("a"), b = Make("b");
        window.children = [a, b];
        window.WindowOpen();
        // Adding a panel that is already a child opens it again but does not list it twice: on
        // closing, "a close" is heard once.
        window.AddChild(a);
        window.WindowClose();
        Assert.Equal(["open", "a open", "b open", "a open", "a close", "b close", "close"], window.Heard);

        window.Heard.Clear();
        // Removing a panel closes it even though its window is closed already, and the next
        // WindowOpen passes it by.
        window.RmvChild(a);
        window.WindowOpen();
        Assert.Equal(["a close", "open", "b open"], window.Heard);
    }

    /// <summary>
    /// The offsets are in canvas units, here about two per pixel. A width of 1400 is 182 pixels
    /// more than 1218, or 91 a side, which gives about 183 within the tolerance of 2. On the left
    /// the larger of surplus and notch counts: a notch of 150 pixels gives 300, not 483.
    /// </summary>
    [Theory]
    [InlineData(1218, 562, 0, 0, 0)]
    [InlineData(1400, 562, 0, 183, 183)]
    [InlineData(1400, 562, 150, 300, 183)]
    [InlineData(1218, 562, 50, 100, 0)]
    public void A_panel_keeps_clear_of_notches_and_overlong_screens(int width, int height, int notch, int left, int right)
    {
        var host = (HeadlessHost)game.Host;
        // Screen and safe area must be set before the component is added, because the offsets are
        // read without running a frame.
        host.Screen = new(width, height);
        host.SafeArea = new(notch, 0, width - notch, height);
        var canvas = new Node("Canvas").Add<Canvas>();
        canvas.Match = 1;
        Node panel = new("Panel", canvas.Node);
        panel.Add<UIAdaptationBangs>();
        Assert.Equal(left, panel.OffsetMin.X, 2f);
        // An inset from the right is a negative OffsetMax.X, hence the sign.
        Assert.Equal(right, -panel.OffsetMax.X, 2f);
        Assert.Equal((0, 0), (panel.OffsetMin.Y, panel.OffsetMax.Y));
    }

    [Theory]
    [InlineData(1218, 562)]
    [InlineData(1000, 1000)]
    [InlineData(562, 1218)]
    public void A_backdrop_covers_every_screen(int width, int height)
    {
        ((HeadlessHost)game.Host).Screen = new(width, height);
        ((HeadlessHost)game.Host).Portrait = height > width;
        Node root = new("UI") { Tag = "Root" };
        var canvas = new Node("Canvas", root).Add<Canvas>();
        canvas.Match = 0.43f;
        Node backdrop = new("Backdrop", canvas.Node) { Size = new(2436, 1125) };
        backdrop.Add<UIAdaptationZoom>().autoAdaptation = true;
        game.RunFrames(3);

        // One scale serves both axes, so the backdrop keeps its proportions.
        Vector2 covered = backdrop.Size * backdrop.Scale.X, screen = canvas.Node.Size;
        Assert.True(covered.X > screen.X - 1 && covered.Y > screen.Y - 1, $"{covered} does not cover {screen}");
        // Together with the check above this asks for the smallest cover: both sides reach the
        // screen's edge and at least one fits it to within a unit.
        Assert.True(covered.X < screen.X + 1 || covered.Y < screen.Y + 1, $"{covered} is larger than {screen} on both sides");
    }
}
