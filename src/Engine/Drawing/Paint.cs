using System.Numerics;

namespace Engine;

public enum Blend { Normal, Additive, Multiply, Screen }

/// <summary>How a graphic is drawn when a plain picture is not enough; one can be shared by many.</summary>
public sealed class Paint
{
    public Texture? Texture { get; set; }
    public Blend Blend { get; set; }

    /// <summary>A named effect of the host, such as "grey"; empty for none.</summary>
    public string Shader { get; set; } = "";
    public Dictionary<string, Vector4> Values { get; set; } = [];
}
