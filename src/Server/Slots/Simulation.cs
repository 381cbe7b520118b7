namespace Beaconry.Server.Slots;

/// <summary>
/// Plays a machine as nobody could and tells how it treats its players. Amounts are in bets. A jackpot counts with its
/// average, as if players came at any time.
/// </summary>
public sealed class Simulation(LineGame game)
{
    readonly Landing landing = game.NewLanding();
    double squares;

    public long Spins { get; private set; }
    public long Hits { get; private set; }
    public long FreeSpinRounds { get; private set; }
    public long FreeSpinsPlayed { get; private set; }
    public long PickRounds { get; private set; }
    public double Largest { get; private set; }

    public double FromLines { get; private set; }
    public double FromFreeSpins { get; private set; }
    public double FromPicks { get; private set; }
    public double FromJackpots { get; private set; }
    public double Won => FromLines + FromFreeSpins + FromPicks + FromJackpots;

    /// <summary>Times won by lowest size, in bets.</summary>
    public SortedDictionary<int, long> BigWins { get; } = new() { [10] = 0, [20] = 0, [40] = 0, [100] = 0, [500] = 0 };

    /// <summary>The share of all bets that comes back.</summary>
    public double Return => Won / Spins;

    public double HitRate => (double)Hits / Spins;

    /// <summary>How far the win of one spin lies from the average, as the standard deviation.</summary>
    public double Volatility => Math.Sqrt(squares / Spins - Return * Return);

    /// <summary>With 19 chances of 20 the true return lies within so much of <see cref="Return"/>.</summary>
    public double Uncertainty => 2 * Volatility / Math.Sqrt(Spins);

    public Simulation Play(int spins, int seed)
    {
        Random dice = new(seed);
        for (int spin = 0; spin < spins; spin++)
        {
            double before = Won;
            PlayOne(dice);
            double win = Won - before;
            squares += win * win;
            Largest = Math.Max(Largest, win);
            if (win == 0)
                continue;
            Hits++;
            if (win >= 10)
                foreach (int size in BigWins.Keys.TakeWhile(size => win >= size).ToList())
                    BigWins[size]++;
        }
        Spins += spins;
        return this;
    }

    void PlayOne(Random dice)
    {
        const double Bet = BetLadder.MinBet;
        game.Spin(landing, game.Reels, dice);
        FromLines += landing.Coins / Bet;
        if (landing.Picks)
        {
            PickRounds++;
            foreach (int opened in game.Table.Picks.Deal(dice))
            {
                Box box = game.Table.Picks.Boxes[opened];
                FromPicks += box.Coins / Bet;
                if (box.Jackpot > 0)
                    FromJackpots += game.Table.Jackpots[box.Jackpot - 1].Average / Bet;
            }
        }
        if (!landing.FreeSpins)
            return;
        FreeSpinRounds++;
        for (uint left = game.Table.FreeSpins; left > 0; left--)
        {
            game.Spin(landing, game.FreeReels, dice);
            FreeSpinsPlayed++;
            FromFreeSpins += landing.Coins / Bet;
            if (landing.FreeSpins)
                left += game.Table.FreeSpins;
        }
    }
}
