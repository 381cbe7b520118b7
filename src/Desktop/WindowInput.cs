/*
 * Carries input from SDL's events to the engine's once-a-frame InputState. After Listen, SDL calls
 * Watch, which decodes the raw event and passes it to Press, Move, Scroll, Hold or Type; other
 * code can call these directly to the same effect. They only add to a shared queue, which Read
 * empties in order of arrival. The queue is concurrent because SDL may call a watch from another
 * thread.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;

namespace Beaconry.Desktop;

/// <summary>Collects what mouse and keyboard do from their events: asking for their state once a frame would lose short clicks.</summary>
static unsafe class WindowInput
{
    enum Kind { Move, Button, Wheel, Key, Text }

    /// <summary>
    /// Only what the kind needs is set. At is a place counted from the upper edge, but for the
    /// wheel it is the distance scrolled.
    /// </summary>
    record struct Happened(Kind Kind, Vector2 At = default, bool Down = false, Key Key = Key.None, string Text = "");

    // The library calls back without any context, and there is one window in a process.
    static readonly ConcurrentQueue<Happened> events = new();

    public static void Listen() => Sdl.AddEventWatch(&Watch, 0);

    /// <param name="height">Of the window: the engine counts from the lower edge.</param>
    public static void Read(InputState into, float height)
    {
        into.Clear();
        // A press and its release within one frame both reach Presses, while Position keeps only
        // the last place.
        while (events.TryDequeue(out Happened e))
        {
            // In a window 600 high, a y of 10 from the top becomes 590 from the bottom. The
            // wheel's case uses e.At instead, as a distance must not be flipped.
            Vector2 at = e.At with { Y = height - e.At.Y };
            switch (e.Kind)
            {
                case Kind.Move:
                    into.Position = at;
                    break;
                case Kind.Button:
                    into.Position = at;
                    into.Presses.Add(new(e.Down, at));
                    break;
                case Kind.Wheel:
                    into.Scrolled += e.At;
                    break;
                case Kind.Key:
                    into.Keys.Add((e.Key, e.Down));
                    break;
                case Kind.Text:
                    into.Typed.Append(e.Text);
                    break;
            }
        }
    }

    public static void Press(Vector2 at, bool down) => events.Enqueue(new(Kind.Button, at, down));
    public static void Move(Vector2 at) => events.Enqueue(new(Kind.Move, at));
    public static void Scroll(Vector2 by) => events.Enqueue(new(Kind.Wheel, by));
    public static void Hold(Key key, bool down) => events.Enqueue(new(Kind.Key, Down: down, Key: key));
    public static void Type(string text) => events.Enqueue(new(Kind.Text, Text: text));

    /// <summary>
    /// SDL calls this directly, hence the C calling convention and the bare pointer. The offsets
    /// below follow the layout of SDL's event structs, whose first four bytes are the type.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Watch(nint user, byte* e)
    {
        const int KeyDown = 0x300, KeyUp = 0x301, Typed = 0x303, Moved = 0x400, ButtonDown = 0x401, ButtonUp = 0x402, Wheel = 0x403;
        switch (*(int*)e)
        {
            case Moved:
                Move(new(*(int*)(e + 20), *(int*)(e + 24)));
                break;
            // Other buttons than 1 fail the guard, match no later case and are dropped.
            case ButtonDown or ButtonUp when e[16] == 1:
                Press(new(*(int*)(e + 20), *(int*)(e + 24)), *(int*)e == ButtonDown);
                break;
            case Wheel:
                Scroll(new(*(float*)(e + 28), *(float*)(e + 32)));
                break;
            // Byte 13 is SDL's repeat flag, so a held key is reported once. KeyOf relies on
            // letters, digits and function keys being consecutive in Key: a printed 'c' gives
            // Key.A + 2. Unknown keys are dropped.
            case KeyDown or KeyUp when e[13] == 0 && KeyOf(*(int*)(e + 16), *(int*)(e + 20)) is var key and not Key.None:
                Hold(key, *(int*)e == KeyDown);
                break;
            case Typed:
                // The text is copied into a managed string here, because the event's memory is
                // SDL's and is not kept.
                Type(Marshal.PtrToStringUTF8((nint)(e + 12)) ?? "");
                break;
        }
        // SDL ignores what a watch returns; the event goes on to the framework either way.
        return 1;
    }

    // Letters and digits by what is printed on them, all others by their place.
    static Key KeyOf(int place, int printed) => printed switch
    {
        >= 'a' and <= 'z' => Key.A + (printed - 'a'),
        >= '0' and <= '9' => Key.Digit0 + (printed - '0'),
        _ => place switch
        {
            40 or 88 => Key.Enter, 41 => Key.Escape, 42 => Key.Backspace, 43 => Key.Tab, 44 => Key.Space,
            >= 58 and <= 69 => Key.F1 + (place - 58),
            74 => Key.Home, 75 => Key.PageUp, 76 => Key.Delete, 77 => Key.End, 78 => Key.PageDown,
            79 => Key.Right, 80 => Key.Left, 81 => Key.Down, 82 => Key.Up,
            224 or 228 => Key.Control, 225 or 229 => Key.Shift, 226 or 230 => Key.Alt,
            _ => Key.None,
        },
    };
}
