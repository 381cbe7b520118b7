using System.Numerics;

namespace Beaconry.Slots;

/// <summary>Shows one board of boxes: closed ones answer, the chosen one opens, at the end the others show what was missed.</summary>
public sealed class PickBoxes : Component
{
    /// <summary>Between two boxes that appear or open one after the other.</summary>
    const float Stagger = 0.06f;

    [Needed] public PickTier tier = null!;
    [Needed] public List<PickBox> boxes = [];

    int Used => tier.randomDataIdxList.Count;

    protected override void OnCreated()
    {
        for (int i = 0; i < boxes.Count; i++)
        {
            int index = i;
            boxes[i].Chosen = () => Choose(index);
        }
    }

    /// <summary>Everything as the player left it. A board on which nothing is open yet is empty until its boxes appear.</summary>
    public void Restore()
    {
        tier.Fill();
        bool isBegun = Enumerable.Range(0, Used).Any(tier.IsOpen);
        for (int i = 0; i < boxes.Count; i++)
            boxes[i].Node.Active = i < Used;
        for (int i = 0; i < Used; i++)
        {
            boxes[i].Show(tier.IsOpen(i) ? tier.OptionAt(i) : null);
            boxes[i].Node.Scale = isBegun ? Vector3.One : Vector3.Zero;
        }
    }

    public void Appear()
    {
        for (int i = 0; i < Used; i++)
            boxes[i].Appear(i * Stagger);
    }

    public void Unlock() => SetUsable(true);

    void Choose(int index)
    {
        SetUsable(false);
        tier.OnSelectOption(index);
    }

    void SetUsable(bool usable)
    {
        for (int i = 0; i < Used; i++)
            boxes[i].Usable = usable && !tier.IsOpen(i);
    }

    /// <summary>Opens the box that the player chose.</summary>
    public void Reveal()
    {
        int chosen = tier.CurrentBox;
        boxes[chosen].Open(tier.OptionAt(chosen), won: true);
    }

    /// <summary>Shows what the other boxes held.</summary>
    public void RevealRest()
    {
        int opened = 0;
        for (int i = 0; i < Used; i++)
        {
            if (!tier.IsOpen(i))
                boxes[i].Open(tier.OptionAt(i), won: false, ++opened * Stagger);
        }
    }
}
