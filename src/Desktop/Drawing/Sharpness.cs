using System.Collections.Concurrent;

namespace Beaconry.Desktop;

/// <summary>
/// Rasterises drawings again that stand larger on the screen than their pixels allow, be it by design or in a grown window,
/// or so small that they would look ragged.
/// </summary>
sealed class Sharpness(Pages pages)
{
    const int FramesBetween = 30;
    const float Blurred = 1.2f, Ragged = 0.55f;

    sealed class Watched(Piece piece)
    {
        // The engine frees a picture when nothing holds it any more: this must not.
        public readonly WeakReference<Piece> Piece = new(piece);
        public float Before;
    }

    readonly ConcurrentQueue<Watched> added = new();
    readonly List<Watched> watched = [];
    int frame;

    /// <summary>Densities come in steps, so that a slightly other size finds the same pixels in the cache.</summary>
    public static float Step(float density) => Math.Clamp(MathF.Ceiling(density * 8 - 0.05f) / 8, 0.125f, 4);

    /// <summary>From any thread.</summary>
    public void Watch(Piece piece) => added.Enqueue(new(piece));

    public void Look()
    {
        if (++frame % FramesBetween != 0)
            return;
        while (added.TryDequeue(out Watched? next))
            watched.Add(next);
        watched.RemoveAll(one => !one.Piece.TryGetTarget(out Piece? piece) || piece.IsFree);
        foreach (Watched one in watched)
            if (one.Piece.TryGetTarget(out Piece? piece) && piece.Texture is { } texture)
            {
                // What was only large for a moment, in a zoom, stays as it is.
                (float least, float most) = (Math.Min(one.Before, texture.Magnified), Math.Max(one.Before, texture.Magnified));
                (one.Before, texture.Magnified) = (texture.Magnified, 0);
                if (least > piece.Density * Blurred)
                    Redraw(piece, Step(least));
                else if (least > 0 && most < piece.Density * Ragged && Step(most) < piece.Density)
                    Redraw(piece, Step(most));
            }
    }

    void Redraw(Piece piece, float density)
    {
        piece.Density = density;
        Task.Run(() =>
        {
            piece.Pixels = piece.Read();
            pages.Expect(piece);
        });
    }
}
