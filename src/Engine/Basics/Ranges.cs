namespace Engine;

/// <summary>A number that is constant, follows a curve, or lies between two numbers or curves.</summary>
public sealed class CurveRange
{
    public enum Kind { Constant, Curve, TwoConstants, TwoCurves }

    public Kind Mode { get; init; }
    public float Min { get; init; }
    public float Max { get; init; }
    public Curve? MinCurve { get; init; }
    public Curve? MaxCurve { get; init; }

    public CurveRange() { }

    public CurveRange(float value) => Min = Max = value;

    public static implicit operator CurveRange(float value) => new(value);

    public static CurveRange Between(float min, float max) => new() { Mode = Kind.TwoConstants, Min = min, Max = max };

    /// <summary>The upper end at a time; a sampler that wants chance asks with a share from 0 to 1.</summary>
    public float At(float time, float share = 1) => Mode switch
    {
        Kind.Constant => Max,
        Kind.TwoConstants => Min + (Max - Min) * share,
        Kind.Curve => MaxCurve!.At(time),
        _ => MinCurve!.At(time) + (MaxCurve!.At(time) - MinCurve.At(time)) * share,
    };
}

/// <summary>A colour that is constant, runs through colours, or lies between two such.</summary>
public sealed class ColorRange
{
    /// <summary>Colours from the first to the last moment, evenly spaced; one colour is a constant.</summary>
    public Color[] Min { get; init; } = [Color.White];
    public Color[] Max { get; init; } = [Color.White];

    public ColorRange() { }

    public ColorRange(Color color) => Min = Max = [color];

    public static implicit operator ColorRange(Color color) => new(color);

    public Color At(float time, float share = 1) =>
        ReferenceEquals(Min, Max) || share >= 1 ? Sample(Max, time) : Color.Lerp(Sample(Min, time), Sample(Max, time), share);

    static Color Sample(Color[] colors, float time)
    {
        float place = Math.Clamp(time, 0, 1) * (colors.Length - 1);
        int index = Math.Min((int)place, colors.Length - 1);
        return index == colors.Length - 1 ? colors[index] : Color.Lerp(colors[index], colors[index + 1], place - index);
    }
}
