/*
 * Fills the blank records of a new account, either as a beginner at level 1 or as an advanced
 * player at level 12. Make first sets what both share, then the branch for the chosen kind.
 */
namespace Beaconry.Server.Play;

/// <summary>How a player's records stand before the very first login.</summary>
static class NewPlayers
{
    // All guides of the client, and the markers for what it has already shown once.
    static readonly uint[] allSteps = [1, 2, 3, 4, 7, 8, 10, 11, 53, 101, 100001, 100011];

    public static void Make(Visit visit, ulong id, string ltid, NewPlayer kind)
    {
        dbstate.User user = visit.User;
        user.Uid = id;
        user.LtID = ltid;
        user.NickName = $"Player {id}";
        user.Resource = new();

        dbstate.Passport passport = visit.Record<dbstate.Passport>();
        passport.PlayerID = id;
        passport.RegistTime = visit.Now;

        // These parts must exist from the start: wheel, chest, store and PlayerMessages read
        // through them without a null check.
        dbstate.UserExtend extend = visit.Extend;
        extend.Uid = id;
        extend.UserPay = new();
        extend.DailyWheel = new();
        extend.ThreeDayWelcome = new();
        extend.Extra = new();

        if (kind == NewPlayer.Fresh)
        {
            user.Level = 1;
            user.Coin = 1_000_000;
            user.Gem = 20;
            TimedBonuses.ReadyAt(visit, 0, visit.Now + 4 * 3600);
            TimedBonuses.ReadyAt(visit, 1, 0);
            return;
        }

        user.Level = 12;
        // Two fifths into level 12: 33,000 + 6,000 * 2 / 5 = 35,400, with level 13 beginning at
        // 39,000.
        user.Exp = Levels.Start(12) + Levels.Map[12].SteppingExp * 2 / 5;
        user.Coin = 5_000_000;
        user.Gem = 500;
        user.VipLevel = 1;
        // Matches VipLevel 1 by Ledger's table, where the first level takes 100 points and the
        // second 500.
        user.VipExp = 120;
        user.SpinTimes = 100;
        extend.FtueSteps.Add(allSteps);
        extend.ThreeDayWelcome.ID = 3;
        extend.DailyWheel.NextWheelTime = Days.EndOfDay(visit.Now);
        // Needs Level set, as the chest's prizes grow with it. Levels.Gain puts up the first chest
        // on reaching level 5, which this player has already passed.
        HighRollerChest.PutNext(visit);
        TimedBonuses.ReadyAt(visit, 0, visit.Now + 4 * 3600);
        TimedBonuses.ReadyAt(visit, 1, visit.Now + 900);
    }
}
