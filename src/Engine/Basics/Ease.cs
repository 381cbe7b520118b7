/*
 * Maps the share of time that has passed to the share of the way that is done. A value comes from
 * the static fields, Back, a Curve or a name, and At picks the formula by its shape. Most formulas
 * come in threes: Out is In mirrored, 1 - f(1 - x), and InOut joins two half-sized copies at 0.5.
 * The struct cannot change after it is made, though a curve inside it is shared and can.
 */
namespace Engine;

/// <summary>How a motion speeds up and slows down: a named formula or a designer's curve.</summary>
public readonly struct Ease
{
    /// <summary>
    /// With this value the back shapes go about a tenth beyond their range.
    /// </summary>
    const double DefaultOvershoot = 1.70158;

    enum Shape : byte
    {
        /// <summary>
        /// OutQuad must stay first, as a default struct skips the constructor and has shape 0. The
        /// names are also what TryParse accepts, so renaming one breaks the texts that use it.
        /// </summary>
        OutQuad, Linear, InSine, OutSine, InOutSine, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InCirc, OutCirc, InOutCirc,
        InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, Curve,
    }

    readonly Shape shape;
    /// <summary>
    /// Read only by the back shapes, as the curve is only by Shape.Curve.
    /// </summary>
    readonly double overshoot;
    readonly Curve? curve;

    Ease(Shape shape, double overshoot = DefaultOvershoot, Curve? curve = null) => (this.shape, this.overshoot, this.curve) = (shape, overshoot, curve);

    public static readonly Ease Linear = new(Shape.Linear);
    public static readonly Ease InSine = new(Shape.InSine), OutSine = new(Shape.OutSine), InOutSine = new(Shape.InOutSine);
    public static readonly Ease InQuad = new(Shape.InQuad), OutQuad = new(Shape.OutQuad), InOutQuad = new(Shape.InOutQuad);
    public static readonly Ease InCubic = new(Shape.InCubic), OutCubic = new(Shape.OutCubic), InOutCubic = new(Shape.InOutCubic);
    public static readonly Ease InCirc = new(Shape.InCirc), OutCirc = new(Shape.OutCirc), InOutCirc = new(Shape.InOutCirc);
    public static readonly Ease InBack = new(Shape.InBack), OutBack = new(Shape.OutBack), InOutBack = new(Shape.InOutBack);
    public static readonly Ease InElastic = new(Shape.InElastic), OutElastic = new(Shape.OutElastic), InOutElastic = new(Shape.InOutElastic);

    /// <summary>OutBack with another overshoot.</summary>
    public static Ease Back(float overshoot) => new(Shape.OutBack, overshoot);

    /// <summary>
    /// The curve is kept by reference, so keys changed later change the ease too.
    /// </summary>
    public static implicit operator Ease(Curve curve) => new(Shape.Curve, 0, curve);

    /// <summary>The named ease, ignoring case; what content files write.</summary>
    public static bool TryParse(string name, out Ease ease)
    {
        ease = default;
        // Enum.TryParse also accepts numbers, so "3" has to be turned away by its digit. An empty
        // name already fails in the parse, before name[0] is read. On failure the result is the
        // default, which is OutQuad.
        if (!Enum.TryParse(name, true, out Shape shape) || shape == Shape.Curve || char.IsDigit(name[0]))
            return false;
        ease = new(shape);
        return true;
    }

    /// <summary>
    /// Curve is left out because a name alone brings no curve, and TryParse refuses it as well.
    /// </summary>
    public static IEnumerable<string> Names => Enum.GetNames<Shape>().Where(name => name != nameof(Shape.Curve));

    /// <summary>The eased share; back and elastic shapes leave 0..1 on their way. A default value is OutQuad.</summary>
    public double At(double share) => shape switch
    {
        Shape.OutQuad => 1 - Square(1 - share),
        Shape.Linear => share,
        Shape.InSine => 1 - Math.Cos(share * Math.PI / 2),
        Shape.OutSine => Math.Sin(share * Math.PI / 2),
        Shape.InOutSine => (1 - Math.Cos(share * Math.PI)) / 2,
        Shape.InQuad => Square(share),
        Shape.InOutQuad => share < 0.5 ? 2 * Square(share) : 1 - 2 * Square(1 - share),
        Shape.InCubic => Cube(share),
        Shape.OutCubic => 1 - Cube(1 - share),
        Shape.InOutCubic => share < 0.5 ? 4 * Cube(share) : 1 - 4 * Cube(1 - share),
        Shape.InCirc => InCircle(share),
        Shape.OutCirc => 1 - InCircle(1 - share),
        Shape.InOutCirc => share < 0.5 ? InCircle(2 * share) / 2 : 1 - InCircle(2 - 2 * share) / 2,
        Shape.InBack => InOvershoot(share, overshoot),
        Shape.OutBack => 1 - InOvershoot(1 - share, overshoot),
        Shape.InOutBack => share < 0.5 ? InOvershoot(2 * share, overshoot * 1.525) / 2 : 1 - InOvershoot(2 - 2 * share, overshoot * 1.525) / 2,
        Shape.InElastic => 1 - Spring(1 - share, 0.3),
        Shape.OutElastic => Spring(share, 0.3),
        Shape.InOutElastic => share < 0.5 ? (1 - Spring(1 - 2 * share, 0.45)) / 2 : (1 + Spring(2 * share - 1, 0.45)) / 2,
        _ => curve!.At((float)share),
    };

    static double Square(double x) => x * x;
    static double Cube(double x) => x * x * x;
    /// <summary>
    /// Max keeps the root real when x lies beyond 1: 1.1 gives 1, not NaN.
    /// </summary>
    static double InCircle(double x) => 1 - Math.Sqrt(Math.Max(0, 1 - x * x));
    /// <summary>
    /// Negative while x is below by / (by + 1), which is about 0.63 for the default; there x = 0.5
    /// gives -0.088. InOutBack halves the result, so it passes 1.525 times the overshoot and still
    /// dips by about 0.1.
    /// </summary>
    static double InOvershoot(double x, double by) => x * x * ((by + 1) * x - by);

    /// <summary>
    /// A wave around 1 that fades by half with every tenth of x. The quarter period of shift makes
    /// it start at 0; at 1 the wave has not quite died out, so the end is fixed to exactly 1. With
    /// a period of 0.3, x = 0.15 is the crest of the first swing: 2^-1.5 + 1, about 1.35.
    /// </summary>
    static double Spring(double x, double period) =>
        x <= 0 ? 0 : x >= 1 ? 1 : Math.Pow(2, -10 * x) * Math.Sin((x - period / 4) * 2 * Math.PI / period) + 1;
}
