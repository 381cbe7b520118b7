/*
 * Checks the faults a test can order from the server, and the developer's way to change its state.
 * Faults are set either as JSON over dev/faults or straight through server.Game.Faults, and strike
 * requests by message name. Each test starts its own server and logs in first, so the login has
 * already used sequence number 1.
 */
using System.Text.Json.Nodes;
using Beaconry.Server.Transport;

namespace Server.Tests.Transport;

public class FaultTests
{
    [Theory]
    [InlineData("noReply", "1: msg.PlayerResponse msg.RewardResponse")]
    [InlineData("otherSequence", "2: msg.ReceiveHourlyRewardResponse msg.PlayerResponse msg.RewardResponse")]
    [InlineData("unknownUri", "1: msg.Unheard msg.Unheard msg.Unheard")]
    [InlineData("empty", "0: ")]
    public async Task A_body_can_be_made_wrong_for_one_request(string body, string expected)
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        using HttpResponseMessage set = await client.PostJson("dev/faults",
            new() { ["match"] = "msg.ReceiveHourlyRewardRequest", ["when"] = Fault.Committed, ["body"] = body });
        set.EnsureSuccessStatusCode();

        // The client would number this packet 2, so it is unpacked and set to 1. In the expected
        // texts 1 is then the request's own number, and 2 shows a reply that belongs to another.
        netutils.RawPacket request = netutils.RawPacket.Parser.ParseFrom(client.Packet(new msg.ReceiveHourlyRewardRequest { Mode = 1 }));
        request.SequenceID = 1;
        byte[] packet = Google.Protobuf.MessageExtensions.ToByteArray(request);
        netutils.RawPacket reply = await client.Send(packet);
        Assert.Equal(expected, $"{reply.SequenceID}: {string.Join(' ', client.Names)}");

        // The same bytes again: the fault is used up, and the proper reply comes although the
        // first one was spoiled after the commit.
        await client.Send(packet);
        Assert.Equal("msg.ReceiveHourlyRewardResponse", client.Names[0]);
    }

    [Fact]
    public async Task A_fault_lets_some_requests_pass_and_strikes_the_next_ones()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        // Of four player requests the first passes, the second and third get 1004, and the fourth
        // passes again.
        server.Game.Faults.Add(new() { Match = "msg.PlayerRequest", Skip = 1, Count = 2, Error = new(1004) });
        // This fault works on the HTTP status, so the request below goes through Post; Send would
        // throw on a 502.
        server.Game.Faults.Add(new() { Match = "msg.ProfileRequest", Status = 502 });

        await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest());
        Assert.Equal(1004, await client.Refused(new msg.PlayerRequest()));
        Assert.Equal(1004, await client.Refused(new msg.PlayerRequest()));
        await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest());
        using HttpResponseMessage failed = await client.Post(client.Packet(new msg.ProfileRequest()));
        Assert.Equal(502, (int)failed.StatusCode);
    }

    [Fact]
    public async Task A_developer_moves_clock_and_purse_and_misspelt_wishes_are_refused()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        async Task<int> Change(JsonObject change)
        {
            using HttpResponseMessage response = await client.PostJson("dev/state", change);
            return (int)response.StatusCode;
        }

        Assert.Equal(200, await Change(new() { ["coins"] = 5, ["level"] = 5, ["endOfDayIn"] = 10 }));
        // One wrong letter, coin for coins, must bring a 400 rather than be passed over.
        Assert.Equal(400, await Change(new() { ["coin"] = 6 }));

        // Login still holds the player from before the change, so a new login has to fetch the
        // changed one.
        await client.LoginGame();
        msg.PlayerResponse player = client.Login.Player;
        // Only coins and level were asked for; the experience of 5,000 follows from level 5.
        Assert.Equal((5ul, 5u, 5_000ul), (player.Coin, player.Level, player.Exp));
        var settings = await client.Ask<msg.SystemSettingResponse>(new msg.SystemSettingRequest());
        // The clock stands still, so the ten seconds can be compared exactly.
        Assert.Equal(client.Login.Now + 10, settings.EndOfDay);
        Assert.NotNull(client.Login.Extend.Chest);
    }
}
