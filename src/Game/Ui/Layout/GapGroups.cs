namespace Beaconry.Ui;

/// <summary>Shares a width among the spacers between items, so that the items stand where their values say.</summary>
public sealed class HorizontalGapGroup : Component
{
    public List<LayoutItem> gaps = [];

    /// <summary>For all spacers together.</summary>
    public float maxWidth;

    public int Count => gaps.Count;

    /// <summary>Widths in proportion to the values. Negative ones count as 0, also in the caller's list.</summary>
    public void SetGapFlexible(List<float> vs)
    {
        for (int i = 0; i < vs.Count; i++)
            vs[i] = MathF.Max(0, vs[i]);
        float sum = vs.Sum();
        for (int i = 0; i < Math.Min(vs.Count, gaps.Count); i++)
            gaps[i].PreferredWidth = sum == 0 ? 0 : maxWidth * vs[i] / sum;
    }

    /// <summary>The same from running positions.</summary>
    public void SetGapTotals(List<float> vs)
    {
        List<float> steps = [];
        for (int i = 0; i < vs.Count; i++)
            steps.Add(MathF.Abs(vs[i] - (i == 0 ? 0 : vs[i - 1])));
        SetGapFlexible(steps);
    }
}

/// <summary>Shares the free height among the spacers between items.</summary>
public sealed class VerticalGapGroup : Component
{
    public List<LayoutItem> gaps = [];

    public int Count => gaps.Count;

    public void SetGapFlexible(List<float> vs)
    {
        for (int i = 0; i < Math.Min(vs.Count, gaps.Count); i++)
            gaps[i].Stretch = MathF.Abs(vs[i]);
    }
}
