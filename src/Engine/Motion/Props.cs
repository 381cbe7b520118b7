using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>What tweens and clips can move. A new property is one line here, or a <see cref="Prop{T,V}"/> of the game's own.</summary>
public static partial class Props
{
    public static readonly Prop<Node, Vector3> LocalPosition = new("LocalPosition", n => n.LocalPosition, (n, v) => n.LocalPosition = v);
    public static readonly Prop<Node, Vector3> WorldPosition = new("WorldPosition", n => n.WorldPosition, (n, v) => n.WorldPosition = v);
    public static readonly Prop<Node, Vector3> Scale = new("Scale", n => n.Scale, (n, v) => n.Scale = v);
    public static readonly Prop<Node, float> LocalX = new("LocalX", n => n.LocalPosition.X, (n, v) => n.LocalPosition = n.LocalPosition with { X = v });
    public static readonly Prop<Node, float> LocalY = new("LocalY", n => n.LocalPosition.Y, (n, v) => n.LocalPosition = n.LocalPosition with { Y = v });
    public static readonly Prop<Node, float> WorldX = new("WorldX", n => n.WorldPosition.X, (n, v) => n.WorldPosition = n.WorldPosition with { X = v });
    public static readonly Prop<Node, float> WorldY = new("WorldY", n => n.WorldPosition.Y, (n, v) => n.WorldPosition = n.WorldPosition with { Y = v });
    public static readonly Prop<Node, Vector2> AnchoredPosition = new("AnchoredPosition", n => n.AnchoredPosition, (n, v) => n.AnchoredPosition = v);
    public static readonly Prop<Node, float> AnchoredX = new("AnchoredX", n => n.AnchoredPosition.X, (n, v) => n.AnchoredPosition = n.AnchoredPosition with { X = v });
    public static readonly Prop<Node, float> AnchoredY = new("AnchoredY", n => n.AnchoredPosition.Y, (n, v) => n.AnchoredPosition = n.AnchoredPosition with { Y = v });
    public static readonly Prop<Node, Vector2> Size = new("Size", n => n.Size, (n, v) => n.Size = v);
    public static readonly Prop<Node, float> Width = new("Width", n => n.Size.X, (n, v) => n.Size = n.Size with { X = v });
    public static readonly Prop<Node, float> Height = new("Height", n => n.Size.Y, (n, v) => n.Size = n.Size with { Y = v });
    public static readonly Prop<Node, float> Turn = new("Turn", n => n.Turn, (n, v) => n.Turn = v);
    public static readonly Prop<Node, float> Tilt = new("Tilt", n => n.Tilt, (n, v) => n.Tilt = v);
    public static readonly Prop<Graphic, Color> Color = new("Color", g => g.Color, (g, v) => g.Color = v);
    public static readonly Prop<Graphic, float> Alpha = new("Alpha", g => g.Alpha, (g, v) => g.Alpha = v);
    public static readonly Prop<Fader, float> Fade = new("Fade", f => f.Alpha, (f, v) => f.Alpha = v);
    public static readonly Prop<ClipBox, Vector4> Insets = new("Insets", c => c.Insets, (c, v) => c.Insets = v);
    public static readonly Prop<Speaker, float> Volume = new("Volume", s => s.Volume, (s, v) => s.Volume = v);
    public static readonly Prop<ScrollView, Vector2> Scroll = new("Scroll", s => s.Share, (s, v) => s.Share = v);

    static readonly Dictionary<string, Prop> byName = typeof(Props).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => field.GetValue(null)).OfType<Prop>().ToDictionary(prop => prop.Name);

    public static IEnumerable<string> Names => byName.Keys;
    public static Prop? Find(string name) => byName.GetValueOrDefault(name);
}
