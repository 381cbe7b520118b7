namespace Beaconry.Ui;

/// <summary>
/// Pages above each other in a scroll view, which comes to rest on one of them. Page 0 is the lowest; the last is
/// on top and shown first.
/// </summary>
public sealed class PageView : Component
{
    /// <summary>A motion lasts one second divided by this.</summary>
    public float smooting = 4;

    /// <summary>How much a short drag counts.</summary>
    public float sensitivity;

    readonly List<float> posList = [];
    ScrollView rect = null!;
    float targetVertical, startTime, startDragVertical;
    bool isDrag, m_stop_move = true;
    int currentPageIndex = -1;

    /// <summary>After each drag, also when the page stayed.</summary>
    public Action<int>? OnPageChanged { get; set; }

    /// <summary>True when a motion has come to rest, false when one begins.</summary>
    public Action<bool>? OnPageMotionChange { get; set; }

    public int PageIndex => currentPageIndex;

    public bool StopMove
    {
        get => m_stop_move;
        set
        {
            m_stop_move = value;
            OnPageMotionChange?.Invoke(value);
        }
    }

    float Vertical
    {
        get => rect.Share.Y;
        set => rect.Share = rect.Share with { Y = value };
    }

    protected override void OnCreated()
    {
        rect = Node.Get<ScrollView>()!;
        ResetPageData();
    }

    /// <summary>After pages came or went.</summary>
    public void ResetPageData()
    {
        int count = rect.Content!.Children.Count;
        float height = Node.Rect.Height, hidden = rect.Content.Rect.Height - height;
        posList.Clear();
        posList.Add(0);
        for (int i = 1; i < count - 1; i++)
            posList.Add(height * i / hidden);
        posList.Add(1);
        currentPageIndex = count - 1;
    }

    /// <summary>Goes to the page at once.</summary>
    public void pageTo(int index)
    {
        if (!Has(index))
            return;
        currentPageIndex = index;
        Vertical = posList[index];
    }

    public void SetPageIndex(int index) => currentPageIndex = index;

    public void PageToMotion(int index)
    {
        if (!Has(index))
            return;
        currentPageIndex = index;
        MoveTo(index);
    }

    bool Has(int index)
    {
        if (index >= 0 && index < posList.Count)
            return true;
        Game.Log.Warning($"There is no page {index}; the last is {posList.Count - 1}");
        return false;
    }

    void MoveTo(int index)
    {
        targetVertical = posList[index];
        isDrag = false;
        startTime = 0;
        StopMove = false;
    }

    // ---- the scroll view's hooks ----

    public void OnBeginDrag()
    {
        isDrag = true;
        startDragVertical = Vertical;
    }

    public void OnEndDrag()
    {
        float position = Vertical, projected = Math.Clamp(position + (position - startDragVertical) * sensitivity, 0, 1);
        int nearest = 0;
        for (int i = 1; i < posList.Count; i++)
        {
            if (MathF.Abs(posList[i] - projected) < MathF.Abs(posList[nearest] - projected))
                nearest = i;
        }
        currentPageIndex = Math.Clamp(currentPageIndex + Math.Sign(nearest - currentPageIndex), 0, posList.Count - 1);
        OnPageChanged?.Invoke(currentPageIndex);
        MoveTo(currentPageIndex);
    }

    protected override void OnFrame()
    {
        if (isDrag || m_stop_move)
            return;
        startTime += Game.Clock.Delta;
        float share = startTime * smooting;
        Vertical = float.Lerp(Vertical, targetVertical, MathF.Min(share, 1));
        if (share >= 1)
            StopMove = true;
    }
}
