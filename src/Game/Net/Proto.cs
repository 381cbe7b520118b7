namespace Beaconry.Net;

/// <summary>One route of the game server.</summary>
/// <param name="group">The part of the server that answers; stands in the address.</param>
/// <param name="type">Message type of the question; the general message type where the server sends unasked.</param>
/// <param name="resType">Message type of the answer.</param>
/// <param name="resName">Its full name on the wire.</param>
public sealed class Proto(string group, Type type, Type resType, string resName)
{
    public readonly string group = group;
    public readonly Type type = type;
    public readonly Type resType = resType;
    public readonly string resName = resName;

    public override string ToString() => $"{group}_{resType.Name}";
}
