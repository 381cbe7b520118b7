/*
 * Checks accounts on the platform side: registering by address, renewing a session, binding a
 * social account and the reward for that. Each test starts its own server and talks to it through
 * a TestClient, which keeps the account id and session key of the latest login. Platform
 * operations answer with the name of a callback, and Outcome turns such an answer into one short
 * string to compare. The reward test also uses game messages, whose results arrive as pushed
 * responses.
 */
using System.Text.Json.Nodes;
using Beaconry.Server.Platform;

namespace Server.Tests.Platform;

public class AccountTests
{
    [Fact]
    public async Task An_address_is_registered_once_and_guarded_by_its_password()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = new(server.Game.Address);
        Task<string> Try(string operation, string email, string password) =>
            Outcome(client, operation, new() { ["email"] = email, ["password"] = password });

        // The codes tell the cases apart: 1158 for an address nobody registered, 1160 for a
        // password too short or an address without its form, 1159 for one already taken.
        Assert.Equal("OnLoginError 1158", await Try("loginWithEmail", "ann@example.org", "correct horse"));
        Assert.Equal("OnLoginError 1160", await Try("registerWithEmail", "ann@example.org", "short"));
        Assert.Equal("OnLoginError 1160", await Try("registerWithEmail", "ann", "correct horse"));
        Assert.Equal("OnLoginSuccess", await Try("registerWithEmail", "Ann@Example.org", "correct horse"));
        string ltid = client.Ltid;
        // The address was registered with capitals and is refused in small letters, so case makes
        // no second account.
        Assert.Equal("OnLoginError 1159", await Try("registerWithEmail", "ann@example.org", "correct horse"));

        for (int i = 0; i < 5; i++)
            Assert.Equal("OnLoginError 1157", await Try("loginWithEmail", "ann@example.org", "wrong horse"));
        // After five wrong passwords even the right one is refused, with a code of its own, until
        // 60 seconds have passed on the server's clock.
        Assert.Equal("OnLoginError 1156", await Try("loginWithEmail", "ann@example.org", "correct horse"));
        server.Clock.Pass(60);
        // Space around the address and its case are ignored at login too, and the account is the
        // one registered before.
        Assert.Equal("OnLoginSuccess", await Try("loginWithEmail", " ANN@example.org", "correct horse"));
        Assert.Equal(ltid, client.Ltid);

        // SQLite in write-ahead mode may still hold recent changes in the log beside the database,
        // so searching the main file alone could miss them.
        byte[] file = File.ReadAllBytes(Path.Combine(server.Folder, "beaconry.db")), log = File.ReadAllBytes(Path.Combine(server.Folder, "beaconry.db-wal"));
        foreach (string secret in new[] { "correct horse", client.SessionKey })
            Assert.True(file.Concat(log).ToArray().AsSpan().IndexOf(System.Text.Encoding.UTF8.GetBytes(secret)) < 0, "a secret stands in the file");
    }

    [Fact]
    public async Task A_session_is_renewed_with_its_kind_until_it_is_logged_out()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = new(server.Game.Address);
        await client.Platform("login", new() { ["type"] = 10 });
        (string ltid, string first) = (client.Ltid, client.SessionKey);

        JsonObject again = await client.Platform("login", new() { ["type"] = 11, ["session"] = first });
        // The answer's session is itself JSON text, hence the search for a quoted pair. The kind
        // given by the first login, type 10, survives a renewal with type 11.
        Assert.Contains("\"account_type\":\"google\"", again["session"]!.GetValue<string>());
        Assert.Equal(ltid, client.Ltid);
        // A renewal hands out a new key for the same account; the logout and the refused login
        // below use that new key.
        Assert.NotEqual(first, client.SessionKey);

        string key = client.SessionKey;
        Assert.Equal("OnLogout", await Outcome(client, "logout", new() { ["session"] = key }));
        Assert.Equal("OnLoginError 1155", await Outcome(client, "login", new() { ["type"] = 11, ["session"] = key }));
    }

    /// <summary>
    /// A null in the last column means that the binding succeeded at once and there is nothing to
    /// confirm. Otherwise the second step runs: it logs in to the other account where the first
    /// step asked for confirmation, and fails with 2104 where it ended in an error.
    /// </summary>
    [Theory]
    [InlineData(SocialResult.Success, "OnBindOrLoginSuccess True", null)]
    [InlineData(SocialResult.Taken, "OnBindOrLoginWithAgainConfirm", "OnBindOrLoginSuccess False")]
    [InlineData(SocialResult.ConflictWithoutAccount, "OnBindOrLoginWithAgainConfirm", "OnBindOrLoginSuccess False")]
    [InlineData(SocialResult.Cancel, "OnBindOrLoginError 2104", "OnBindOrLoginError 2104")]
    [InlineData(SocialResult.Failure, "OnBindOrLoginError 2100", "OnBindOrLoginError 2104")]
    public async Task Binding_keeps_the_account_unless_the_player_takes_the_other_one(SocialResult result, string bound, string? confirmed)
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        string guest = client.Ltid, key = client.SessionKey;
        // Changed after the guest has logged in, so just the binding meets this result.
        server.Game.Platform.Facebook = server.Game.Platform.Facebook with { Result = result };

        Assert.Equal(bound, await Outcome(client, "BindOrLoginWithAgainConfirmLogin", new() { ["session"] = key, ["type"] = 2 }));
        if (confirmed == null)
        {
            Assert.Equal(guest, client.Ltid);
            JsonObject info = await client.Platform("getBindSocialInfo", new() { ["session"] = key });
            Assert.Equal("f1", info["social_detail"]![0]!["facebook"]!["social_id"]!.GetValue<string>());
            return;
        }
        Assert.Equal(confirmed, await Outcome(client, "AgainConfirmLogin", new() { ["session"] = key, ["login"] = true }));
        // The account changes exactly when the confirmation succeeds; after a cancel or a failure
        // the guest stays.
        Assert.Equal(confirmed.Contains("Success"), client.Ltid != guest);
    }

    [Fact]
    public async Task The_binding_reward_is_paid_once_and_only_when_bound()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        msg.BindSocialAccountRequest claim = new() { BindType = msg.LoginLantrelRequest.Types.LoginType.Facebook };
        // Returns the coins after a claim. The reward message is pushed even when nothing is paid,
        // so the balance is what shows a payment.
        async Task<ulong> Claim()
        {
            await client.Ask<msg.BindSocialAccountResponse>(claim);
            Assert.Equal(msg.Reward.Types.SourceType.BindFacebook, client.Pushed<msg.RewardResponse>().Rewards.Single().Source);
            return client.Pushed<msg.PlayerResponse>().Coin;
        }

        // Not bound yet, so the balance stays at 1,000,000. The first claim after binding adds
        // 500,000 and the next one adds nothing.
        Assert.Equal(1_000_000u, await Claim());
        await client.Platform("BindOrLoginWithAgainConfirmLogin", new() { ["session"] = client.SessionKey, ["type"] = 2 });
        Assert.Equal(1_500_000u, await Claim());
        Assert.Equal(1_500_000u, await Claim());
        await client.LoginGame();
        // The payment is remembered on the server: a new login to the game reports it under type
        // 2, the type used for binding.
        Assert.True(client.Login.Extend.SocialInfo[2].BindReward);
    }

    /// <summary>The callback's name with its error code or its answer to whether the account was bound.</summary>
    static async Task<string> Outcome(TestClient client, string operation, JsonObject request)
    {
        JsonObject answer = await client.Platform(operation, request);
        string name = answer["callback_function_name"]!.GetValue<string>();
        // The error is a string that holds JSON, so it has to be parsed a second time to reach the
        // code.
        if (answer["error"] is { } error)
            return $"{name} {JsonNode.Parse(error.GetValue<string>())!["errorCode"]}";
        return answer["isbind"] is { } bound ? $"{name} {bound.GetValue<bool>()}" : name;
    }
}
