/*
 * Keeps developer windows whose content is written anew each late frame. DebugWindow builds its
 * node under the canvas when there is none, calls Begin on its DebugPage, lets Write put texts,
 * buttons and rows on it, and then calls End. The page holds its pieces in a list and hands them
 * out again in order, making new ones only where the order of kinds changes or the list runs out.
 * A click waits in its piece until that button is written again, so Button answers with it instead
 * of calling back.
 */
using System.Numerics;

namespace Engine;

/// <summary>A window for developers that code writes anew each frame while it is shown. It can be dragged.</summary>
public abstract class DebugWindow : Component
{
    static readonly Color ground = Color.Parse("#12062ef0"), head = Color.Parse("#3a1c86");

    Node? window;
    DebugPage? page;

    public string Title { get; set; } = "";
    public bool Shown { get; set; } = true;

    /// <summary>Its part of the screen, in the middle of it.</summary>
    public float ScreenShare { get; set; } = 0.8f;

    protected abstract void Write(DebugPage page);

    protected override void OnLateFrame()
    {
        if (!Shown || Game.Painter.Canvas is not { } canvas)
        {
            window?.Active = false;
            return;
        }
        // A window that was destroyed is built anew, just like one that never was, and its page is
        // replaced with it.
        if (window.IfAlive() == null)
            Open(canvas.Node);
        window!.Active = true;
        page!.Begin();
        Write(page);
        page.End();
    }

    void Open(Node canvas)
    {
        // Title and ScreenShare are read only here, so a change to them shows when the window is
        // next built.
        window = new Node(Title, canvas) { Size = canvas.Size * ScreenShare };
        window.Add<Picture>().Color = ground;
        var bar = new Node("Title", window) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), Size = new(window.Size.X, 50) };
        bar.Add<Picture>().Color = head;
        Label label = DebugPage.AddLabel(new Node("Text", bar) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One });
        label.Text = Title;
        label.Align = Align.Center;
        // The bar takes no drags itself, so one that starts on it goes up to the window; over the
        // page the scroll view is nearer and takes it. Delta is in pixels and must be turned into
        // canvas units.
        window.Add<PointerTrigger>().On(PointerKind.Drag, data => window.AnchoredPosition += data!.Delta * Game.UnitsPerPixel);
        // Leaves 10 units on each side, and the bar's 50 plus 10 above and below: in a window of
        // 800 by 600 the view is 780 by 530. Moving it down by 25, half the bar, evens out the
        // gaps.
        page = DebugPage.Scrolling(window, window.Size - new Vector2(20, 70));
        page.Node.Parent!.AnchoredPosition = new(0, -25);
    }

    protected override void OnDisabled() => window?.Active = false;

    /// <summary>
    /// The window hangs under the canvas, so destroying this component alone would leave it
    /// standing.
    /// </summary>
    protected override void OnDestroyed() => window?.Destroy();
}

/// <summary>
/// What a <see cref="DebugWindow"/> writes on. What is written in the same order as in the last frame stays the same object,
/// so it can be clicked.
/// </summary>
public sealed class DebugPage
{
    static readonly Color button = Color.Parse("#6a3ae0"), chosenButton = Color.Parse("#ff7a1f");
    static readonly TextStyle style = new() { Size = 26, OutlineWidth = 0, Shadow = Color.Clear, Bottom = Color.White };

    enum Kind { Text, Button, Row, Scroll }

    sealed class Piece
    {
        public Kind Kind;
        public required Node Node;
        public Label? Label;
        public DebugPage? Inside;
        /// <summary>
        /// Set by a click and cleared when the button is next written; several clicks in between
        /// count as one.
        /// </summary>
        public bool WasClicked;
    }

    readonly List<Piece> pieces = [];
    /// <summary>
    /// Pieces before this place have been written since Begin; End switches off the rest.
    /// </summary>
    int next;

    DebugPage(Node node, LayoutKind kind)
    {
        Node = node;
        Layout layout = node.Add<Layout>();
        (layout.Kind, layout.Gap, layout.FitContent) = (kind, new(8, 8), true);
    }

    internal Node Node { get; }

    internal static DebugPage Scrolling(Node parent, Vector2 size)
    {
        var view = new Node("Scroll", parent) { Size = size };
        // Gives the pointer something to hit where no piece lies, so that the wheel and drags work
        // there too.
        view.Add<Graphic>();
        view.Add<ClipBox>();
        ScrollView scroll = view.Add<ScrollView>();
        scroll.Content = new Node("Content", view) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) };
        (scroll.Horizontal, scroll.Vertical) = (true, true);
        return new(scroll.Content, LayoutKind.Column);
    }

    /// <summary>
    /// Hits is off so that a press on a button's text reaches the picture under it.
    /// </summary>
    internal static Label AddLabel(Node node)
    {
        Label label = node.Add<Label>();
        (label.Style, label.Align, label.Hits, label.IsPlain) = (style, Align.TopLeft, false, true);
        return label;
    }

    internal void Begin() => next = 0;

    /// <summary>
    /// Closes the pages inside as well, so whoever gets one from Row or Scroll need not end it.
    /// Unwritten pieces are left out, as their nodes are already off.
    /// </summary>
    internal void End()
    {
        for (int i = 0; i < pieces.Count; i++)
            pieces[i].Node.Active = i < next;
        for (int i = 0; i < next; i++)
            pieces[i].Inside?.End();
    }

    public void Text(string text) => Take(Kind.Text).Label!.Text = text;

    /// <returns>Whether it was clicked since the last frame.</returns>
    public bool Button(string text) => Button(text, button);

    /// <summary>
    /// The size follows the text at each writing. The pair assignment reads the old WasClicked
    /// before clearing it, so a click is reported once.
    /// </summary>
    bool Button(string text, Color color)
    {
        Piece piece = Take(Kind.Button);
        piece.Node.Get<Picture>()!.Color = color;
        piece.Label!.Text = text;
        piece.Node.Size = piece.Label.PreferredSize + new Vector2(24, 12);
        (bool clicked, piece.WasClicked) = (piece.WasClicked, false);
        return clicked;
    }

    /// <summary>A row of names.</summary>
    /// <returns>The number of the one that is chosen now.</returns>
    public int Choose(IReadOnlyList<string> names, int chosen)
    {
        DebugPage row = Row();
        for (int i = 0; i < names.Count; i++)
        {
            // The colour is settled before the click is known: with 0 chosen and 2 clicked, 0 is
            // still painted as chosen and 2 is returned. The highlight moves once the caller
            // passes 2 back in.
            if (row.Button(names[i], i == chosen ? chosenButton : button))
                chosen = i;
        }
        return chosen;
    }

    /// <summary>What is written on it stands side by side.</summary>
    public DebugPage Row() => Open(Take(Kind.Row));

    /// <summary>What is written on it can be scrolled within this many canvas units.</summary>
    public DebugPage Scroll(float width, float height)
    {
        Piece piece = Take(Kind.Scroll);
        // The outer node is what the page's layout places, the inner one is the view that clips.
        // Both need the size, since Make gives the view none.
        piece.Node.Size = piece.Inside!.Node.Parent!.Size = new(width, height);
        return Open(piece);
    }

    static DebugPage Open(Piece piece)
    {
        piece.Inside!.Begin();
        return piece.Inside;
    }

    /// <summary>
    /// Matches by place and kind alone, so texts may change freely. If Text, Button, Text is
    /// followed by Text, Row, the old button and the text behind it are destroyed, along with a
    /// click waiting there, and a row is made.
    /// </summary>
    Piece Take(Kind kind)
    {
        if (next < pieces.Count && pieces[next].Kind != kind)
        {
            for (int i = pieces.Count - 1; i >= next; i--)
                pieces[i].Node.Destroy();
            pieces.RemoveRange(next, pieces.Count - next);
        }
        if (next == pieces.Count)
            pieces.Add(Make(kind));
        Piece piece = pieces[next++];
        piece.Node.Active = true;
        return piece;
    }

    Piece Make(Kind kind)
    {
        var node = new Node(kind.ToString(), Node);
        var piece = new Piece { Kind = kind, Node = node };
        switch (kind)
        {
            case Kind.Text:
                piece.Label = AddLabel(node);
                node.Add<LayoutItem>().FitsText = true;
                break;
            case Kind.Button:
                Button clickable = node.Add<Picture>().Node.Add<Button>();
                clickable.Target = node.Get<Picture>();
                clickable.Clicked = () => piece.WasClicked = true;
                piece.Label = AddLabel(new Node("Text", node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One });
                piece.Label.Align = Align.Center;
                break;
            case Kind.Row:
                piece.Inside = new(node, LayoutKind.Row);
                break;
            case Kind.Scroll:
                piece.Inside = Scrolling(node, Vector2.Zero);
                break;
        }
        return piece;
    }
}
