using System.Numerics;

namespace Engine;

public enum FillKind { None, Right, Left, Up, Down, Radial }

/// <summary>Shows a sprite: plain, in nine parts with unstretched corners, or filled by a share. Without a sprite it is a plain rectangle.</summary>
public class Picture : Graphic
{
    /// <summary>In units. Around smaller holes the pixels saved are not worth the corners.</summary>
    const float SmallestHole = 150;

    Sprite? sprite;
    Vector4 corners;
    FillKind fillKind;
    float share = 1;

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    /// <summary>Margins of the nine parts (left, bottom, right, top) in the sprite's own pixels; zero draws it as one.</summary>
    public Vector4 Corners { get => corners; set => Set(ref corners, value); }

    /// <summary>The way in which <see cref="Filled"/> uncovers the picture; radially it runs clockwise from the top.</summary>
    public FillKind FillKind { get => fillKind; set => Set(ref fillKind, value); }
    public float Filled { get => share; set => Set(ref share, value); }

    public override Texture? Texture => Paint?.Texture ?? sprite?.Texture;

    public void ToNativeSize()
    {
        if (sprite != null)
            Node.Size = sprite.Size;
    }

    protected override void Fill(Mesh mesh)
    {
        Rect at = Node.Rect, uv = sprite?.Uv ?? new(0, 0, 1, 1);
        if (at.IsEmpty)
            return;
        Rect seen = Uncovered(at);
        if (fillKind == FillKind.Radial && share < 1)
            FillRound(mesh, at, uv);
        else if (corners == Vector4.Zero || sprite == null)
            Part(mesh, at, uv, seen);
        else
            FillNineParts(mesh, at, uv, sprite.Size, seen);
    }

    Rect Uncovered(Rect at)
    {
        float part = Math.Clamp(share, 0, 1);
        return fillKind switch
        {
            FillKind.Right => at with { Width = at.Width * part },
            FillKind.Left => at with { X = at.Right - at.Width * part, Width = at.Width * part },
            FillKind.Up => at with { Height = at.Height * part },
            FillKind.Down => at with { Y = at.Top - at.Height * part, Height = at.Height * part },
            _ => at,
        };
    }

    void FillNineParts(Mesh mesh, Rect at, Rect uv, Vector2 native, Rect seen)
    {
        // Ends that reach over the whole height keep their shape at every height, and likewise across.
        float fit = corners.Y + corners.W == 0 ? at.Height / native.Y : corners.X + corners.Z == 0 ? at.Width / native.X : 1;
        // A rectangle smaller than its corners shows them smaller.
        fit = Math.Min(fit, Math.Min(at.Width / Math.Max(1, corners.X + corners.Z), at.Height / Math.Max(1, corners.Y + corners.W)));
        Span<float> x = [at.X, at.X + corners.X * fit, at.Right - corners.Z * fit, at.Right];
        Span<float> y = [at.Y, at.Y + corners.Y * fit, at.Top - corners.W * fit, at.Top];
        Span<float> u = [uv.X, uv.X + corners.X / native.X * uv.Width, uv.Right - corners.Z / native.X * uv.Width, uv.Right];
        Span<float> v = [uv.Y, uv.Y + corners.Y / native.Y * uv.Height, uv.Top - corners.W / native.Y * uv.Height, uv.Top];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
                Part(mesh, Rect.Between(new(x[column], y[row]), new(x[column + 1], y[row + 1])), Rect.Between(new(u[column], v[row]), new(u[column + 1], v[row + 1])), seen);
        }
    }

    /// <summary>Adds what can be seen of a rectangle.</summary>
    void Part(Mesh mesh, Rect at, Rect uv, Rect seen)
    {
        if (at.IsEmpty)
            return;
        Vector2 scale = uv.Size / at.Size;
        Rect hole = Texture?.Hole(uv) ?? default;
        if (hole.Width / scale.X > SmallestHole && hole.Height / scale.Y > SmallestHole)
        {
            PartsAround(hole, mesh, at, uv, seen);
            return;
        }
        Rect shown = Texture?.Shown(uv) ?? uv;
        Rect left = Rect.Between(at.Min + (shown.Min - uv.Min) / scale, at.Max - (uv.Max - shown.Max) / scale).Intersect(seen);
        if (!shown.IsEmpty && !left.IsEmpty)
            mesh.Quad(left, Rect.Between(uv.Min + (left.Min - at.Min) * scale, uv.Max - (at.Max - left.Max) * scale));
    }

    void PartsAround(Rect hole, Mesh mesh, Rect at, Rect uv, Rect seen)
    {
        Vector2 scale = at.Size / uv.Size, low = at.Min + (hole.Min - uv.Min) * scale, high = at.Min + (hole.Max - uv.Min) * scale;
        void Side(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax) => Part(mesh, Rect.Between(min, max), Rect.Between(uvMin, uvMax), seen);
        Side(at.Min, new(at.Right, low.Y), uv.Min, new(uv.Right, hole.Y));
        Side(new(at.X, low.Y), new(low.X, high.Y), new(uv.X, hole.Y), new(hole.X, hole.Top));
        Side(new(high.X, low.Y), new(at.Right, high.Y), new(hole.Right, hole.Y), new(uv.Right, hole.Top));
        Side(new(at.X, high.Y), at.Max, new(uv.X, hole.Top), uv.Max);
    }

    void FillRound(Mesh mesh, Rect at, Rect uv)
    {
        if (share <= 0)
            return;
        // The border from the top middle clockwise, as shares of a full turn; 0.125 is the upper right corner.
        int middle = Add(mesh, at, uv, new(0.5f)), last = Add(mesh, at, uv, new(0.5f, 1));
        for (float turn = 0.125f; turn < share + 0.25f; turn += 0.25f)
        {
            int next = Add(mesh, at, uv, OnBorder(Math.Min(turn, share)));
            mesh.Triangle(middle, last, next);
            last = next;
            if (turn >= share)
                break;
        }
    }

    static Vector2 OnBorder(float turn)
    {
        (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(sin, cos) / (2 * Math.Max(MathF.Abs(sin), MathF.Abs(cos))) + new Vector2(0.5f);
    }

    static int Add(Mesh mesh, Rect at, Rect uv, Vector2 share) => mesh.Vertex(at.Min + at.Size * share, uv.Min + uv.Size * share);
}
