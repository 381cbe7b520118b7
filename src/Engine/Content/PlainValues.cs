/*
 * Turns parsed content into plain .NET values: numbers, texts, vectors, colours, curves and ranges
 * of them. One table maps a type to a reader and to the phrase that says what that type wants;
 * Knows tells whether a type is in it, and TryRead looks up the reader and runs it. A reader
 * answers null for a value it can't take, so a refusal travels back as a plain result and the
 * caller words the message. The larger readers are built from the smaller ones: curves from lists
 * of numbers, ranges from curves or colours.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Values without parts of their own: numbers, texts, vectors, colours, curves.</summary>
static class PlainValues
{
    delegate object? Reader(ContentValue value);

    /// <summary>
    /// Null is the only sign of refusal. Results are boxed, so false and 0 still count as read.
    /// </summary>
    static readonly Dictionary<Type, (string Wanted, Reader Read)> readers = new()
    {
        [typeof(bool)] = ("true or false", value => value.Kind == ContentKind.Bool ? value.IsTrue : null),
        [typeof(string)] = ("a text", value => value.Kind == ContentKind.Text || value.IsArgument ? value.Text : null),
        [typeof(char)] = ("one letter", value => value.Text.Length == 1 ? value.Text[0] : null),
        [typeof(float)] = ("a number", value => IsNumber(value) ? (float)Number(value.Text) : null),
        [typeof(double)] = ("a number", value => IsNumber(value) ? Number(value.Text) : null),
        [typeof(decimal)] = ("a number", value => IsNumber(value) && decimal.TryParse(value.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number) ? number : null),
        [typeof(byte)] = Whole<byte>(), [typeof(sbyte)] = Whole<sbyte>(),
        [typeof(short)] = Whole<short>(), [typeof(ushort)] = Whole<ushort>(),
        [typeof(int)] = Whole<int>(), [typeof(uint)] = Whole<uint>(),
        [typeof(long)] = Whole<long>(), [typeof(ulong)] = Whole<ulong>(),
        [typeof(Vector2)] = ("[x, y]", value => Numbers(value, 2) is [var x, var y] ? new Vector2(x, y) : null),
        [typeof(Vector3)] = ("[x, y, z]", value => Numbers(value, 3) is [var x, var y, var z] ? new Vector3(x, y, z) : Numbers(value, 2) is [var x2, var y2] ? new Vector3(x2, y2, 0) : null),
        [typeof(Vector4)] = ("four numbers [...]", value => Numbers(value, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null),
        [typeof(Rect)] = ("[x, y, width, height]", value => Numbers(value, 4) is [var x, var y, var width, var height] ? new Rect(x, y, width, height) : null),
        [typeof(Color)] = ("a colour \"#rrggbb\"", value => ColorOf(value)),
        [typeof(Curve)] = ("a curve [[time, value], ...]", CurveOf),
        [typeof(Ease)] = ($"a curve or one of {string.Join(", ", Ease.Names)}", EaseOf),
        [typeof(CurveRange)] = ("a number, {\"between\": [1, 3]} or {\"curve\": [...]}", CurveRangeOf),
        [typeof(ColorRange)] = ("a colour, {\"between\": [...]} or {\"curve\": [...]}", ColorRangeOf),
    };

    public static bool Knows(Type type) => readers.ContainsKey(type);

    /// <summary>
    /// The type has to be one that Knows accepts, or the lookup throws. The phrase in wanted is set
    /// on success too, and plain is null exactly when the result is false.
    /// </summary>
    public static bool TryRead(ContentValue value, Type type, out object? plain, out string wanted)
    {
        (wanted, Reader read) = readers[type];
        plain = read(value);
        return plain != null;
    }

    /// <summary>
    /// Reads with the invariant culture, so "1.5" means the same on each machine. It throws on text
    /// that is no number, which is why the readers here ask IsNumber first.
    /// </summary>
    public static double Number(string text) => double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    /// <summary>Keys of maps and arguments are texts that may hold a number.</summary>
    static bool IsNumber(ContentValue value) =>
        value.Kind == ContentKind.Number || value.IsArgument && double.TryParse(value.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out _);

    /// <summary>
    /// The bounds in the phrase come from the type itself: for byte it reads "a whole number from 0
    /// to 255".
    /// </summary>
    static (string, Reader) Whole<T>() where T : struct, IBinaryInteger<T>, IMinMaxValue<T> =>
        ($"a whole number from {T.MinValue} to {T.MaxValue}", value =>
        {
            if (!IsNumber(value))
                return null;
            // The direct way covers plain digits and keeps the full range of long and ulong. It
            // refuses exponents and points, and also numbers out of range, which then fail below
            // as well.
            if (T.TryParse(value.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out T whole))
                return whole;
            // 1e6 and 5.0 are whole numbers too.
            return decimal.TryParse(value.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number) && number == decimal.Truncate(number)
                && T.TryParse(number.ToString("F0", CultureInfo.InvariantCulture), NumberStyles.Integer, CultureInfo.InvariantCulture, out whole) ? whole : null;
        });

    /// <summary>A list of so many numbers; one number stands for all.</summary>
    static float[]? Numbers(ContentValue value, int count)
    {
        // A single number fills all places, so 2 read as a Vector3 gives (2, 2, 2). Callers that
        // need a real list have to check the kind themselves.
        if (IsNumber(value))
        {
            float[] same = new float[count];
            Array.Fill(same, (float)Number(value.Text));
            return same;
        }
        // The count must fit exactly, and one item that is no number refuses the whole list. This
        // is what lets Vector3 try three numbers first and then two, with z as 0.
        return value.Kind == ContentKind.List && value.Items.Count == count && value.Items.TrueForAll(IsNumber)
            ? [.. value.Items.Select(item => (float)Number(item.Text))]
            : null;
    }

    static Color? ColorOf(ContentValue value) => value.Kind is ContentKind.Text or ContentKind.Number && Color.TryParse(value.Text, out Color color) ? color : null;

    /// <summary>
    /// A point is [time, value] or [time, value, before, after]; both forms may be mixed in one
    /// list. An empty list is no curve.
    /// </summary>
    static Curve? CurveOf(ContentValue value)
    {
        if (value.Kind != ContentKind.List || value.Items.Count == 0)
            return null;

        var points = new (float Time, float Value)[value.Items.Count];
        for (int i = 0; i < points.Length; i++)
        {
            // The check for a list is needed because Numbers would spread a lone 3 into the point
            // (3, 3). Times may repeat but not go back: 0, 1, 1 is accepted, 0, 2, 1 is refused.
            if ((Numbers(value.Items[i], 2) ?? Numbers(value.Items[i], 4)) is not [var time, var at, ..] || value.Items[i].Kind != ContentKind.List || i > 0 && time < points[i - 1].Time)
                return null;
            points[i] = (time, at);
        }
        // The curve is first laid through the points as a whole; then the keys written with four
        // numbers are replaced by ones with their own before and after. Keys[i] has to belong to
        // item i for this, so the order of the points must stay as written.
        Curve curve = Curve.Through(points);
        for (int i = 0; i < points.Length; i++)
        {
            if (Numbers(value.Items[i], 4) is [var time, var at, var before, var after])
                curve.Keys[i] = new(time, at, before, after);
        }
        return curve;
    }

    static object? EaseOf(ContentValue value)
    {
        // A text is only looked up as an ease and is not tried as a curve; what isn't a text has
        // to be a curve, which is then converted to an Ease.
        if (value.Kind == ContentKind.Text)
            return Ease.TryParse(value.Text, out Ease ease) ? (object)ease : null;
        return CurveOf(value) is { } curve ? (object)(Ease)curve : null;
    }

    static CurveRange? CurveRangeOf(ContentValue value)
    {
        if (IsNumber(value))
            return (float)Number(value.Text);
        // "curve" goes before "between": once it is there, a faulty curve refuses the value even
        // if "between" would be readable. Both ends share the same Curve object.
        if (value["curve"] is { } single)
            return CurveOf(single) is { } curve ? new CurveRange { Mode = CurveRange.Kind.Curve, MinCurve = curve, MaxCurve = curve } : null;
        if (value["between"] is not { } between)
            return null;
        // Two numbers are tried before two curves. A lone number passes here too, as Numbers
        // doubles it: {"between": 3} gives a range from 3 to 3.
        if (Numbers(between, 2) is [var min, var max])
            return CurveRange.Between(min, max);
        return between.Items is [var low, var high] && CurveOf(low) is { } lower && CurveOf(high) is { } upper
            ? new CurveRange { Mode = CurveRange.Kind.TwoCurves, MinCurve = lower, MaxCurve = upper }
            : null;
    }

    static ColorRange? ColorRangeOf(ContentValue value)
    {
        if (ColorOf(value) is { } color)
            return color;
        // Unlike in CurveRangeOf, a "curve" that can't be read doesn't end the matter; "between"
        // is still tried.
        if (value["curve"] is { } single && Colors(single) is { } run)
            return new ColorRange { Min = run, Max = run };
        return value["between"]?.Items is [var low, var high] && Colors(low) is { } lower && Colors(high) is { } upper
            ? new ColorRange { Min = lower, Max = upper }
            : null;
    }

    /// <summary>
    /// One colour text becomes a run of one, so {"between": ["#ff0000", "#00ff00"]} works as well
    /// as two lists of colours.
    /// </summary>
    static Color[]? Colors(ContentValue value)
    {
        if (value.Kind == ContentKind.Text)
            return ColorOf(value) is { } one ? [one] : null;
        List<Color> colors = [];
        foreach (ContentValue item in value.Items)
        {
            if (ColorOf(item) is { } color)
                colors.Add(color);
        }
        // One unreadable colour makes the count fall short and refuses the whole list, rather than
        // leaving a gap in it. An empty list is refused too.
        return colors.Count == 0 || colors.Count < value.Items.Count ? null : [.. colors];
    }
}
