using System.Globalization;

namespace Engine;

/// <summary>One line of text that the player can write.</summary>
public class TextField : Component, IPointerTarget
{
    const float BlinkSeconds = 0.5f, RepeatAfter = 0.4f, RepeatSeconds = 0.04f;

    string text = "", placeholder = "", before = "";
    bool masked;
    int caret;
    float blink, held;
    Label? label;
    Picture? mark;

    /// <summary>Setting it by code raises nothing.</summary>
    public string Text
    {
        get => text;
        set
        {
            text = value ?? "";
            caret = text.Length;
            Show();
        }
    }

    /// <summary>Seen while the field is empty.</summary>
    public string Placeholder
    {
        get => placeholder;
        set
        {
            placeholder = value;
            Show();
        }
    }

    /// <summary>Shows dots, for passwords.</summary>
    public bool Masked
    {
        get => masked;
        set
        {
            masked = value;
            Show();
        }
    }

    /// <summary>The longest text; 0 for no limit.</summary>
    public int Longest { get; set; }

    /// <summary>Where the text is shown: the first label at or below the node by default.</summary>
    public Label? Label
    {
        get => label ??= Node?.GetBelow<Label>(inactiveToo: true);
        set
        {
            label = value;
            Show();
        }
    }

    /// <summary>The player finished editing, by Enter or by going elsewhere.</summary>
    public Action<string>? Edited { get; set; }

    public bool IsFocused => Node != null && Game.Pointer.Focused == this;

    public void Focus()
    {
        if (IsFocused || !IsActive)
            return;
        Game.Pointer.Focused?.Leave();
        Game.Pointer.Focused = this;
        (before, caret, blink) = (text, text.Length, 0);
        Show();
    }

    /// <summary>Ends the editing.</summary>
    internal void Leave()
    {
        if (!IsFocused)
            return;
        Game.Pointer.Focused = null;
        Show();
        Edited?.Invoke(text);
    }

    public bool Takes(PointerKind kind) => kind is PointerKind.Down or PointerKind.Click;

    public void Take(PointerKind kind, PointerData data)
    {
        if (kind == PointerKind.Down)
            Focus();
    }

    protected override void OnCreated() => Show();

    protected override void OnDisabled()
    {
        if (IsFocused)
            Leave();
    }

    internal void Type(InputState state)
    {
        foreach ((Key key, bool isDown) in state.Keys)
        {
            if (isDown)
                Press(key);
            if (!IsFocused)
                return;
        }
        if (state.Typed.Length > 0 && !Game.Keys.IsHeld(Key.Control))
            Insert(state.Typed.ToString());
        Repeat();
    }

    void Press(Key key)
    {
        held = 0;
        bool control = Game.Keys.IsHeld(Key.Control);
        switch (key)
        {
            case Key.Enter:
                Leave();
                break;
            case Key.Escape:
                Text = before;
                Leave();
                break;
            case Key.V when control:
                Insert(Game.Host.Clipboard);
                break;
            case Key.C when control && !masked:
                Game.Host.Clipboard = text;
                break;
            default:
                Edit(key);
                break;
        }
    }

    /// <summary>Keys that go on working while they are held.</summary>
    void Edit(Key key)
    {
        switch (key)
        {
            case Key.Backspace when caret > 0:
                int from = Step(-1);
                text = text.Remove(from, caret - from);
                caret = from;
                break;
            case Key.Delete when caret < text.Length:
                text = text.Remove(caret, Step(1) - caret);
                break;
            case Key.Left:
                caret = Step(-1);
                break;
            case Key.Right:
                caret = Step(1);
                break;
            case Key.Home:
                caret = 0;
                break;
            case Key.End:
                caret = text.Length;
                break;
            default:
                return;
        }
        Show();
    }

    void Repeat()
    {
        Key key = Game.Keys.IsHeld(Key.Backspace) ? Key.Backspace : Game.Keys.IsHeld(Key.Delete) ? Key.Delete
            : Game.Keys.IsHeld(Key.Left) ? Key.Left : Game.Keys.IsHeld(Key.Right) ? Key.Right : Key.None;
        held = key == Key.None ? 0 : held + Game.Clock.UnscaledDelta;
        if (held < RepeatAfter)
            return;
        held -= RepeatSeconds;
        Edit(key);
    }

    /// <summary>The place of the caret one letter further; a letter may be several characters.</summary>
    int Step(int direction)
    {
        int[] starts = StringInfo.ParseCombiningCharacters(text);
        return direction < 0 ? Array.FindLast(starts, start => start < caret)
            : Array.Find(starts, start => start > caret) is > 0 and int next ? next
            : text.Length;
    }

    void Insert(string typed)
    {
        typed = string.Concat(typed.Where(c => !char.IsControl(c)));
        if (Longest > 0 && text.Length + typed.Length > Longest)
            typed = typed[..Math.Max(0, Longest - text.Length)];
        text = text.Insert(caret, typed);
        caret += typed.Length;
        Show();
    }

    void Show()
    {
        blink = 0;
        if (Label is not { } shown)
            return;
        shown.IsPlain = true;
        shown.Text = text == "" ? placeholder : masked ? new('•', text.Length) : text;
        shown.WidgetTint = text == "" ? Color.White.WithAlpha(0.5f) : Color.White;
        PlaceMark(shown);
    }

    protected override void OnFrame()
    {
        if (!IsFocused)
            return;
        blink = (blink + Game.Clock.UnscaledDelta) % (2 * BlinkSeconds);
        if (Label is { } shown)
            PlaceMark(shown);
    }

    /// <summary>The blinking line where the next letter goes.</summary>
    void PlaceMark(Label shown)
    {
        if (IsFocused && mark.IfAlive() == null)
        {
            mark = new Node("Caret", shown.Node).Add<Picture>();
            mark.Hits = false;
        }
        if (mark.IfAlive() == null)
            return;
        mark!.Visible = IsFocused && blink < BlinkSeconds;
        (System.Numerics.Vector2 at, float height) = shown.PlaceBefore(text == "" ? 0 : caret);
        mark.Node.Size = new(Math.Max(2, height * 0.07f), height);
        mark.Node.LocalPosition = new(at, 0);
    }
}
