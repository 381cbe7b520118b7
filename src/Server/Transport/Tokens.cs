/*
 * Makes, checks and renews pairs of game token and refresh token, one row of game_session for each
 * pair. The table holds only hashes, so the Pair that Make returns is the one chance to pass the
 * tokens on. Refresh shortens the life of the old pair and then calls Make for a new one.
 */
using Beaconry.Server.Play;
using Beaconry.Server.Storage;

namespace Beaconry.Server.Transport;

/// <summary>Game tokens and the refresh tokens that renew them. A player may hold several pairs.</summary>
sealed class Tokens(Database database, ServerSettings settings)
{
    // So long an old pair lives on after a refresh, whose reply may have been lost.
    const long Grace = 60;

    public sealed record Pair(string Token, long Expires, string RefreshToken, long RefreshExpires);

    public Pair Make(long player, long now)
    {
        Pair pair = new(Secret.New(), now + settings.TokenLife, Secret.New(), now + settings.RefreshTokenLife);
        // A row stays as long as either of its tokens lives.
        database.Run("DELETE FROM game_session WHERE refresh_expires <= @0 AND token_expires <= @0", now);
        database.Run("INSERT INTO game_session (token_hash, token_expires, refresh_hash, refresh_expires, player) VALUES (@0, @1, @2, @3, @4)",
            Secret.Hash(pair.Token), pair.Expires, Secret.Hash(pair.RefreshToken), pair.RefreshExpires, player);
        return pair;
    }

    public long? Player(string? token, long now) => string.IsNullOrEmpty(token) ? null : database.Value<long?>(
        "SELECT player FROM game_session WHERE token_hash = @0 AND token_expires > @1", Secret.Hash(token), now);

    public Pair Refresh(long player, string refreshToken, long now)
    {
        // With min a life is only ever shortened: an hour left becomes 60 seconds, while 20
        // seconds stay 20. A client that repeats a refresh within the grace gets another pair but
        // cannot stretch the old one.
        int found = database.Run("""
            UPDATE game_session SET token_expires = min(token_expires, @2), refresh_expires = min(refresh_expires, @2)
            WHERE refresh_hash = @0 AND player = @1 AND refresh_expires > @3
            """, Secret.Hash(refreshToken), player, now + Grace, now);
        return found == 1 ? Make(player, now) : throw new Refusal(Refusal.TokenExpired, "this refresh token is unknown or has expired");
    }
}
