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
        mesh.Use(region.Texture, additive);
        mesh.Quad(Rect.Between(center - region.Size * scale, center + region.Size * scale), region.Uv);
    }

    IEnumerable<ContentFault> IChecked.Faults()
    {
        if (atlasAsset != null && atlasAsset.Region(region) == null)
            yield return new(nameof(region), $"{atlasAsset.Name} has no picture \"{region}\"");
    }
}
