/*
 * Runs the client against the real GameServer over local HTTP and checks that a bonus is paid once
 * even when its first reply is spoilt, and that a request without a token is refused. LogIn gets a
 * session from the platform address, logs in with it and stores player ID and token for later
 * requests. Answers gather in heard and failure codes in failures, both filled by listeners while
 * frames run.
 */
using System.Text;
using System.Text.Json.Nodes;
using Beaconry.Server;
using Beaconry.Server.Transport;

namespace Beaconry.Net.Tests;

/// <summary>The client and the game's own server: both ends of one wire.</summary>
public sealed class GameServerTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), AppContext.BaseDirectory) { Log = { Console = false } };
    readonly GameServer server;
    readonly List<NetEventData> heard = [];
    readonly List<string> failures = [];

    public GameServerTests()
    {
        var options = new ServerOptions { DataFolder = game.Host.DataFolder, Clock = game.Clock, Seed = 1 };
        // Starts the server on the thread pool, so its continuations do not need this thread,
        // which is blocked on Result.
        server = Task.Run(() => GameServer.Start(options)).Result;
        GlobalDispatcher.AddListener(EventName.NetEvent, (NetEventData data) => heard.Add(data));
        GlobalDispatcher.AddListener(EventName.NET_QUEST_FAILED, (int code, string _) => failures.Add($"{code}"));
        new Node("Network").Add<NetworkManager>().SetUrl(server.Address);
        game.RunFrames(1);
    }

    public void Dispose()
    {
        // The order matters: the client stops first, then the server, and the folder goes last
        // because the server keeps its data there.
        game.Dispose();
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        Directory.Delete(game.Host.DataFolder, recursive: true);
    }

    /// <summary>
    /// Demands exactly one answer of the type; none or two make it throw, so each use also checks
    /// against doubled answers.
    /// </summary>
    T Heard<T>() where T : class => heard.Select(data => data.ResData).OfType<T>().Single();

    void LogIn()
    {
        using var http = new HttpClient();
        var guest = new StringContent("""{"type": 0, "device": "here"}""", Encoding.UTF8, "application/json");
        string answer = Task.Run(async () => await (await http.PostAsync(server.Address + "platform/login", guest)).Content.ReadAsStringAsync()).Result;
        // The session is a JSON text inside the JSON answer, so it has to be parsed a second time.
        JsonNode session = JsonNode.Parse(JsonNode.Parse(answer)!["session"]!.GetValue<string>())!;
        NetworkManager.Instance.Send(Protocol.Login_Native, new msg.LoginLantrelRequest
        {
            SessionKey = session["session_key"]!.GetValue<string>(),
            LtID = session["ltid"]!.GetValue<string>(),
        });
        game.RunFrames(3);
        var login = Heard<msg.LoginResponse>();
        // Without these two, later requests would carry no identity and be refused, as the last
        // test shows.
        AmbientNetWork.Instance.SetPlayerID($"{login.PlayerID}");
        AmbientNetWork.Instance.SetToken(login.Token);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("drop")]
    [InlineData("500")]
    [InlineData("garbage")]
    [InlineData("empty")]
    [InlineData("noReply")]
    [InlineData("otherSequence")]
    [InlineData("unknownUri")]
    public void A_bonus_is_paid_and_told_once_whatever_becomes_of_the_first_reply(string? fault)
    {
        LogIn();
        ulong before = Heard<msg.LoginResponse>().Player.Coin;
        // Drops the answers to the login, so that Heard and Assert.Single count just what the
        // bonus brings.
        heard.Clear();
        if (fault != null)
        {
            bool isBody = fault is not ("drop" or "500");
            // The fault strikes once the server has committed the bonus, so the client's second
            // attempt asks for something already paid. "drop" cuts the reply, "500" replaces its
            // status, and the other names go to the server as the kind of body to send.
            server.Faults.Add(new() { When = Fault.Committed, Drop = fault == "drop", Status = fault == "500" ? 500 : 0, Body = isBody ? fault : null });
        }

        NetworkManager.Instance.Send(Protocol.HarvestReward, new msg.ReceiveHourlyRewardRequest { Mode = 1 });
        game.RunFrames(10);

        Assert.Single(heard, data => data.Key == Protocol.HarvestReward);
        ulong bonus = Heard<msg.RewardResponse>().Rewards.Single().Value;
        Assert.True(bonus > 0);
        // The balance pushed to the client must be higher by one bonus; paying again on the second
        // attempt would make it two.
        Assert.Equal(before + bonus, Heard<msg.PlayerResponse>().Coin);
        Assert.Empty(failures);
    }

    [Fact]
    public void Without_a_token_the_server_refuses()
    {
        NetworkManager.Instance.Send(Protocol.GateWay_ProfileInfo);
        game.RunFrames(3);

        // The refusal arrives as code 1004 through the failure event, and nothing is heard as an
        // answer.
        Assert.Equal(["1004"], failures);
        Assert.Empty(heard);
    }
}
