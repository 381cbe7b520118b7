namespace Beaconry.Server.Slots;

/// <summary>Lets the reels of a machine with lines fall: as they may, as a ride bends them, or as a developer asked.</summary>
sealed class Chance(LineGame game)
{
    // What has not turned up after so many spins is given up.
    const int MostTries = 2_000_000;

    public Landing Spin(Seat seat, bool free, Forced forced)
    {
        Landing landing = game.NewLanding();
        Strip[] reels = free ? game.FreeReels : game.Reels;
        string wish = forced.Scenario;
        if (wish == "" && seat.Ride == 3 && !free && seat.Status.SpinTimes % 10 == 9)
            wish = seat.Status.SpinTimes % 20 == 9 ? "fs" : "pick";
        int tries = 0;
        do
            game.Spin(landing, reels, seat.Dice);
        while (!Shows(landing, wish, free) && ++tries < MostTries);

        if (wish == "retrigger" && !free)
            Forced.Ask(seat, wish);
        if (wish == "" && seat.Ride is 1 or 2 or 4)
            landing = Bend(landing, seat, reels);
        if (forced.Reels.Count > 0)
            Stop(landing, forced.Reels);
        return landing;
    }

    /// <summary>A rich ride takes the better of two spins, a dry one the worse, a plain one none that starts a feature.</summary>
    Landing Bend(Landing landing, Seat seat, Strip[] reels)
    {
        Landing other = game.NewLanding();
        do
            game.Spin(other, reels, seat.Dice);
        while (seat.Ride == 4 && other.Feature);
        if (seat.Ride == 4)
            return other;
        static int Worth(Landing landing) => landing.Coins + (landing.Feature ? 30 * BetLadder.MinBet : 0);
        return Worth(other) > Worth(landing) == (seat.Ride == 1) ? other : landing;
    }

    void Stop(Landing landing, IReadOnlyList<msg.ReelStripInfo> reels)
    {
        for (int reel = 0; reel < Math.Min(reels.Count, landing.Stops.Length); reel++)
            if (game.Reels.Concat(game.FreeReels).FirstOrDefault(strip => strip.Id == reels[reel].ID) is { } strip)
            {
                landing.Strips[reel] = strip;
                landing.Stops[reel] = (reels[reel].Stop % strip.Length + strip.Length) % strip.Length;
            }
        game.Settle(landing);
    }

    static bool Shows(Landing landing, string scenario, bool free)
    {
        int bets = landing.Coins / BetLadder.MinBet;
        return scenario switch
        {
            "none" => landing is { Coins: 0, Feature: false },
            "win" => landing is { Coins: > 0, Feature: false } && bets < 10,
            "big" => !landing.Feature && bets is >= 10 and < 20,
            "huge" => !landing.Feature && bets is >= 20 and < 40,
            "mega" => !landing.Feature && bets >= 40,
            "fs" or "retrigger" => landing.FreeSpins,
            "pick" or "mini" or "minor" or "major" or "grand" => landing.Picks || free,
            _ => true,
        };
    }
}
