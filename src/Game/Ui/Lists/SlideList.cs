using System.Numerics;

namespace Beaconry.Ui;

/// <summary>
/// A wheel of buttons to choose from. A scroll view takes the player's drags; the wheel follows it and comes to rest
/// on the nearest item.
/// </summary>
public sealed class SlideList : Component
{
    /// <summary>How far items stand above and below the chosen one.</summary>
    const float Radius = 150;

    /// <summary>Less than this in a frame, and a fling is over.</summary>
    const float Rest = 0.0005f;

    [Needed] public ScrollView scroll = null!;

    /// <summary>From the top down.</summary>
    public List<Node> list = [];

    float range, value, endValue, drawn = -1;
    bool startEnd, isDrag, isLoose;
    Vector2 lastPos, seen;

    /// <summary>The item on which the wheel came to rest.</summary>
    public Action<int>? ValueChange { get; set; }

    /// <summary>The item that was tapped.</summary>
    public Action<int>? Select { get; set; }

    public void Add(Node item)
    {
        GameButton button = item.Get<GameButton>()!;
        button.pointClick += _ => OnItemClick(button);
        item.LocalPosition = Vector3.Zero;
        list.Add(item);
        drawn = -1;
    }

    public void Clear()
    {
        foreach (Node item in list)
            item.Destroy();
        list.Clear();
    }

    /// <summary>Goes there at once and tells nobody.</summary>
    public void SetIndex(int idx)
    {
        float focus = FocusOf(idx);
        scroll.Share = new(0, 1 - focus);
        startEnd = isLoose = false;
        value = range = focus;
        UpdateList(focus);
    }

    void OnItemClick(GameButton button)
    {
        int index = list.IndexOf(button.Node);
        SetIndex(index);
        Select?.Invoke(index);
    }

    float FocusOf(int index) => list.Count < 2 ? 0 : (float)index / (list.Count - 1);

    // ---- the scroll view's hooks ----

    public void OnBeginDrag()
    {
        isDrag = isLoose = true;
        startEnd = false;
    }

    public void OnEndDrag()
    {
        isDrag = false;
        lastPos = scroll.Share;
    }

    public void OnValueChanged(Vector2 position)
    {
        if (isDrag)
        {
            value = 1 - position.Y;
            return;
        }
        if (startEnd)
            return;
        if (MathF.Abs(position.Y - lastPos.Y) < Rest)
            Snap();
        else
            value = 1 - position.Y;
        lastPos = position;
    }

    void Snap()
    {
        startEnd = true;
        isLoose = false;
        int index = (int)MathF.Round(Math.Clamp(range, 0, 1) * (list.Count - 1), MidpointRounding.ToEven);
        ValueChange?.Invoke(index);
        endValue = FocusOf(index);
    }

    protected override void OnDisabled() => startEnd = false;

    protected override void OnFrame()
    {
        // Let go without a fling, the view stands still and tells nothing more.
        Vector2 share = scroll.Share;
        if (isLoose && !isDrag && share == seen && MathF.Abs(range - value) < Rest)
            Snap();
        seen = share;

        float seconds = Game.Clock.Delta;
        if (startEnd)
        {
            value = Towards(value, endValue, seconds * 10);
            startEnd = value != endValue;
            if (!startEnd)
                scroll.Share = lastPos = new(0, 1 - endValue);
        }
        range = Towards(range, value, seconds * 20);
        if (range != drawn)
            UpdateList(range);
    }

    static float Towards(float from, float to, float share) =>
        MathF.Abs(to - from) < Rest / 10 ? to : float.Lerp(from, to, Math.Min(1, share));

    void UpdateList(float focus)
    {
        drawn = focus;
        float place = focus * (list.Count - 1);
        for (int i = 0; i < list.Count; i++)
        {
            float away = MathF.Min(4, MathF.Abs(place - i)) * 0.25f;
            float scale = MathF.Cos(MathF.Pow(away, 0.6f) * MathF.PI / 2), height = MathF.Sin(MathF.Pow(away, 0.8f) * MathF.PI / 2) * Radius;
            list[i].Scale = new(scale, scale, 1);
            list[i].AnchoredPosition = new(0, i > place ? -height : height);
        }
    }
}
