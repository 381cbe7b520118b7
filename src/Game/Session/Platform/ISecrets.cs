namespace Beaconry.Session;

/// <summary>Keeps a text on this machine that nobody but the player may read. Called from one thread at a time, not the game's.</summary>
public interface ISecrets
{
    /// <summary>Null when there is none yet.</summary>
    string? Read();

    void Write(string text);
}

/// <summary>Forgets with the end of the game.</summary>
sealed class SecretsInMemory : ISecrets
{
    string? text;

    public string? Read() => text;
    public void Write(string text) => this.text = text;
}
