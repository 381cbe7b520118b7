/*
 * Turns the animations part of a skeleton's content into SkeletonAnimation objects. Read goes
 * through the members, and Make builds each one once and keeps the result in made. An animation
 * built on another asks Other for it, which calls Make again, so the base is finished before what
 * builds on it. Bones and slots are found by index in the SkeletonFile, so its lists must be
 * filled before Read. Mistakes are reported and reading goes on.
 */
namespace Engine;

/// <summary>Makes the animations of one skeleton, in any order, since they may be made of one another.</summary>
sealed class AnimationReader(SkeletonFile file, ContentValue? value)
{
    /// <summary>
    /// The pose name decides whether the owner is sought among bones or slots. A name without its
    /// own case in ReadTimelines must match a member of Keyed.
    /// </summary>
    static readonly string[] bonePoses = ["x", "y", "scale", "scaleX", "scaleY", "turn"], slotPoses = ["color", "alpha", "show"];

    /// <summary>
    /// Null marks an animation that is still being made or could not be made.
    /// </summary>
    readonly Dictionary<string, SkeletonAnimation?> made = [];

    public SkeletonAnimation[] Read() =>
        [.. SkeletonReader.Members(value).Select(member => Make(member.Key, member.Value)).OfType<SkeletonAnimation>()];

    /// <summary>Null when it is made of itself.</summary>
    SkeletonAnimation? Make(string name, ContentValue animation)
    {
        if (made.TryGetValue(name, out SkeletonAnimation? known))
            return known;
        // Entered before the base is followed: if A is like B and B like A, the second request for
        // A finds null and ends the recursion.
        made[name] = null;
        return made[name] = animation.Kind == ContentKind.Text
            ? Other(animation) is { } same ? new(name, same.Length, same.Events, same.Timelines) : null
            : Compose(name, animation);
    }

    SkeletonAnimation? Other(ContentValue name)
    {
        if (value![name.Text] is not { } animation)
        {
            file.Reading.Error(name, $"no animation \"{name.Text}\"", value.Members.Keys);
            return null;
        }
        SkeletonAnimation? other = Make(name.Text, animation);
        if (other == null)
            file.Reading.Error(name, $"animation \"{name.Text}\" is made of itself");
        return other;
    }

    SkeletonAnimation Compose(string name, ContentValue animation)
    {
        var timelines = new List<Timeline>();
        var events = new List<SkeletonEvent>();
        // Below zero stands for not given; the length then comes from the base, or else from the
        // last key or event.
        float length = -1;
        foreach (var (key, member) in animation.Members)
        {
            switch (key)
            {
                // Handled after the loop, since it needs the length and timelines given here,
                // wherever they stand.
                case "as": break;
                case "length": length = file.Number(member); break;
                case "events": events.AddRange(member.Items.Select(ReadEvent)); break;
                default: ReadTimelines(key, member, timelines); break;
            }
        }
        if (animation["as"] is { } like && Other(like) is { } other)
        {
            if (length < 0)
                length = other.Length;
            // A base of 2 seconds with a length of 1 gives 0.5, so its event at 1.5 comes at 0.75.
            // A base without length isn't stretched.
            float factor = other.Length > 0 ? length / other.Length : 1;
            // Own timelines replace those of the base that move the same thing. ToArray ends the
            // query, which reads timelines, before the insertion changes that list.
            timelines.InsertRange(0, other.Timelines.Where(old => !timelines.Exists(old.Moves)).Select(old => old.Stretched(factor)).ToArray());
            // Even an empty list of events replaces those of the base.
            if (animation["events"] == null)
                events.AddRange(other.Events.Select(mark => mark with { Time = mark.Time * factor }));
        }
        if (length < 0)
            length = timelines.Select(line => line.Length).Concat(events.Select(mark => mark.Time)).DefaultIfEmpty().Max();
        // The colour as a whole first, or it would undo the alpha.
        return new(name, length, [.. events.OrderBy(mark => mark.Time)], [.. timelines.OrderBy(line => line.Value)]);
    }

    SkeletonEvent ReadEvent(ContentValue value)
    {
        if (value.Items.Count < 2)
        {
            file.Reading.Error(value, "an event is [time, name, text, number]; the last two may be left out");
            return new(0, "");
        }
        ContentValue? text = value.Items.ElementAtOrDefault(2), number = value.Items.ElementAtOrDefault(3);
        return new(file.Number(value.Items[0]), value.Items[1].Text, text?.Text ?? "", number == null ? 0 : file.Reading.Bind<int>(number));
    }

    void ReadTimelines(string key, ContentValue value, List<Timeline> into)
    {
        int dot = key.LastIndexOf('.');
        // Only the last dot separates, so "arm.left.turn" gives the owner "arm.left" and the pose
        // "turn".
        string owner = dot < 0 ? key : key[..dot], pose = key[(dot + 1)..];
        bool ofBone = bonePoses.Contains(pose);
        if (dot < 0 || !ofBone && !slotPoses.Contains(pose))
        {
            file.Reading.Error(value.NamePlace, $"\"{key}\" is nothing that an animation moves{Nearest.Hint(key, bonePoses.Concat(slotPoses).Select(known => $"{owner}.{known}"))}");
            return;
        }
        int index = ofBone ? file.Bones.FindIndex(bone => bone.Name == owner) : file.Slots.FindIndex(slot => slot.Name == owner);
        if (index < 0)
        {
            IEnumerable<string> known = ofBone ? file.Bones.Select(bone => bone.Name) : file.Slots.Select(slot => slot.Name);
            file.Reading.Error(value.NamePlace, $"no {(ofBone ? "bone" : "slot")} \"{owner}\"{Nearest.Hint(owner, known)}");
            return;
        }

        // One value without a time holds throughout.
        (ContentValue Time, ContentValue Value, ContentValue? Ease)[] keys = value.Kind == ContentKind.List
            ? [.. value.Items.Where(IsKey).Select(item => (item.Items[0], item.Items[1], item.Items.ElementAtOrDefault(2)))]
            : [];
        float[] times = value.Kind == ContentKind.List ? Array.ConvertAll(keys, item => file.Number(item.Time)) : [0];
        ContentValue[] values = value.Kind == ContentKind.List ? Array.ConvertAll(keys, item => item.Value) : [value];
        Ease[] eases = value.Kind != ContentKind.List ? [Ease.Linear]
            : Array.ConvertAll(keys, item => item.Ease == null ? Ease.Linear : file.Reading.Bind<Ease>(item.Ease));
        // An empty list, or one without a well-formed key, adds no timeline.
        if (times.Length == 0)
            return;
        for (int i = 1; i < times.Length; i++)
        {
            // Equal times pass; a step back is reported, but the timeline is still made.
            if (times[i] < times[i - 1])
                file.Reading.Error(values[i], "keys must be in order of time");
        }

        // Called only in the cases that need it, so colours and show values are never bound as
        // numbers.
        float[] Numbers() => Array.ConvertAll(values, item => file.Number(item));
        switch (pose)
        {
            case "color": into.Add(new ColorTimeline(index, times, eases, Array.ConvertAll(values, item => file.Reading.Bind<Color>(item)))); break;
            case "show": into.Add(new ShowTimeline(index, times, Array.ConvertAll(values, item => SkeletonFile.Shown(item, owner)))); break;
            case "scale":
                into.Add(new NumberTimeline(Keyed.ScaleX, index, times, eases, Numbers()));
                into.Add(new NumberTimeline(Keyed.ScaleY, index, times, eases, Numbers()));
                break;
            // Turns "scaleX" into Keyed.ScaleX; alpha comes here too, with the index of a slot.
            default: into.Add(new NumberTimeline(Enum.Parse<Keyed>(pose, ignoreCase: true), index, times, eases, Numbers())); break;
        }
    }

    bool IsKey(ContentValue value)
    {
        if (value.Items.Count is 2 or 3)
            return true;
        file.Reading.Error(value, "a key is [time, value] or [time, value, ease]");
        return false;
    }
}
