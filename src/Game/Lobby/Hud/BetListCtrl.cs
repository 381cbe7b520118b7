/*
 * Fills a sliding list with one copy of a template for each bet a machine offers. InitBets builds
 * the items, and slideList then moves them and reports through ValueChange and Select, which are
 * only passed on to it.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>All bets of a machine on a wheel.</summary>
public sealed class BetListCtrl : Component
{
    /// <summary>Copied for each bet; the number stands on its first child.</summary>
    [Needed] public Node origin = null!, betParent = null!;
    [Needed] public SlideList slideList = null!;

    public List<TextRolling> bet = [];

    public Action<int>? ValueChange
    {
        get => slideList.ValueChange;
        set => slideList.ValueChange = value;
    }

    public Action<int>? Select
    {
        get => slideList.Select;
        set => slideList.Select = value;
    }

    public void InitBets(IEnumerable<ulong> multipliers, ulong minBet)
    {
        // Emptied and refilled together with slideList, so that an index means the same bet in
        // both.
        bet.Clear();
        slideList.Clear();
        foreach (ulong multiplier in multipliers)
        {
            Node item = origin.Clone(betParent);
            item.Scale = Vector3.One;
            item.AnchoredPosition = Vector2.Zero;
            item.Active = true;
            TextRolling number = item.Children[0].Get<TextRolling>()!;
            // With a minBet of 100, the multipliers 1, 2 and 5 give 100, 200 and 500.
            number.SetTo(minBet * multiplier);
            bet.Add(number);
            slideList.Add(item);
        }
    }

    public void SetIndex(int index) => slideList.SetIndex(index);

    protected override void OnDestroyed() => ValueChange = Select = null;
}
