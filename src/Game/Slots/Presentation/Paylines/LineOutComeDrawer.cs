using System.Collections;
using System.Numerics;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>What is to be seen of a payline.</summary>
[Flags]
public enum PayLineDrawWay { None = 0, DrawLine = 2, Attachment = 4, Sequence = 8, All = 14 }

/// <summary>
/// Draws a payline over the reels. Its picture is scrolled along it, so that it grows from the left and leaves again;
/// something may travel with it. A routine that yields the drawer goes on when the line is finished.
/// </summary>
public sealed class LineOutComeDrawer : Component, IEnumerator
{
    // Far from every offset at which the line shows.
    static readonly Vector2 hidden = new(0, -10);

    public PayLineDrawWay payLineDrawWay;

    /// <summary>Shown in turn on the line, each for some frames.</summary>
    public Sprite[] sequenceImages = [];
    public int sequenceUpdateInterval = 1;

    public float degreeOfBendSingle = 0.191f;
    public float degreeOfBendBoth = 0.55f;
    public float firstPosOffsetX, lastPosOffsetX;

    /// <summary>Of the line's picture: where it begins to show, where its head reaches the far end, where it is gone.</summary>
    public float startOffsetY;
    public float lineHeadTouchBorderOffsetY = 0.5f;
    public float endOffsetY = 1;

    /// <summary>Travels along the line, and stays at its end for a moment.</summary>
    public Node? attachment;
    public bool followCurveRotate = true;
    public float delayHideTime;

    /// <summary>Of the bends, and how far the line reaches over the outer reels.</summary>
    public float radious = 50;
    public float leftLength = 10, rightLength = 50;

    [Needed] public BezierSplineGraphic graphic = null!;

    /// <summary>Drawn in step, such as a glow.</summary>
    public BezierSplineGraphic? extraGraphic;

    readonly List<Vector2> polyline = [], controlPoints = [];
    bool _isCurrentLineFinished = true, _isCurrentAttachmentFinished = true;
    Routine? sequence;
    Tween line, travel;

    /// <summary>A cell that the line goes through.</summary>
    public readonly record struct NodeInfo(Vector2 position, int index);

    bool IEnumerator.MoveNext() => !_isCurrentLineFinished || !_isCurrentAttachmentFinished;
    object? IEnumerator.Current => null;
    void IEnumerator.Reset() => throw new NotSupportedException();

    protected override void OnCreated()
    {
        graphic.UVOffset = hidden;
        extraGraphic?.UVOffset = hidden;
    }

    // What was left of a line that was broken off does not come back.
    protected override void OnEnabled()
    {
        attachment?.Active = false;
        Show(false);
    }

    void Show(bool on)
    {
        graphic.Visible = on;
        extraGraphic?.Visible = on;
    }

    /// <summary>Lays the line through one row of each reel. With another number of rows it stays where it is.</summary>
    public void GenerateNodes(ReelMatrix reelMatrix, IReadOnlyList<int> rows)
    {
        if (rows.Count != reelMatrix.reels.Count)
            return;
        var nodes = new NodeInfo[rows.Count];
        for (int reel = 0; reel < rows.Count; reel++)
        {
            // One segment lies above the window.
            Vector3 place = reelMatrix.reels[reel].segments[rows[reel] + 1].Node.WorldPosition;
            nodes[reel] = new(new(place.X, place.Y), rows[reel]);
        }
        SetPositions(nodes);
    }

    /// <summary>Takes places in the scene.</summary>
    public void SetPositions(IReadOnlyList<NodeInfo> nodes)
    {
        polyline.Clear();
        foreach (NodeInfo node in nodes)
        {
            Vector3 local = Node.ToLocal(new(node.position, 0));
            polyline.Add(new(local.X, local.Y));
        }
        float beyond = (polyline[1].X - polyline[0].X) / 2 + radious;
        polyline.Insert(0, polyline[0] - new Vector2(beyond, 0));
        polyline.Add(polyline[^1] + new Vector2(beyond, 0));
        Utilities.CalculateBezierLinePoints(polyline, radious, leftLength, rightLength, controlPoints);
        Lay(graphic);
        if (extraGraphic != null)
            Lay(extraGraphic);
        // What travels along the line needs its places before they are drawn.
        if (payLineDrawWay.HasFlag(PayLineDrawWay.Attachment))
            graphic.GenerateLine(new Mesh());
    }

    void Lay(BezierSplineGraphic on)
    {
        on.Positions = [.. controlPoints];
        on.Redraw();
    }

    public LineOutComeDrawer Do(float duration, Action? completeCallback = null)
    {
        _isCurrentLineFinished = _isCurrentAttachmentFinished = true;
        if (payLineDrawWay.HasFlag(PayLineDrawWay.DrawLine))
        {
            _isCurrentLineFinished = false;
            Scroll(startOffsetY);
            Show(true);
            float head = lineHeadTouchBorderOffsetY, leaving = duration * (endOffsetY - head) / (head - startOffsetY);
            DrawLine(duration, startOffsetY, head, () => DrawLine(leaving, head, endOffsetY, () =>
            {
                _isCurrentLineFinished = true;
                StopSequentImage();
            }));
        }
        if (payLineDrawWay.HasFlag(PayLineDrawWay.Attachment))
        {
            _isCurrentAttachmentFinished = false;
            TransformAttachment(duration, followCurveRotate, () => travel = Tween.After(delayHideTime, () =>
            {
                attachment!.Active = false;
                _isCurrentAttachmentFinished = true;
            }).For(this));
        }
        if (payLineDrawWay.HasFlag(PayLineDrawWay.Sequence))
            StartSequentImages();
        return this;
    }

    public void DrawLine(float duration, float startY, float endY, Action? complete)
    {
        line.Kill();
        line = Tween.Run(duration, share => Scroll(startY + (endY - startY) * (float)share)).Ease(Ease.Linear).For(this);
        if (complete != null)
            line.OnDone(complete);
    }

    void Scroll(float offset)
    {
        graphic.UVOffset.Y = offset;
        graphic.Redraw();
        if (extraGraphic == null)
            return;
        extraGraphic.UVOffset = graphic.UVOffset;
        extraGraphic.Redraw();
    }

    public void TransformAttachment(float duration, bool followRotate, Action? complete)
    {
        travel.Kill();
        travel = Tween.After(0.01f, () =>
        {
            Travel(0.01f, followRotate);
            attachment!.Active = true;
            travel = Tween.Run(duration, share => Travel((float)share, followRotate)).Ease(Ease.Linear).For(this);
            if (complete != null)
                travel.OnDone(complete);
        }).For(this);
    }

    void Travel(float share, bool turns)
    {
        attachment!.WorldPosition = graphic.Node.ToWorld(graphic.GetExactlyPosition(share));
        if (!turns)
            return;
        Vector3 way = graphic.GetExactlyTangent(share);
        float fromUp = way == default ? 90 : MathF.Acos(Math.Clamp(way.Y / way.Length(), -1, 1)) * (180 / MathF.PI);
        attachment.Turn = 90 - fromUp;
    }

    public void StartSequentImages()
    {
        if (sequenceImages.Length == 0)
            return;
        StopSequentImage();
        sequence = StartRoutine(Steps());

        IEnumerator Steps()
        {
            for (int image = 0; ; image = (image + 1) % sequenceImages.Length)
            {
                graphic.Sprite = sequenceImages[image];
                for (int frame = 0; frame < Math.Max(1, sequenceUpdateInterval); frame++)
                    yield return null;
            }
        }
    }

    public void StopSequentImage() => sequence?.Stop();
}
