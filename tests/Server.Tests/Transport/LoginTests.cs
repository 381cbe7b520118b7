/*
 * Follows a player from the version files through login to the renewal of tokens, and checks what
 * the server turns away. Time moves only through server.Clock, so lifetimes are tested to the
 * second without waiting. Refusals come in two kinds: an ErrorResponse inside a normal reply, read
 * by Refused, and a bare HTTP status, for which the tests use Post or PostJson.
 */
using System.Text.Json.Nodes;
using Beaconry.Server;

namespace Server.Tests.Transport;

public class LoginTests
{
    [Fact]
    public async Task A_new_player_comes_from_the_version_file_to_the_lobby()
    {
        await using TestServer server = await TestServer.Start(NewPlayer.Returning);
        string url = server.Game.Address;

        Assert.Equal("{}", await TestClient.Get(url + "android-beaconry-version-beaconry.json"));
        JsonNode entry = JsonNode.Parse(await TestClient.Get(url + "android-qa-beaconry.json"))!["servers"]![0]!;
        // The address is taken from the server list, so a wrong entry there fails everything
        // below.
        TestClient client = new(entry["url"]!.GetValue<string>());

        // Asked before any login, with an empty token and player 0, and still answered.
        var settings = await client.Ask<msg.SystemSettingResponse>(new msg.SystemSettingRequest());
        long now = server.Clock.Now.ToUnixTimeSeconds();
        // The clock stands at eight in the morning, so 16 hours, or 57,600 seconds, remain until
        // midnight UTC.
        Assert.Equal(now + 16 * 3600, settings.EndOfDay);
        Assert.Equal(DayOfWeek.Monday, DateTimeOffset.FromUnixTimeSeconds(settings.EndOfWeek).DayOfWeek);
        // Seven days from a Tuesday morning hold just one Monday, so together with the line above
        // this pins the week's end to the coming one.
        Assert.InRange(settings.EndOfWeek, now, now + 7 * 86_400);

        await client.LoginGuest("device");
        // The whole list is compared, so a missing, additional or misplaced message fails.
        Assert.Equal(["msg.LoginResponse", "msg.ThemeListResponse", "msg.PushHourlyRewardResponse"], client.Names);
        Assert.Equal(client.Login.PlayerID, client.Login.Player.ID);
        Assert.Equal(12u, client.Login.Player.Level);
        Assert.Equal(201, client.Login.Player.LevelMap.Count);
        Assert.NotNull(client.Login.Player.Res);
        Assert.NotNull(client.Login.Extend.DailyWheel);
        Assert.Equal([0u, 1u], client.Pushed<msg.PushHourlyRewardResponse>().HourlyRewards.Select(bonus => bonus.Mode));

        // The same device finds the same player, a wrong session none.
        TestClient again = await server.Login();
        Assert.Equal(client.Player, again.Player);
        Assert.Equal(1127, await client.Refused(new msg.LoginLantrelRequest { SessionKey = "wrong", LtID = client.Ltid }));
    }

    [Fact]
    public async Task Tokens_run_out_and_are_renewed()
    {
        await using TestServer server = await TestServer.Start();
        // Has to be set before the login, which hands out the token that is to live 30 seconds.
        server.Game.Settings.TokenLife = 30;
        TestClient client = await server.Login();
        string first = client.Token, renewing = client.Login.RefreshToken;
        Assert.Equal(client.Login.Now + 30, client.Login.ExpireTime);

        // Leaves 9 of the 30 seconds, so the old token still works after the renewal.
        server.Clock.Pass(21);
        msg.RefreshRequest refresh = new() { PlayerID = client.Player, RefreshToken = renewing };
        await client.Ask<msg.RefreshResponse>(refresh);
        // That reply was lost; the client still holds the old pair and asks again.
        var renewed = await client.Ask<msg.RefreshResponse>(refresh);
        await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest());

        // Now 30 seconds have passed since the login: the old token ends at that very second, not
        // one later.
        server.Clock.Pass(9);
        Assert.Equal(1004, await client.Refused(new msg.PlayerRequest()));
        client.Token = renewed.Token;
        await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest());

        // At 90 seconds after the login the old refresh token is refused as well.
        server.Clock.Pass(60);
        Assert.Equal(1004, await client.Refused(refresh));

        TestClient other = await server.Login("other");
        // The token is valid but belongs to another player; token and player must match.
        other.Player = client.Player;
        Assert.Equal(1004, await other.Refused(new msg.PlayerRequest()));
    }

    /// <summary>
    /// Both refused rows differ from an accepted request in one value only: the content type or the
    /// host.
    /// </summary>
    [Theory]
    [InlineData("text/plain", null, 415)]
    [InlineData("application/x-protobuf", "evil.example", 400)]
    [InlineData("application/x-protobuf", "localhost", 200)]
    public async Task Web_pages_are_kept_out(string type, string? host, int status)
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        using HttpResponseMessage response = await client.Post(client.Packet(new msg.PlayerRequest()), type, host: host);
        Assert.Equal(status, (int)response.StatusCode);
    }

    [Fact]
    public async Task Faulty_packets_are_refused_without_a_trace()
    {
        // Without developer mode the dev routes don't exist, which the 404 at the end checks.
        await using TestServer server = await TestServer.Start(developer: false);
        TestClient client = await server.Login();

        Assert.Equal(2, await client.Refused(new msg.PiggyBankRequest()));
        Assert.Equal(17, await client.Refused(new msg.ThemeEntryRequest { ThemeID = 1 }));
        netutils.RawPacket unreadable = netutils.RawPacket.Parser.ParseFrom(client.Packet(new msg.RenameRequest { Name = "Ann" }));
        // Only the inner message is spoiled. The envelope stays readable, so the server can answer
        // with an error and return the PassThrough; bytes that aren't a packet at all get a 400
        // below.
        unreadable.RawAny[0].Raw = Google.Protobuf.ByteString.CopyFrom(0x0A, 0x7F);
        netutils.RawPacket reply = await client.Send(Google.Protobuf.MessageExtensions.ToByteArray(unreadable));
        Assert.Equal(16, netutils.ErrorResponse.Parser.ParseFrom(reply.RawAny[0].Raw).Code);
        Assert.Equal(unreadable.RawAny[0].PassThrough, reply.RawAny[0].PassThrough);

        using HttpResponseMessage garbage = await client.Post([0xFF, 0xFF]);
        Assert.Equal(400, (int)garbage.StatusCode);
        using HttpResponseMessage closed = await client.PostJson("dev/state", new() { ["coins"] = 1 });
        Assert.Equal(404, (int)closed.StatusCode);
    }
}
