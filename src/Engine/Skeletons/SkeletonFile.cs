/*
 * Builds a Skeleton from its content, collecting the parts in lists and dictionaries that the
 * methods share. Read keeps a fixed order because later parts refer to earlier ones by index:
 * bones, then slots, then skins and animations. ReadSlot and ReadSkin both make their pictures
 * through ReadPicture, and AnimationReader gets this object to look up bones and slots and to
 * report errors. Mistakes are reported and reading goes on.
 */
using System.Numerics;

namespace Engine;

/// <summary>The making of one skeleton.</summary>
sealed class SkeletonFile(ContentReading reading)
{
    readonly List<BoneSetup> bones = [];
    readonly List<SlotSetup> slots = [];
    /// <summary>
    /// Parallel to slots: skins take size, place and turn from here when a picture leaves them out.
    /// </summary>
    readonly List<ContentValue> slotValues = [];
    readonly Dictionary<string, Sprite> regions = [];
    readonly Dictionary<(int Slot, string Name), SlotPicture?> ownPictures = [];

    internal ContentReading Reading => reading;
    internal List<BoneSetup> Bones => bones;
    internal List<SlotSetup> Slots => slots;

    public Skeleton Read(ContentValue value)
    {
        CheckMembers(value, "bones", "slots", "skins", "regions", "animations");
        foreach (var (name, bone) in SkeletonReader.Members(value["bones"]))
            ReadBone(name, bone);
        // A slot without a bone hangs on index 0, so there must be one.
        if (bones.Count == 0)
            bones.Add(new("root", -1));
        foreach (var (name, slot) in SkeletonReader.Members(value["slots"]))
            ReadSlot(name, slot);
        foreach (var (name, region) in SkeletonReader.Members(value["regions"]))
        {
            // Replaces a picture that a slot entered under this name; skins, read later, don't
            // replace it.
            if (reading.Asset<Sprite>(region) is { } sprite)
                regions[name] = sprite;
        }
        // The default skin shares ownPictures, so what ReadSkin adds to that dictionary shows up
        // here.
        var skins = new List<SkinPictures> { new(Skeleton.DefaultSkin, ownPictures) };
        foreach (var (name, skin) in SkeletonReader.Members(value["skins"]))
            ReadSkin(name, skin, skins);
        SkeletonAnimation[] animations = new AnimationReader(this, value["animations"]).Read();
        return new Skeleton(reading.Address, [.. bones], [.. slots], animations, skins, regions);
    }

    void ReadBone(string name, ContentValue value)
    {
        CheckMembers(value, "parent", "x", "y", "scale", "scaleX", "scaleY", "turn");
        // Only bones already read are found, so a parent has a lower index than its children; -1
        // means none.
        int parent = value["parent"] is { } above ? FindBone(above) : -1;
        // With scale 2 and scaleX 3 the bone gets 3 and 2.
        float scale = Number(value["scale"], 1);
        bones.Add(new(name, parent, Number(value["x"]), Number(value["y"]), Number(value["scaleX"], scale), Number(value["scaleY"], scale), Number(value["turn"])));
    }

    void ReadSlot(string name, ContentValue value)
    {
        CheckMembers(value, "bone", "art", "size", "at", "turn", "color", "additive", "show", "pictures");
        int slot = slots.Count;
        int bone = value["bone"] is { } on ? FindBone(on) : 0;
        Color color = value["color"] is { } tint ? reading.Bind<Color>(tint) : Color.White;
        string? shown = value["show"] is { } show ? Shown(show, name) : name;
        bool additive = value["additive"] is { IsTrue: true };
        // FindBone gives -1 after an unknown name; the slot then goes on the first bone.
        slots.Add(new(name, Math.Max(0, bone), color, shown, additive));
        slotValues.Add(value);
        // The slot's value serves as both picture and slot, which keeps ReadPicture from reporting
        // members such as "bone" as unknown.
        if (value["art"] != null)
            ownPictures[(slot, name)] = ReadPicture(name, value, value);
        foreach (var (other, picture) in SkeletonReader.Members(value["pictures"]))
            ownPictures[(slot, other)] = ReadPicture(other, picture, value);
    }

    void ReadSkin(string name, ContentValue value, List<SkinPictures> skins)
    {
        Dictionary<(int, string), SlotPicture?> pictures = name == Skeleton.DefaultSkin ? ownPictures : [];
        // The default skin is in the list already; a second entry of that name would make
        // ToDictionary in Skeleton throw.
        if (pictures != ownPictures)
            skins.Add(new(name, pictures));
        foreach (var (place, picture) in SkeletonReader.Members(value))
        {
            // "slot" is the slot's own picture, "slot.name" another one of it.
            int dot = place.LastIndexOf('.');
            // The whole name is tried first, so a slot may have a dot in its name. Otherwise
            // "hand.open" is the picture "open" of the slot "hand".
            int slot = slots.FindIndex(slot => slot.Name == place);
            if (slot < 0 && dot > 0)
                slot = slots.FindIndex(slot => slot.Name == place[..dot]);
            if (slot < 0)
                reading.Error(picture.NamePlace, $"skin \"{name}\" dresses \"{place}\", which is no slot{Nearest.Hint(place, slots.Select(slot => slot.Name))}");
            else
                pictures[(slot, slots[slot].Name == place ? place : place[(dot + 1)..])] = ReadPicture(place, picture, slotValues[slot]);
        }
    }

    /// <summary>A picture is an address, or an object with its own place; what it leaves out comes from the slot. False shows nothing.</summary>
    SlotPicture? ReadPicture(string name, ContentValue value, ContentValue slot)
    {
        bool isPlain = value.Kind == ContentKind.Text;
        if (!isPlain && value != slot)
            CheckMembers(value, "art", "size", "at", "turn");
        // The null is stored too, and Skeleton.Picture then shows nothing instead of turning to
        // the default skin.
        if ((isPlain ? value : value["art"]) is not { } art || reading.Asset<Sprite>(art) is not { } sprite)
            return null;
        // The first picture of a name stays.
        regions.TryAdd(name, sprite);

        ContentValue? Given(string member) => value[member] ?? slot[member];
        Vector2 size = Given("size") is { } own ? reading.Bind<Vector2>(own) : sprite.Size / SkeletonView.UnitsPerBone;
        Vector2 at = Given("at") is { } place ? reading.Bind<Vector2>(place) : default;
        return new(sprite, at, size, Number(Given("turn")));
    }

    int FindBone(ContentValue name)
    {
        int bone = bones.FindIndex(bone => bone.Name == name.Text);
        if (bone < 0)
            reading.Error(name, $"no bone \"{name.Text}\" before this", bones.Select(bone => bone.Name));
        return bone;
    }

    /// <summary>True is the slot's own picture, false none, a text one of its others.</summary>
    internal static string? Shown(ContentValue value, string own) => value.Kind switch
    {
        ContentKind.Bool => value.IsTrue ? own : null,
        ContentKind.Text when value.Text != "" => value.Text,
        _ => null,
    };

    internal float Number(ContentValue? value, float other = 0) => value == null ? other : reading.Bind<float>(value);

    /// <summary>
    /// Unknown members are reported and otherwise ignored.
    /// </summary>
    void CheckMembers(ContentValue value, params string[] known)
    {
        foreach (var (name, member) in value.Members)
        {
            if (!known.Contains(name))
                reading.Error(member.NamePlace, $"unknown member \"{name}\"{Nearest.Hint(name, known)}");
        }
    }
}
