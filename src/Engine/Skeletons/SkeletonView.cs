using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a skeleton and plays its animations on two tracks; where both move a value, track 1 wins.
/// Listeners hear what happened when the step or call that caused it is over, so they may play, clear, hide or destroy.
/// </summary>
public class SkeletonView : Graphic, IAnimated, IChecked
{
    /// <summary>Canvas units of one skeleton unit.</summary>
    public const float UnitsPerBone = 100;

    readonly SkeletonTrack[] tracks;
    Skeleton? skeleton;
    string skin = "";
    int skinIndex;

    public SkeletonView() => tracks = [new(this), new(this)];

    public Skeleton? Skeleton
    {
        get => skeleton;
        set
        {
            if (skeleton == value)
                return;
            Clear();
            skeleton = value;
            Build();
            if (IsCreated)
                Begin();
        }
    }

    /// <summary>Played when the view is created or gets another skeleton, unless something plays already; empty for none.</summary>
    public string Animation { get; set; } = "";
    public bool Loops { get; set; }

    /// <summary>Stands still: neither time nor pose moves, except by <see cref="Advance"/>.</summary>
    public bool Frozen { get; set; }

    /// <summary>How fast all runs of this view play.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds in which a new animation leads over from the pose that it finds; 0 jumps.</summary>
    public float Mix { get; set; }

    /// <summary>Pictures come from this skin, and from "default" where it has none.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            if (skin == value)
                return;
            skin = value;
            FindSkin();
            PoseChanged();
        }
    }

    /// <summary>The skin by its place in <see cref="Skeleton.Skins"/>; "default" is 0.</summary>
    public int SkinIndex
    {
        get => skinIndex;
        set
        {
            skinIndex = value;
            if (skeleton != null && value >= 0 && value < skeleton.Skins.Count)
                Skin = skeleton.Skins[value];
        }
    }

    public event Action<SkeletonRun>? Started, Completed, Ended;
    public event Action<SkeletonRun, SkeletonEvent>? Event;

    /// <summary>Raised each time the animations have written the pose.</summary>
    public event Action? Updated;

    internal Bone[] Bones { get; private set; } = [];
    internal Slot[] Slots { get; private set; } = [];
    internal List<Notice> Notices { get; } = [];

    /// <summary>Replaces what the track plays. An animation that does not exist is logged and ends at once.</summary>
    public SkeletonRun Play(string animation, bool loop = false, int track = 0)
    {
        int first = Notices.Count;
        SkeletonRun run = MakeRun(animation, loop, track);
        tracks[track].Play(run);
        ShowPose();
        Deliver(first);
        return run;
    }

    /// <summary>
    /// Plays when the track's last animation ends, a looping one at the end of its present round;
    /// with a delay, so many seconds after that one began. On an empty track it plays at once.
    /// </summary>
    public SkeletonRun Queue(string animation, bool loop = false, float delay = 0, int track = 0)
    {
        int first = Notices.Count;
        SkeletonRun run = MakeRun(animation, loop, track);
        tracks[track].Queue(run, delay);
        if (Notices.Count > first)
            ShowPose();
        Deliver(first);
        return run;
    }

    public SkeletonRun? Current(int track = 0) => tracks[track].Current;

    /// <summary>Stops one track or both and leaves the pose as it stands.</summary>
    public void Clear(int? track = null)
    {
        int first = Notices.Count;
        for (int i = 0; i < tracks.Length; i++)
        {
            if (track == null || track == i)
                tracks[i].Play(null);
        }
        Deliver(first);
    }

    /// <summary>Moves on by so many seconds now; 0 only writes the pose.</summary>
    public void Advance(float seconds)
    {
        int first = Notices.Count;
        foreach (SkeletonTrack track in tracks)
            track.Advance(seconds * Speed);
        ShowPose();
        Updated?.Invoke();
        Deliver(first);
    }

    /// <summary>Back to how the skeleton stands without any animation; slots only, after a change of skin.</summary>
    public void Reset(bool slotsOnly = false)
    {
        foreach (Slot slot in Slots)
            slot.Reset();
        if (slotsOnly)
            return;
        foreach (Bone bone in Bones)
            bone.Reset();
    }

    public Bone? Bone(string name) => Array.Find(Bones, bone => bone.Name == name);
    public Slot? Slot(string name) => Array.Find(Slots, slot => slot.Name == name);

    protected override void OnCreated() => Begin();

    void Begin()
    {
        if (Current() == null && skeleton?.Find(Animation) != null)
            Play(Animation, Loops);
    }

    protected override void OnDestroyed()
    {
        // Whoever still waits for a run goes on.
        foreach (SkeletonTrack track in tracks)
            track.Play(null);
        Notices.Clear();
    }

    AnimationTurn IAnimated.Turn => AnimationTurn.Skeletons;

    void IAnimated.Animate(float seconds)
    {
        if (!Frozen)
            Advance(seconds);
    }

    IEnumerable<ContentFault> IChecked.Faults()
    {
        if (skeleton == null)
            yield break;
        if (Animation != "" && skeleton.Find(Animation) == null)
            yield return new(nameof(Animation), $"{skeleton.Name} has no animation \"{Animation}\"", skeleton.Animations.Select(animation => animation.Name));
        if (skin != "" && !skeleton.Skins.Contains(skin))
            yield return new(nameof(Skin), $"{skeleton.Name} has no skin \"{skin}\"", skeleton.Skins);
        if (skinIndex < 0 || skinIndex >= skeleton.Skins.Count)
            yield return new(nameof(SkinIndex), $"{skeleton.Name} has {skeleton.Skins.Count} skins");
    }

    protected override void Fill(Mesh mesh)
    {
        if (skeleton == null)
            return;
        for (int i = 0; i < Slots.Length; i++)
        {
            Slot slot = Slots[i];
            if (slot is { Shown: { } name, Color.A: > 0 } && skeleton.Picture(skin, i, name) is { } picture)
                Draw(slot, picture, mesh);
        }
    }

    static void Draw(Slot slot, SlotPicture picture, Mesh mesh)
    {
        Rect uv = picture.Uv;
        if (uv.IsEmpty)
            return;
        Matrix3x2 place = slot.Bone.Place() * Matrix3x2.CreateScale(UnitsPerBone);
        ReadOnlySpan<Vector2> corners = picture.Corners;
        mesh.Use(picture.Sprite.Texture, slot.Additive);
        int first = mesh.Vertex(Vector2.Transform(corners[0], place), uv.Min, slot.Color);
        mesh.Vertex(Vector2.Transform(corners[1], place), new(uv.X, uv.Top), slot.Color);
        mesh.Vertex(Vector2.Transform(corners[2], place), uv.Max, slot.Color);
        mesh.Vertex(Vector2.Transform(corners[3], place), new(uv.Right, uv.Y), slot.Color);
        mesh.Triangle(first, first + 1, first + 2);
        mesh.Triangle(first, first + 2, first + 3);
    }

    internal void PoseChanged() => Redraw();

    /// <summary>Writes what the animations say now; a run that is not playing has no say.</summary>
    internal void ShowPose(SkeletonRun? of = null)
    {
        if (of != null && tracks[of.Track].Current != of)
            return;
        foreach (SkeletonTrack track in tracks)
            track.ShowPose();
    }

    void FindSkin()
    {
        if (skeleton == null)
            return;
        if (skin == "" && skinIndex < skeleton.Skins.Count)
            skin = skeleton.Skins[skinIndex];
        for (int i = 0; i < skeleton.Skins.Count; i++)
        {
            if (skeleton.Skins[i] == skin)
                skinIndex = i;
        }
    }

    void Build()
    {
        FindSkin();
        Bones = new Bone[skeleton?.Bones.Length ?? 0];
        for (int i = 0; i < Bones.Length; i++)
        {
            BoneSetup setup = skeleton!.Bones[i];
            Bones[i] = new(this, setup, setup.Parent < 0 ? null : Bones[setup.Parent]);
        }
        Slots = Array.ConvertAll(skeleton?.Slots ?? [], setup => new Slot(this, setup, Bones[setup.Bone]));
        PoseChanged();
    }

    SkeletonRun MakeRun(string animation, bool loop, int track)
    {
        SkeletonAnimation? found = skeleton?.Find(animation);
        if (found == null)
        {
            Game.Log.Error($"{Node.Path}: {(skeleton == null ? "no skeleton to play" : $"skeleton {skeleton.Name} has no animation")} \"{animation}\"");
            found = new(animation, 0, [], []);
            loop = false;
        }
        return new(this, found, loop, track);
    }

    void Deliver(int first)
    {
        int end = Notices.Count;
        for (int i = first; i < end; i++)
        {
            Notice notice = Notices[i];
            if (notice.Run.IsDropped && notice.Kind != NoticeKind.Ended)
                continue;
            Tell(notice, toRun: true);
            Tell(notice, toRun: false);
            // The listener destroyed this view.
            if (Notices.Count < end)
                return;
        }
        Notices.RemoveRange(first, Notices.Count - first);
    }

    void Tell(in Notice notice, bool toRun)
    {
        try
        {
            if (toRun)
                notice.Run.Raise(notice);
            else
                Raise(notice);
        }
        catch (Exception e)
        {
            Game.Log.Exception(e, Node);
        }
    }

    void Raise(in Notice notice)
    {
        switch (notice.Kind)
        {
            case NoticeKind.Started: Started?.Invoke(notice.Run); break;
            case NoticeKind.Completed: Completed?.Invoke(notice.Run); break;
            case NoticeKind.Ended: Ended?.Invoke(notice.Run); break;
            case NoticeKind.Event: Event?.Invoke(notice.Run, notice.Event!); break;
        }
    }
}
