namespace Engine;

/// <summary>The keyboard.</summary>
public sealed class Keys
{
    readonly HashSet<Key> held = [], pressed = [];

    public bool IsDown(Key key) => held.Contains(key);

    /// <summary>Went down in this frame, however short.</summary>
    public bool WentDown(Key key) => pressed.Contains(key);

    internal void Read(InputState state)
    {
        pressed.Clear();
        foreach ((Key key, bool isDown) in state.Keys)
        {
            if (!isDown)
                held.Remove(key);
            else if (held.Add(key))
                pressed.Add(key);
        }
    }
}
