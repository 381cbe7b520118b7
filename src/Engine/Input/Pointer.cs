using System.Numerics;

namespace Engine;

public enum PointerKind { Down, Up, Enter, Exit, Click, BeginDrag, Drag, EndDrag, Scroll }

/// <summary>What a pointer did. Places are pixels from the lower left corner.</summary>
public sealed class PointerData
{
    public Vector2 Position { get; set; }
    public Vector2 Delta { get; set; }
    public Node? Pressed { get; set; }
    public Node? Over { get; set; }
}

/// <summary>The primary pointer, and who gets its events.</summary>
public sealed class Pointer
{
    readonly Game game;
    readonly InputState state = new();

    internal Pointer(Game game) => this.game = game;

    /// <summary>Went down in this frame, whoever took it.</summary>
    public bool WentDown => throw new NotImplementedException();
    public bool IsDown => throw new NotImplementedException();
    public Vector2 Position => state.Position;

    /// <summary>The input phase of a frame; also feeds <see cref="Keys"/> and the focused text field.</summary>
    internal void Read() => game.Host.Read(state);
}

public sealed class Keys
{
    public bool IsDown(Key key) => throw new NotImplementedException();
    public bool WentDown(Key key) => throw new NotImplementedException();
}

/// <summary>What widgets are made of: the nearest one at or above the hit graphic that takes a kind of event gets it.</summary>
public interface IPointerTarget
{
    bool Takes(PointerKind kind);
    void Take(PointerKind kind, PointerData data);
}

/// <summary>Calls back on pointer events of its node.</summary>
public sealed class PointerTrigger : Component, IPointerTarget
{
    /// <summary>Callbacks must bear null: keys and auto-play call them without a pointer.</summary>
    public sealed class Entry
    {
        public PointerKind Kind { get; set; }
        public Action<PointerData?>? Calls { get; set; }
    }

    public List<Entry> Entries { get; set; } = [];
    public Entry On(PointerKind kind, Action<PointerData?> call) => throw new NotImplementedException();
    public bool Takes(PointerKind kind) => throw new NotImplementedException();
    public void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}
