namespace Beaconry.Server.Slots;

/// <summary>What one box of a pick bonus holds: coins at the smallest bet, a jackpot, or the end of the bonus.</summary>
/// <param name="Weight">How readily the player's picks find it, compared with the other boxes.</param>
public sealed record Box(int Coins, double Weight)
{
    /// <summary>From 1; 0 for none.</summary>
    public int Jackpot { get; init; }

    public bool Ends => Coins == 0 && Jackpot == 0;

    public static Box Of(int jackpot, double weight) => new(0, weight) { Jackpot = jackpot };
    public static Box End(double weight) => new(0, weight);
}

/// <param name="Sure">So many prizes come before the end can.</param>
public sealed record PickBoard(int Sure, Box[] Boxes)
{
    /// <summary>The boxes that the player's picks will open, in order.</summary>
    public List<int> Deal(Random dice)
    {
        List<int> order = [];
        do
            order.Add(Draw(dice, order));
        while (!Boxes[order[^1]].Ends && order.Count < Boxes.Length);
        return order;
    }

    int Draw(Random dice, List<int> opened)
    {
        double Weight(int box) => opened.Contains(box) || (Boxes[box].Ends && opened.Count < Sure) ? 0 : Boxes[box].Weight;

        double all = 0;
        for (int box = 0; box < Boxes.Length; box++)
            all += Weight(box);
        double at = dice.NextDouble() * all;
        int last = -1;
        for (int box = 0; box < Boxes.Length; box++)
            if (Weight(box) is > 0 and var weight)
            {
                last = box;
                if ((at -= weight) < 0)
                    break;
            }
        return last;
    }
}
