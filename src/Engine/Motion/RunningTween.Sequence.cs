/*
 * Lays tweens out on a common timeline and plays them by setting its time. Take gives each part a
 * start and lengthens the whole; Write passes time and round to PlayTo, which moves the parts
 * forward or back. A callback may end the sequence meanwhile, so the loops stop once Generation
 * has changed.
 */
namespace Engine;

// A sequence is a tween that moves the time of its parts.
internal sealed partial class RunningTween
{
    Part[] parts = [];
    int partCount, round;
    double position, lastStart;

    public Tween Plays()
    {
        kind = Kind.Sequence;
        Ease = Ease.Linear;
        return new(this);
    }

    public void Take(RunningTween part, bool beside)
    {
        if (part == this || part.IsPart)
            throw new InvalidOperationException("A tween can be part of one sequence only");
        part.IsPart = true;
        // Inside a sequence nothing goes on for ever.
        part.Rounds = Math.Max(1, part.Rounds);
        // After parts of 1 s and 2 s, the second starts at 1 and Seconds is 3; 0.5 s beside it
        // also starts at 1 and leaves 3.
        lastStart = beside ? lastStart : Seconds;
        if (partCount == parts.Length)
            Array.Resize(ref parts, Math.Max(4, partCount * 2));
        parts[partCount++] = new() { Tween = part, Start = lastStart };
        Seconds = Math.Max(Seconds, (float)(lastStart + part.Whole));
        tweens.NeedSweep();
    }

    void PlayTo(double wanted, int wantedRound)
    {
        int run = Generation;
        // Rounds that a long frame jumps over are still played out, so that their parts' callbacks
        // run.
        for (; round < wantedRound && Generation == run; round++)
        {
            if (LoopKind == LoopKind.BackAndForth)
            {
                PlayTo(round % 2 == 0 ? Seconds : 0);
                continue;
            }
            PlayTo(Seconds);
            if (Generation == run)
                Rewind();
        }
        if (Generation == run)
            PlayTo(wanted);
    }

    void PlayTo(double wanted)
    {
        int run = Generation;
        bool forward = wanted >= position;
        position = wanted;
        if (!forward)
        {
            // In reverse, so that the earliest part writes last and its start value stays when
            // several move one property.
            for (int i = partCount - 1; i >= 0 && Generation == run; i--)
                parts[i].Tween.MoveBackTo(ref parts[i], wanted);
            return;
        }
        for (int i = 0; i < partCount && Generation == run; i++)
        {
            ref Part part = ref parts[i];
            if (part.IsOver || wanted < part.Start - Tolerance)
                continue;
            // A part that is over gets its exact length, which makes MoveTo call Done; the flag
            // then keeps it from playing twice.
            part.IsOver = wanted >= part.Start + part.Tween.Whole - Tolerance;
            if (part.Tween.IsAlive && part.Tween.HasLivingTarget)
                part.Tween.MoveTo(part.IsOver ? part.Tween.Whole : wanted - part.Start);
        }
    }

    void MoveBackTo(ref Part part, double wanted)
    {
        if (!HasBegun || wanted >= part.Start + Whole)
            return;
        part.IsOver = false;
        if (!IsAlive || !HasLivingTarget)
            return;
        // With Start 1 and Delay 0.5, a wanted 2 moves the part to 1, while 1.2 only applies its
        // start, without Stepped.
        if (wanted > part.Start + Delay)
            MoveTo(wanted - part.Start);
        else
            Apply(Ease.At(0), 0);
    }

    // Back to the start values for another round; one that adds up takes new ones instead.
    void Rewind()
    {
        if (LoopKind != LoopKind.AddUp)
            PlayTo(0);
        position = 0;
        for (int i = 0; i < partCount; i++)
        {
            parts[i].IsOver = false;
            parts[i].Tween.Restart(LoopKind == LoopKind.AddUp);
        }
    }

    void Restart(bool anew)
    {
        // The next MoveTo then reads the start value again, so a relative part adds to where the
        // last round ended.
        if (anew)
            HasBegun = false;
        round = 0;
        for (int i = 0; i < partCount; i++)
        {
            parts[i].IsOver = false;
            parts[i].Tween.Restart(anew);
        }
        position = 0;
    }

    struct Part
    {
        public RunningTween Tween;
        public double Start;
        public bool IsOver;
    }
}
