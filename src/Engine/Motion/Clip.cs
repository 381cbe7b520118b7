using System.Numerics;

namespace Engine;

/// <summary>Keyed values of nodes below a player, spans in which components are on, and signals.</summary>
[ReadBy(typeof(ClipReader))]
public sealed class Clip(string name, float length)
{
    public string Name => name;
    public float Length => length;

    /// <summary>In order of time.</summary>
    public IReadOnlyList<ClipSignal> Signals { get; internal init; } = [];

    internal List<ClipLine> Lines { get; init; } = [];
    internal List<ClipSpans> Spans { get; init; } = [];
}

public readonly record struct ClipSignal(float Time, string Name);

/// <summary>One property over time. The path leads from the player's node; an empty one is that node.</summary>
internal sealed record ClipLine(string Path, Prop Prop, ClipKey[] Keys)
{
    public Vector4 At(float time)
    {
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (int i = 1; i < Keys.Length; i++)
        {
            ClipKey from = Keys[i - 1], to = Keys[i];
            if (time < to.Time)
                return from.Value + (to.Value - from.Value) * (float)to.Ease.At((time - from.Time) / (to.Time - from.Time));
        }
        return Keys[^1].Value;
    }
}

/// <param name="Ease">The way from the key before to this one.</param>
internal readonly record struct ClipKey(float Time, Vector4 Value, Ease Ease);

/// <summary>The times at which a component is on; it is switched off after each.</summary>
internal sealed record ClipSpans(string Path, Type Component, (float From, float To)[] Times);
