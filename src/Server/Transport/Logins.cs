/*
 * Answers the messages that a client sends before it holds a valid game token: settings, token
 * refresh and login. Answer picks by the name of the first message, and its null sends the packet
 * on to Packets.Play, which asks for a token. All of it runs inside the transaction that
 * Packets.Answer opens, and a Refusal thrown here becomes an error packet there.
 */
using Beaconry.Server.Play;

namespace Beaconry.Server.Transport;

/// <summary>The messages that need no game token. Each is safe to run twice, so no reply of theirs is stored.</summary>
sealed class Logins(House house)
{
    /// <summary>Null when the packet asks for something else.</summary>
    public netutils.RawPacket? Answer(netutils.RawPacket packet)
    {
        // HttpRoutes turns away packets without messages, so there is a first one.
        netutils.RawAny first = packet.RawAny[0];
        switch (first.Uri)
        {
            case "msg.SystemSettingRequest":
                // Makes one answer for each request, because Packets.Reply pairs answers and
                // requests by position.
                return Packets.Reply(packet, [.. packet.RawAny.Select(_ => Settings())], null);
            case "msg.RefreshRequest":
                return Packets.Reply(packet, [Refresh(Routes.Parse<msg.RefreshRequest>(first.Raw))], null);
            case "msg.LoginLantrelRequest":
                (msg.LoginResponse login, Visit visit) = Login(Routes.Parse<msg.LoginLantrelRequest>(first.Raw));
                return Packets.Reply(packet, [login], visit);
            default:
                return null;
        }
    }

    msg.SystemSettingResponse Settings()
    {
        bool developer = house.Options.Developer;
        return new()
        {
            DailyTaskOpenLevel = 999,
            QuestOpenLevel = 999,
            EndOfDay = Days.EndOfDay(house.Now),
            EndOfWeek = Days.EndOfWeek(house.Now),
            ExchangeMap = { [0] = 100 },
            RideSwitch = developer,
            GaffeSwitch = developer,
            EMailLoginSwitch = developer,
            FPSSwitch = developer,
            SRDebuggerSwitch = developer,
            BindRewards = { Binding.Reward },
        };
    }

    msg.RefreshResponse Refresh(msg.RefreshRequest request)
    {
        // Throws a Refusal unless the refresh token belongs to this player and still lives, so the
        // player number in the request is not taken on its word.
        Tokens.Pair pair = house.Tokens.Refresh((long)request.PlayerID, request.RefreshToken, house.Now);
        return new()
        {
            Now = house.Now,
            Token = pair.Token,
            ExpireTime = pair.Expires,
            RefreshToken = pair.RefreshToken,
            RefreshTokenExpireTime = pair.RefreshExpires,
        };
    }

    (msg.LoginResponse, Visit) Login(msg.LoginLantrelRequest request)
    {
        // Comes before any write, so that an unknown session cannot make a player.
        if (!house.Accounts.IsSession(request.SessionKey, request.LtID))
            throw new Refusal(Refusal.SessionEnded, "this account session is unknown or has ended");

        // Null means that this LtID logs in for the first time. Only then is a player row inserted
        // and NewPlayers.Make run, and that has to happen before visit.User is read below.
        long? known = house.Database.Value<long?>("SELECT id FROM player WHERE ltid = @0", request.LtID);
        long player = known ?? house.Database.Value<long>(
            "INSERT INTO player (ltid, made) VALUES (@0, @1) RETURNING id", request.LtID, house.Now);
        Visit visit = house.Visit(player);
        if (known == null)
            NewPlayers.Make(visit, (ulong)player, request.LtID, house.Settings.NewPlayers);

        // Paid for, but the client died before it heard of it.
        foreach (dbstate.PaymentNew order in visit.All<dbstate.PaymentNew>())
            house.Billing.SettleIfDue(visit, order);
        // The response built below carries the player in full, as it stands after the settling, so
        // the flag is cleared here.
        visit.Pushes.Player = false;

        dbstate.User user = visit.User;
        user.LoginCount++;
        user.LoginTime = house.Now;

        Tokens.Pair pair = house.Tokens.Make(player, house.Now);
        msg.LoginResponse response = new()
        {
            PlayerID = user.Uid,
            Token = pair.Token,
            Now = house.Now,
            ExpireTime = pair.Expires,
            RefreshToken = pair.RefreshToken,
            RefreshTokenExpireTime = pair.RefreshExpires,
            Player = PlayerMessages.Full(user),
            Extend = PlayerMessages.Extend(visit),
        };
        visit.Pushes.First.Add(Lobby.Themes(visit, house.Slots));
        visit.Pushes.First.Add(TimedBonuses.Show(visit));
        // Login has to save for itself: Packets.Answer saves a visit only on its way through Play.
        visit.Save();
        return (response, visit);
    }
}
