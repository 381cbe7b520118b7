namespace Beaconry.Ui;

/// <summary>Tells a paint where in its texture a picture lies: smallest u and v, largest u and v.</summary>
public sealed class SetAtlasUV : Component
{
    [Needed] public Picture image = null!;
    [Needed] public Paint mat = null!;

    protected override void OnStarted()
    {
        if (image.Sprite?.Uv is { } uv)
            mat.Values["_AtlasUV"] = new(uv.X, uv.Y, uv.Right, uv.Top);
    }
}
