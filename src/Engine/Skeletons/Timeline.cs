/*
 * Holds the keys of one value of one bone or slot and writes that value into a view for a given
 * time. Apply finds the keys around the time and sets the value between them. For a mix,
 * SkeletonTrack also uses Read, Write and Restore, and matches timelines of two animations with
 * Moves. Numbers and colours blend; shown pictures switch.
 */
using System.Numerics;

namespace Engine;

/// <summary>What an animation can move of a bone (up to <see cref="Turn"/>) or a slot.</summary>
enum Keyed : byte { X, Y, ScaleX, ScaleY, Turn, Color, Alpha, Show }

/// <summary>The keys of one value over the time of an animation.</summary>
abstract class Timeline(Keyed value, int index, float[] times, Ease[] eases)
{
    public Keyed Value => value;

    /// <summary>Which bone or slot.</summary>
    public int Index => index;

    /// <summary>
    /// Time of the last key, so there must be at least one and they must be in ascending order.
    /// </summary>
    public float Length => times[^1];

    protected float[] Times => times;
    protected Ease[] Eases => eases;

    public abstract void Apply(SkeletonView view, float time);

    public abstract Timeline Stretched(float factor);

    /// <summary>
    /// Compares the target, not the keys. Color and Alpha of the same slot count as different
    /// values.
    /// </summary>
    public bool Moves(Timeline other) => value == other.Value && index == other.Index;

    public void Restore(SkeletonView view)
    {
        // Depends on the order of Keyed: bone values up to Turn, slot values after it.
        if (value <= Keyed.Turn)
            view.Bones[index].Reset(value);
        else
            view.Slots[index].Reset(value);
    }

    /// <summary>The value as it stands, one number or a colour; what can't be mixed gives and takes nothing.</summary>
    public virtual Vector4 Read(SkeletonView view) => default;
    public virtual void Write(SkeletonView view, Vector4 value) { }

    /// <summary>The last key at or before the time, and how far the value has gone towards the next.</summary>
    protected int Find(float time, out float share)
    {
        // Share stays 0 before the first key, exactly on a key and from the last key on. Callers
        // must then leave key + 1 alone, as it may not exist.
        share = 0;
        int key = 0;
        while (key < times.Length - 1 && times[key + 1] <= time)
            key++;
        // The ease belongs to the key being approached. With keys at 0 and 2, time 0.5 gives key 0
        // and the share eases[1].At(0.25).
        if (key < times.Length - 1 && time > times[key])
            share = (float)eases[key + 1].At((time - times[key]) / (times[key + 1] - times[key]));
        return key;
    }

    /// <summary>
    /// Makes a new array; the stretched timeline shares its eases and values with this one.
    /// </summary>
    protected float[] StretchedTimes(float factor) => Array.ConvertAll(times, time => time * factor);
}

sealed class NumberTimeline(Keyed value, int index, float[] times, Ease[] eases, float[] numbers) : Timeline(value, index, times, eases)
{
    public override void Apply(SkeletonView view, float time)
    {
        int key = Find(time, out float share);
        Set(view, share == 0 ? numbers[key] : numbers[key] + (numbers[key + 1] - numbers[key]) * share);
    }

    void Set(SkeletonView view, float number)
    {
        if (Value == Keyed.Alpha)
            view.Slots[Index].Color = view.Slots[Index].Color.WithAlpha(number);
        else
            view.Bones[Index].Set(Value, number);
    }

    /// <summary>
    /// Puts the number in all four components; Write takes back only X.
    /// </summary>
    public override Vector4 Read(SkeletonView view) => new(Value == Keyed.Alpha ? view.Slots[Index].Color.A : view.Bones[Index].Get(Value));
    public override void Write(SkeletonView view, Vector4 value) => Set(view, value.X);

    public override Timeline Stretched(float factor) => new NumberTimeline(Value, Index, StretchedTimes(factor), Eases, numbers);
}

sealed class ColorTimeline(int index, float[] times, Ease[] eases, Color[] colors) : Timeline(Keyed.Color, index, times, eases)
{
    public override void Apply(SkeletonView view, float time)
    {
        int key = Find(time, out float share);
        view.Slots[Index].Color = share == 0 ? colors[key] : Color.Lerp(colors[key], colors[key + 1], share);
    }

    public override Vector4 Read(SkeletonView view) => view.Slots[Index].Color is var (r, g, b, a) ? new(r, g, b, a) : default;
    public override void Write(SkeletonView view, Vector4 value) => view.Slots[Index].Color = new(value.X, value.Y, value.Z, value.W);

    public override Timeline Stretched(float factor) => new ColorTimeline(Index, StretchedTimes(factor), Eases, colors);
}

/// <summary>
/// Has no eases, so Find must not be used here. Read and Write keep their empty base versions: in a
/// mix the picture changes at once.
/// </summary>
sealed class ShowTimeline(int index, float[] times, string?[] names) : Timeline(Keyed.Show, index, times, [])
{
    public override void Apply(SkeletonView view, float time)
    {
        // Searches from the end, so the later of two keys at the same time wins, and a time before
        // the first key shows the first name.
        int key = Times.Length - 1;
        while (key > 0 && Times[key] > time)
            key--;
        view.Slots[Index].Shown = names[key];
    }

    public override Timeline Stretched(float factor) => new ShowTimeline(Index, StretchedTimes(factor), names);
}
