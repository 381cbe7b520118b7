using System.Numerics;

namespace Engine;

/// <summary>Bones, slots, skins and animations as loaded; shared by all views.</summary>
[ReadBy(typeof(SkeletonReader))]
public sealed class Skeleton
{
    readonly Dictionary<string, SkeletonAnimation> byName = [];
    readonly Dictionary<string, SkinPictures> skins;
    readonly Dictionary<string, Sprite> regions;

    internal Skeleton(string name, BoneSetup[] bones, SlotSetup[] slots, IReadOnlyList<SkeletonAnimation> animations,
        IReadOnlyList<SkinPictures> skins, Dictionary<string, Sprite> regions)
    {
        Name = name;
        Bones = bones;
        Slots = slots;
        Animations = animations;
        foreach (SkeletonAnimation animation in animations)
            byName[animation.Name] = animation;
        Skins = [.. skins.Select(skin => skin.Name)];
        this.skins = skins.ToDictionary(skin => skin.Name);
        this.regions = regions;
    }

    public string Name { get; }
    public IReadOnlyList<SkeletonAnimation> Animations { get; }

    /// <summary>In written order; "default" is always the first.</summary>
    public IReadOnlyList<string> Skins { get; }

    internal BoneSetup[] Bones { get; }
    internal SlotSetup[] Slots { get; }

    public SkeletonAnimation? Find(string name) => byName.GetValueOrDefault(name);

    /// <summary>A picture of the skeleton by name, such as one digit of a set.</summary>
    public Sprite? Region(string name) => regions.GetValueOrDefault(name);

    /// <summary>What a slot shows under a name, in a skin or else in the default one.</summary>
    internal SlotPicture? Picture(string skin, int slot, string name)
    {
        if (skins.TryGetValue(skin, out SkinPictures? own) && own.Pictures.TryGetValue((slot, name), out SlotPicture? picture))
            return picture;
        return skins[DefaultSkin].Pictures.GetValueOrDefault((slot, name));
    }

    internal const string DefaultSkin = "default";
}

/// <summary>Names an animation of a skeleton: "address:Animation" in content files.</summary>
[ReadBy(typeof(AnimationRefReader))]
public readonly record struct AnimationRef(Skeleton Skeleton, string Name);

/// <summary>The pictures of one skin by slot and name; null shows nothing.</summary>
sealed record SkinPictures(string Name, Dictionary<(int Slot, string Name), SlotPicture?> Pictures);

/// <summary>A sprite on a rectangle around a bone, in skeleton units.</summary>
sealed class SlotPicture(Sprite sprite, Vector2 at, Vector2 size, float turn)
{
    public Sprite Sprite => sprite;
    public Vector2 At => at;
    public Vector2 Size => size;
    public float Turn => turn;

    /// <summary>What is drawn of the sprite: its clear margins are left out.</summary>
    public Rect Uv { get; } = sprite.Texture.Shown(sprite.Uv);

    /// <summary>Of what is drawn: lower left, upper left, upper right, lower right.</summary>
    public Vector2[] Corners => field ??= Place(Matrix3x2.CreateRotation(turn * (MathF.PI / 180)) * Matrix3x2.CreateTranslation(at));

    Vector2[] Place(Matrix3x2 place)
    {
        Rect whole = sprite.Uv;
        Vector2 scale = size / whole.Size, start = -size * sprite.Pivot;
        Vector2 low = start + (Uv.Min - whole.Min) * scale, high = start + (Uv.Max - whole.Min) * scale;
        return
        [
            Vector2.Transform(low, place), Vector2.Transform(new(low.X, high.Y), place),
            Vector2.Transform(high, place), Vector2.Transform(new(high.X, low.Y), place),
        ];
    }
}
