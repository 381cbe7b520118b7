namespace Engine;

/// <summary>The keyboard. While the player writes into a text field, the keys are the field's alone.</summary>
public sealed class Keys
{
    readonly HashSet<Key> held = [], pressed = [];

    bool isWriting;

    public bool IsDown(Key key) => !isWriting && held.Contains(key);

    /// <summary>Went down in this frame, however short.</summary>
    public bool WentDown(Key key) => !isWriting && pressed.Contains(key);

    /// <summary>For the field that is written into.</summary>
    internal bool IsHeld(Key key) => held.Contains(key);

    internal void Read(InputState state, bool isWriting)
    {
        this.isWriting = isWriting;
        pressed.Clear();
        foreach ((Key key, bool isDown) in state.Keys)
        {
            if (isDown && held.Add(key))
                pressed.Add(key);
            else if (!isDown)
                held.Remove(key);
        }
    }
}
