/*
 * Registers the handlers for the requests around the machines and holds the ones for guides,
 * names, profile and favourites; gifts, wheel, chest and binding go on to their own classes.
 * Themes builds the machine list for one player from the shared list and that player's statistics.
 * Those statistics are the records that Machines.Stats hands out, so favourites and play counts
 * sit in the same place.
 */
using System.Globalization;
using Beaconry.Server.Platform;
using Beaconry.Server.Slots;
using Beaconry.Server.Transport;

namespace Beaconry.Server.Play;

/// <summary>What the player meets around the machines: the tiles, the timed gifts, the profile page.</summary>
static class Lobby
{
    public static void Open(Routes routes, ISlotHouse slots, Accounts accounts)
    {
        routes.Add<msg.PlayerRequest>((visit, _) => PlayerMessages.Full(visit.User));
        routes.Add<msg.ReceiveHourlyRewardRequest>((visit, request) => TimedBonuses.Claim(visit, request.Mode));
        routes.Add<msg.OpenTreasureChestRequest>((visit, _) => HighRollerChest.Open(visit));
        routes.Add<msg.ShowWheelRequest>((visit, _) => DailyWheel.Show(visit));
        routes.Add<msg.SpinWheelRequest>((visit, _) => DailyWheel.Spin(visit));
        routes.Add<msg.WelcomeShowRequest>((_, _) => ThreeDayBonus.Show());
        routes.Add<msg.WelcomeReceiveRequest>((visit, _) => ThreeDayBonus.Claim(visit));
        routes.Add<msg.BindSocialAccountRequest>((visit, request) => Binding.Claim(visit, request.BindType, accounts));
        routes.Add<msg.FtueStepRequest>(FinishGuide);
        routes.Add<msg.RenameRequest>(Rename);
        routes.Add<msg.ProfileRequest>((visit, _) => Profile(visit));
        routes.Add<msg.MarkFavouriteRequest>((visit, request) => MarkFavourites(visit, request, slots));
    }

    public static msg.ThemeListResponse Themes(Visit visit, ISlotHouse slots)
    {
        // Needs a distinct ThemeId in each record, as ToDictionary throws on a duplicate;
        // Machines.Stats sets it for that reason.
        Dictionary<int, dbstate.UserThemeStats> played = visit.All<dbstate.UserThemeStats>().ToDictionary(stats => stats.ThemeId);
        msg.ThemeListResponse list = new();
        msg.Theme? next = slots.Themes.FirstOrDefault(theme => theme.UnlockLevel >= SlotHouse.ComingSoon);
        foreach (msg.Theme theme in slots.Themes)
        {
            // The listed themes are shared by all players, so the player's own values go into a
            // copy.
            msg.Theme entry = theme.Clone();
            // Only the first theme marked as coming soon gets a date. It is worked out anew from
            // the current day on each call, so it moves along with the calendar.
            if (theme == next)
                entry.StartTime = Days.EndOfDay(visit.Now) + 2 * Days.Seconds;
            if (played.TryGetValue(theme.ID, out var stats))
            {
                entry.Favourite = stats.Extra?.Favourite ?? false;
                entry.LastPlayTime = stats.UpdateTime;
            }
            list.List.Add(entry);
        }
        return list;
    }

    static msg.FtueStepResponse FinishGuide(Visit visit, msg.FtueStepRequest request)
    {
        // A step reported twice is kept once, and the reply is the same both times.
        if (!visit.Extend.FtueSteps.Contains(request.FtueStep))
            visit.Extend.FtueSteps.Add(request.FtueStep);
        return new() { FtueStep = request.FtueStep };
    }

    static msg.RenameResponse Rename(Visit visit, msg.RenameRequest request)
    {
        string name = request.Name.Trim();
        // Text elements count what a reader sees as one character, but one of them can hold many
        // chars, so the length is capped too: a letter with 90 combining accents is one element
        // and 91 chars, and is turned down. A name of blanks is trimmed to zero elements and fails
        // as well. The reply then carries the old name.
        if (new StringInfo(name).LengthInTextElements is >= 1 and <= 20 && name.Length <= 80 && !name.Any(char.IsControl))
            visit.User.NickName = name;
        return new() { Name = visit.User.NickName };
    }

    static msg.ProfileResponse Profile(Visit visit)
    {
        // Read into a list because it is searched twice. For a player without records MaxBy gives
        // null, which Card turns into a card of zeros.
        List<dbstate.UserThemeStats> played = [.. visit.All<dbstate.UserThemeStats>()];
        return new()
        {
            Themes =
            {
                Card(msg.ThemeProfileType.MostPlayed, played.MaxBy(stats => stats.SpinTimes)),
                Card(msg.ThemeProfileType.BigestWin, played.MaxBy(stats => stats.MaxWinValue?.Win ?? 0)),
            },
            RegisterDate = DateTimeOffset.FromUnixTimeSeconds(visit.Record<dbstate.Passport>().RegistTime).ToString("MMM yyyy", CultureInfo.InvariantCulture),
        };
    }

    static msg.ThemeProfile Card(msg.ThemeProfileType type, dbstate.UserThemeStats? stats) => new()
    {
        ProfileType = type,
        ThemeID = stats?.ThemeId ?? 0,
        SpinTimes = stats?.SpinTimes ?? 0,
        BigestWins = stats?.MaxWinValue?.Win ?? 0,
        TotalRevenue = stats?.TotalRevenue ?? 0,
    };

    static msg.MarkFavouriteResponse MarkFavourites(Visit visit, msg.MarkFavouriteRequest request, ISlotHouse slots)
    {
        msg.MarkFavouriteResponse accepted = new();
        foreach ((int theme, bool favourite) in request.ThemeList)
        {
            // An unknown machine is left out of the reply, which is how the client can tell what
            // was accepted.
            if (slots.Themes.All(listed => listed.ID != theme))
                continue;
            // Marking a machine that was never played creates its statistics record, so it also
            // turns up in Themes and Profile with zero spins.
            dbstate.UserThemeStats stats = Machines.Stats(visit, theme);
            stats.Extra = new() { Favourite = favourite };
            accepted.ThemeList.Add(theme, favourite);
        }
        return accepted;
    }
}
