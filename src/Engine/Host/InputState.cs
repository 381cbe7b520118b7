using System.Numerics;
using System.Text;

namespace Engine;

public enum Key
{
    None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Space, Enter, Escape, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, PageUp, PageDown, Shift, Control, Alt,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>What happened on pointer and keyboard since the last frame, in order, so that no short click is lost.</summary>
public sealed class InputState
{
    /// <summary>The primary button went down or up at a place.</summary>
    public record struct Press(bool Down, Vector2 At);

    /// <summary>Where the pointer is, in pixels from the lower left corner.</summary>
    public Vector2 Position;
    public Vector2 Scrolled;
    public readonly List<Press> Presses = [];
    public readonly List<(Key Key, bool Down)> Keys = [];
    public readonly StringBuilder Typed = new();

    public void Clear()
    {
        Scrolled = default;
        Presses.Clear();
        Keys.Clear();
        Typed.Clear();
    }
}
