/*
 * Turns a proof of identity (a device key, an e-mail address with its password, a social identity
 * or an earlier session key) into an account id and a new session. The login methods find the
 * account, or make one where that is allowed, and end in Open, which writes the session; Find is
 * the way back from a key to its session. Open, Find, NewAccount and the small query helpers
 * expect to run inside a transaction that their caller has begun. Only the counts of failed
 * passwords live outside the database, in memory.
 */
using System.Collections.Concurrent;
using Beaconry.Server.Storage;
using Microsoft.AspNetCore.Identity;

namespace Beaconry.Server.Platform;

/// <summary>Ways to own an account, numbered as the client numbers them.</summary>
public enum AccountKind
{
    /// <summary>
    /// These numbers are saved in the kind columns and cast back on reading, so a changed number
    /// would misread existing rows.
    /// </summary>
    Guest = 0,
    Email = 1,
    Facebook = 2,
    Google = 10,

    /// <summary>Only a way to log in: again as before.</summary>
    Cached = 11,
}

/// <summary>The key is a credential: never log it.</summary>
public sealed record AccountSession(string Ltid, AccountKind Kind, string Key, long Expires);

/// <summary>
/// PlatformRoutes catches this and hands the code to the client as "errorCode".
/// </summary>
public sealed class AccountError(long code) : Exception($"account error {code}")
{
    public long Code => code;

    public const long Cancelled = 2104, SessionEnded = 1155, TooManyTries = 1156, WrongPassword = 1157,
        UnknownAddress = 1158, AddressTaken = 1159, BadAddressOrPassword = 1160;
}

/// <summary>The platform's accounts: devices, e-mail addresses and social identities that lead to one, and their sessions.</summary>
sealed class Accounts(House house)
{
    /// <summary>
    /// 30 * 86,400 = 2,592,000 seconds.
    /// </summary>
    const long SessionLife = 30 * Days.Seconds;
    const int ShortestPassword = 8, MostFailures = 5;
    const long FailureWindow = 60;

    static readonly PasswordHasher<string> hasher = new();

    /// <summary>
    /// Times of wrong passwords by tidied address. A restart forgets them.
    /// </summary>
    readonly ConcurrentDictionary<string, List<long>> failures = [];
    readonly Database database = house.Database;

    /// <summary>Inside a transaction.</summary>
    public bool IsSession(string key, string ltid) => Find(key) is { } session && session.Ltid == ltid;

    /// <summary>Inside a transaction.</summary>
    public bool IsBound(string ltid, msg.LoginLantrelRequest.Types.LoginType login) => login switch
    {
        msg.LoginLantrelRequest.Types.LoginType.Facebook => Social(ltid).Any(social => social.Kind == AccountKind.Facebook),
        msg.LoginLantrelRequest.Types.LoginType.Google => Social(ltid).Any(social => social.Kind == AccountKind.Google),
        msg.LoginLantrelRequest.Types.LoginType.Email => Email(ltid) != null,
        _ => false,
    };

    public AccountSession Session(string key) =>
        database.Transact(() => Find(key)) ?? throw new AccountError(AccountError.SessionEnded);

    public AccountSession LoginGuest(string deviceKey) => database.Transact(() =>
    {
        // Only the hash of the device key is stored, so the lookup has to hash the key in the same
        // way.
        byte[] device = Secret.Hash(deviceKey);
        long? ltid = database.Value<long?>("SELECT ltid FROM device WHERE key_hash = @0", device);
        if (ltid == null)
        {
            // Account and device row are written in the same transaction as the lookup, so two
            // first logins of one device don't make two accounts.
            ltid = NewAccount();
            database.Run("INSERT INTO device (key_hash, ltid) VALUES (@0, @1)", device, ltid);
        }
        return Open(ltid.Value, AccountKind.Guest);
    });

    /// <summary>A new session of the same account and kind. The old one lives on, should this answer get lost.</summary>
    public AccountSession LoginAgain(string key)
    {
        // Throws SessionEnded for an unknown or expired key, so a session can only be renewed
        // while it still runs.
        AccountSession last = Session(key);
        return database.Transact(() => Open(long.Parse(last.Ltid), last.Kind));
    }

    /// <summary>Makes an account for an identity that has none.</summary>
    public AccountSession LoginSocial(AccountKind kind, string id, string name) => database.Transact(() =>
    {
        long? ltid = Owner(kind, id);
        if (ltid == null)
            Bind(ltid = NewAccount(), kind, id, name);
        return Open(ltid.Value, kind);
    });

    public AccountSession LoginEmail(string address, string password)
    {
        address = Tidy(address);
        (long Ltid, string Password) known = database.Transact(() => database.Rows(
            "SELECT ltid, password FROM email WHERE address = @0", row => (row.GetInt64(0), row.GetString(1)), address).FirstOrDefault());
        // No row gives the default tuple, with id 0 and a null password. Unknown addresses end
        // here and get no entry in failures.
        if (known == default)
            throw new AccountError(AccountError.UnknownAddress);

        // The hash is slow on purpose, so it is checked outside the transaction.
        List<long> failed = failures.GetOrAdd(address, _ => []);
        // The list is shared by all logins to this address. Holding the lock during the slow check
        // makes them take turns, so parallel tries can't slip past the limit.
        lock (failed)
        {
            // With failures at 100, 101, 102, 103 and 104, a try at 159 is refused even with the
            // right password. At 160 the first one drops out (100 <= 160 - 60) and four remain.
            // Refused tries are not added, so they don't prolong the wait.
            failed.RemoveAll(time => time <= house.Now - FailureWindow);
            if (failed.Count >= MostFailures)
                throw new AccountError(AccountError.TooManyTries);
            // Only Failed counts as wrong: SuccessRehashNeeded also lets the player in.
            if (hasher.VerifyHashedPassword(address, known.Password, password) == PasswordVerificationResult.Failed)
            {
                failed.Add(house.Now);
                throw new AccountError(AccountError.WrongPassword);
            }
            failed.Clear();
        }
        return database.Transact(() => Open(known.Ltid, AccountKind.Email));
    }

    public AccountSession RegisterEmail(string address, string password)
    {
        address = Tidy(address);
        int at = address.IndexOf('@');
        if (at < 1 || at == address.Length - 1 || address.Any(char.IsWhiteSpace) || password.Length < ShortestPassword)
            throw new AccountError(AccountError.BadAddressOrPassword);
        // Hashed before the transaction begins, since it is slow and would hold up other requests.
        string hash = hasher.HashPassword(address, password);
        return database.Transact(() =>
        {
            if (database.Value<long?>("SELECT ltid FROM email WHERE address = @0", address) != null)
                throw new AccountError(AccountError.AddressTaken);
            long ltid = NewAccount();
            database.Run("INSERT INTO email (address, ltid, password) VALUES (@0, @1, @2)", address, ltid, hash);
            return Open(ltid, AccountKind.Email);
        });
    }

    /// <summary>
    /// A key without a session deletes nothing and is no error.
    /// </summary>
    public void Logout(string key) =>
        database.Transact(() => database.Run("DELETE FROM account_session WHERE key_hash = @0", Secret.Hash(key)));

    /// <summary>Null when another account owns the identity already; that account's id is then in <paramref name="owner"/>.</summary>
    public AccountSession? BindSocial(string sessionKey, AccountKind kind, string id, string name, out string owner)
    {
        AccountSession current = Session(sessionKey);
        (AccountSession? session, owner) = database.Transact<(AccountSession?, string)>(() =>
        {
            long ltid = long.Parse(current.Ltid);
            long? bound = Owner(kind, id);
            // Free identity: it is bound to this account. Already this account's: nothing is
            // inserted. In both cases a new session of the given kind is opened. Another
            // account's: nothing is written, and only the owner's id goes back.
            if (bound != null && bound != ltid)
                return (null, bound.Value.ToString());
            if (bound == null)
                Bind(ltid, kind, id, name);
            return (Open(ltid, kind), current.Ltid);
        });
        return session;
    }

    public (string? Email, List<(AccountKind Kind, string Id, string Name)> Social) BindInfo(string ltid) =>
        database.Transact(() => (Email(ltid), Social(ltid)));

    string? Email(string ltid) => database.Value<string>("SELECT address FROM email WHERE ltid = @0", ltid);

    List<(AccountKind Kind, string Id, string Name)> Social(string ltid) => database.Rows(
        "SELECT kind, id, name FROM social WHERE ltid = @0 ORDER BY kind, id",
        row => ((AccountKind)row.GetInt32(0), row.GetString(1), row.GetString(2)), ltid);

    long? Owner(AccountKind kind, string id) =>
        database.Value<long?>("SELECT ltid FROM social WHERE kind = @0 AND id = @1", (int)kind, id);

    void Bind(long? ltid, AccountKind kind, string id, string name) =>
        database.Run("INSERT INTO social (kind, id, ltid, name) VALUES (@0, @1, @2, @3)", (int)kind, id, ltid!, name);

    long NewAccount() => database.Value<long>("INSERT INTO account (made) VALUES (@0) RETURNING ltid", house.Now);

    AccountSession Open(long ltid, AccountKind kind)
    {
        AccountSession session = new(ltid.ToString(), kind, Secret.New(), house.Now + SessionLife);
        // Clears out expired sessions of all accounts at each login. The limit matches Find, where
        // a session is already over in the second it expires.
        database.Run("DELETE FROM account_session WHERE expires <= @0", house.Now);
        database.Run("INSERT INTO account_session (key_hash, ltid, kind, expires) VALUES (@0, @1, @2, @3)",
            Secret.Hash(session.Key), ltid, (int)kind, session.Expires);
        return session;
    }

    /// <summary>
    /// The row holds only the hash, so the key in the result is the one passed in.
    /// </summary>
    AccountSession? Find(string key) => database.Rows(
        "SELECT ltid, kind, expires FROM account_session WHERE key_hash = @0 AND expires > @1",
        row => new AccountSession(row.GetString(0), (AccountKind)row.GetInt32(1), key, row.GetInt64(2)),
        Secret.Hash(key), house.Now).FirstOrDefault();

    /// <summary>
    /// Registering and logging in must both use this, or " Ann@b " would not find "ann@b".
    /// </summary>
    static string Tidy(string address) => address.Trim().ToLowerInvariant();
}
