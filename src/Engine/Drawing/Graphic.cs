using System.Numerics;

namespace Engine;

/// <summary>Something that is drawn in its node's rectangle and can be hit. By itself it is empty but still takes hits.</summary>
public class Graphic : Component
{
    Mesh? mesh;
    Graphic? shown;
    Rect filled;
    bool isStale = true;

    /// <summary>Multiplied in while drawing: changing it costs nothing.</summary>
    public Color Color { get; set; } = Color.White;
    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }

    /// <summary>What a widget multiplies in on top, such as a pressed button.</summary>
    internal Color WidgetTint = Color.White;

    /// <summary>Off: neither drawn nor hit, but everything else goes on.</summary>
    public bool Visible { get; set; } = true;
    public bool Hits { get; set; } = true;
    public Paint? Paint { get; set; }

    /// <summary>What the mesh is drawn from unless it names another; null is plain colour.</summary>
    public virtual Texture? Texture => Paint?.Texture;

    /// <summary>
    /// Makes the mesh, which comes empty. Called before the next picture after <see cref="Redraw"/> or when the rectangle
    /// changed; never without a window. Vertices are white unless they have a colour of their own.
    /// </summary>
    protected virtual void Fill(Mesh mesh) { }

    /// <summary>Has the mesh made anew before the next picture.</summary>
    public virtual void Redraw() => isStale = true;

    /// <summary>Draws another graphic's mesh with this one's colour and place; null ends that.</summary>
    public void ShowMeshOf(Graphic? other) => shown = other == this ? null : other;

    /// <summary>Whether a mesh made at another scale (pixels of one unit) is no longer good enough.</summary>
    internal virtual bool IsTooCoarse(float scale) => false;

    /// <summary>A last change to the place in which the mesh is drawn.</summary>
    internal virtual void Settle(ref Matrix3x2 place) { }

    internal Graphic Source
    {
        get
        {
            Graphic source = this;
            for (int depth = 0; source.shown.IfAlive() is { } next && depth < 8; depth++)
                source = next;
            return source;
        }
    }

    internal Mesh MeshAt(float scale)
    {
        mesh ??= new();
        Rect rect = Node.Rect;
        bool isTooCoarse = IsTooCoarse(scale);
        if (!isStale && rect == filled && !isTooCoarse)
            return mesh;
        isStale = false;
        filled = rect;
        mesh.Clear();
        try
        {
            Fill(mesh);
        }
        catch (Exception e)
        {
            mesh.Clear();
            Game.Log.Exception(e, Node);
        }
        return mesh;
    }

    /// <summary>Sets a value that the mesh depends on.</summary>
    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Redraw();
    }
}
