/*
 * Proves that a claim sent more than once pays once, whether its answer was lost, overtaken or cut
 * off by the server's end. The tests keep a packet's bytes and send them again, since a newly
 * built packet would count as a new request. The purse is the measure: it starts at 1,000,000
 * coins and one claim adds 5,000. Most tests run the server inside the test; the one about a dying
 * server needs ServerProcess, a process that can really exit.
 */
using System.Diagnostics;
using Beaconry.Server;
using Beaconry.Server.Transport;

namespace Server.Tests.Transport;

public class ReplayTests
{
    /// <summary>
    /// Shared by the tests, which only serialise it; the sequence number belongs to the packet
    /// around it.
    /// </summary>
    static readonly msg.ReceiveHourlyRewardRequest claim = new() { Mode = 1 };

    [Theory]
    [InlineData(Fault.Before)]
    [InlineData(Fault.Committed)]
    public async Task A_lost_answer_pays_once_and_comes_again_byte_for_byte(string when)
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        byte[] packet = client.Packet(claim);

        // With Before the claim isn't yet done when the connection breaks, and the second sending
        // carries it out. With Committed it is done, and the second sending only fetches the
        // answer.
        server.Game.Faults.Add(new() { Match = "msg.ReceiveHourlyRewardRequest", When = when, Drop = true });
        await Assert.ThrowsAsync<HttpRequestException>(() => client.Post(packet));
        byte[] second = await Bytes(client, packet), third = await Bytes(client, packet);

        Assert.Equal(second, third);
        // Once more through Send, because Post doesn't fill Names.
        await client.Send(packet);
        Assert.Equal(["msg.ReceiveHourlyRewardResponse", "msg.PlayerResponse", "msg.RewardResponse"], client.Names);
        Assert.Equal(1_005_000u, (await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest())).Coin);
    }

    [Fact]
    public async Task A_repeat_that_overtakes_its_first_attempt_pays_once()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        byte[] packet = client.Packet(claim);

        // The delay keeps one attempt busy while the other copies arrive.
        server.Game.Faults.Add(new() { Match = "msg.ReceiveHourlyRewardRequest", DelayMs = 200 });
        // Bytes goes through Post, so the four calls at once don't overwrite each other's Reply.
        byte[][] answers = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Bytes(client, packet)));
        Assert.All(answers, answer => Assert.Equal(answers[0], answer));
        Assert.Equal(1_005_000u, (await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest())).Coin);
    }

    [Theory]
    [InlineData(Fault.Before)]
    [InlineData(Fault.Committed)]
    public async Task A_server_that_dies_in_a_request_has_done_it_whole_or_not_at_all(string when)
    {
        // Made here because the folder has to outlive the first server and be opened by the
        // second.
        string folder = Directory.CreateTempSubdirectory("beaconry-server-").FullName;
        try
        {
            byte[] packet;
            TestClient client;
            // The block makes sure the first process is gone before another one opens the same
            // folder.
            using (ServerProcess first = await ServerProcess.Start(folder))
            {
                client = new(first.Address);
                await client.LoginGuest("device");
                packet = client.Packet(claim);
                using HttpResponseMessage armed = await client.PostJson("dev/faults", new() { ["exit"] = true, ["when"] = when });
                armed.EnsureSuccessStatusCode();
                await Assert.ThrowsAsync<HttpRequestException>(() => client.Post(packet));
                // The server has to end by itself, before Dispose would kill it.
                Assert.True(first.Ended(TimeSpan.FromSeconds(10)));
            }
            using ServerProcess second = await ServerProcess.Start(folder);
            // A new client with the old token: the session must have survived in the folder.
            TestClient back = new(second.Address) { Token = client.Token, Player = client.Player };
            Assert.Equal(when == Fault.Committed ? 1_005_000u : 1_000_000u, (await back.Ask<msg.PlayerResponse>(new msg.PlayerRequest())).Coin);

            // The repeated bytes pay now if the server died before the commit, and add nothing if
            // it died after. Both ways end at 1,005,000.
            await back.Send(packet);
            Assert.Equal(1_005_000u, back.Pushed<msg.PlayerResponse>().Coin);
            Assert.Equal(1_005_000u, (await back.Ask<msg.PlayerResponse>(new msg.PlayerRequest())).Coin);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public async Task A_refused_packet_undoes_the_messages_before_the_bad_one()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        // The first claim alone would pay; the second is refused, and the purse must stay at
        // 1,000,000.
        await client.Send(client.Packet(claim, new msg.ReceiveHourlyRewardRequest { Mode = 9 }));
        Assert.Equal(["netutils.ErrorResponse"], client.Names);
        Assert.Equal(1_000_000u, (await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest())).Coin);
    }

    static async Task<byte[]> Bytes(TestClient client, byte[] packet)
    {
        using HttpResponseMessage response = await client.Post(packet);
        return await response.Content.ReadAsByteArrayAsync();
    }

    /// <summary>The server as a program of its own.</summary>
    sealed class ServerProcess(Process process, string address) : IDisposable
    {
        public string Address => address;

        public static async Task<ServerProcess> Start(string folder)
        {
            // Port 0 lets the system choose a free port, so servers don't collide. The address can
            // only be learnt from the output.
            Process process = Process.Start(new ProcessStartInfo("dotnet",
                [typeof(GameServer).Assembly.Location, "--data", folder, "--port", "0", "--dev"]) { RedirectStandardOutput = true })!;
            // The address is the last word of the first line. A server that stays silent for 30
            // seconds fails the test.
            string? line = await process.StandardOutput.ReadLineAsync().WaitAsync(TimeSpan.FromSeconds(30));
            return new(process, line!.Split(' ')[^1]);
        }

        public bool Ended(TimeSpan limit) => process.WaitForExit(limit);

        public void Dispose()
        {
            process.Kill();
            process.Dispose();
        }
    }
}
