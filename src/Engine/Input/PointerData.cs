using System.Numerics;

namespace Engine;

public enum PointerKind { Down, Up, Enter, Exit, Click, BeginDrag, Drag, EndDrag, Scroll }

/// <summary>What a pointer did, the same object from press to release. Places are pixels from the lower left corner.</summary>
public sealed class PointerData
{
    public Vector2 Position { get; set; }

    /// <summary>Movement since the last event; of the wheel for <see cref="PointerKind.Scroll"/>.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>The object that took the press, not merely the picture that was hit.</summary>
    public Node? Pressed { get; set; }

    /// <summary>What lies under the pointer now.</summary>
    public Node? Over { get; set; }
}

/// <summary>What widgets are made of: the nearest node at or above the hit graphic whose components take a kind of event gets it.</summary>
public interface IPointerTarget
{
    bool Takes(PointerKind kind);
    void Take(PointerKind kind, PointerData data);
}
