/*
 * Draws a named skeleton picture around the origin, through a static method that takes any centre
 * and scale and also serves SpineAtlasFont.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Shows one picture of a skeleton, at twice its size in pixels.</summary>
public sealed class SpineAtlasImage : Graphic, IChecked
{
    [Needed] public Skeleton atlasAsset = null!;
    [Needed] public string region = "";

    /// <summary>Brightens what lies behind.</summary>
    public bool additive;

    public void Refresh() { }

    protected override void Fill(Mesh mesh)
    {
        if (atlasAsset.Region(region) is { } sprite)
            DrawRegion(mesh, sprite);
    }

    public void DrawRegion(Mesh mesh, Sprite region) => DrawRegion(mesh, region, default, 1, additive);

    internal static void DrawRegion(Mesh mesh, Sprite region, Vector2 center, float scale, bool additive)
    {
        Rect uv = region.Uv, shown = region.Texture.Shown(uv);
        // Size times scale is half the drawn extent, and pixels is the length of one whole uv
        // unit. With size 40 and scale 1 the picture spans -40 to 40; if shown begins a quarter
        // in, the quad begins at -20.
        Vector2 pixels = 2 * scale * region.Size / uv.Size, corner = center - region.Size * scale;
        mesh.Use(region.Texture, additive);
        mesh.Quad(Rect.Between(corner + (shown.Min - uv.Min) * pixels, corner + (shown.Max - uv.Min) * pixels), shown);
    }

    IEnumerable<ContentFault> IChecked.Faults()
    {
        if (atlasAsset != null && atlasAsset.Region(region) == null)
            yield return new(nameof(region), $"{atlasAsset.Name} has no picture \"{region}\"");
    }
}
