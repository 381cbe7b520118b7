/*
 * Tests the client's network layer against a WireServer that can spoil replies: batching, order,
 * retries, timeouts, refusals, restarts and what reaches the log. Tests queue Answers, Pushes or
 * Faults on the server, send through NetworkManager, and let frames run with Settle until all has
 * been exchanged. Listeners write answers and failures as text into heard, in order of arrival,
 * and count begun and ended attempts. Those are then compared with server.Asked, the requests that
 * really arrived.
 */
using Beaconry.Framework.Logging;
using Beaconry.Net.Rpc;
using Google.Protobuf;

namespace Beaconry.Net.Tests;

/// <summary>The client against a real server on this machine, over a line that fails in every way.</summary>
public sealed class NetworkTests : IDisposable
{
    readonly HeadlessHost host = new();
    readonly Game game;
    readonly WireServer server = new();
    readonly NetworkManager net;

    // What the app heard: routes of answers and pushes, begun and ended attempts, failures.
    readonly List<string> heard = [];
    readonly List<string> log = [];
    /// <summary>
    /// Counted per attempt, not per request: one retry makes two of each. They must end equal, or
    /// whatever waits for the end of an attempt would wait forever.
    /// </summary>
    int begun, ended;

    public NetworkTests()
    {
        game = new(host, AppContext.BaseDirectory) { Log = { Console = false } };
        game.Log.Written += (text, _, _) => log.Add(text);
        GlobalDispatcher.AddListener(EventName.NetEvent, (NetEventData data) => heard.Add($"{Name(data.Key)} {data.ResData}"));
        GlobalDispatcher.AddListener(EventName.NET_QUEST_BEGIN, () => begun++);
        GlobalDispatcher.AddListener(EventName.NET_QUEST_END, () => ended++);
        GlobalDispatcher.AddListener(EventName.NET_QUEST_FAILED, (int code, string text) => heard.Add($"failed {code} {text}"));
        net = new Node("Network").Add<NetworkManager>();
        net.SetUrl(server.Url);
        game.RunFrames(1);
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    /// <summary>
    /// Finds the static field of Protocol that holds this route and gives its name, so expectations
    /// can be written as text. A route held by no field, or by two, throws.
    /// </summary>
    static string Name(Proto route) =>
        typeof(Protocol).GetFields().Single(field => field.GetValue(null) == route).Name;

    void Spin(int theme = 1) => net.Send(Protocol.GateWay_Spin, new msg.SpinRequest { ThemeID = theme });

    void Settle() => game.RunFrames(20);

    /// <summary>Game time goes by while the server says nothing.</summary>
    void PassInSilence(float seconds)
    {
        // While WaitsForWorld is off, game time runs ahead without waiting for the server, so
        // seconds of silence cost hardly any real time. It must be on again before Settle, which
        // counts on replies arriving within its 20 frames.
        host.WaitsForWorld = false;
        game.Run(seconds);
        host.WaitsForWorld = true;
    }

    [Fact]
    public void A_request_goes_to_its_part_of_the_server_and_the_answer_to_its_route()
    {
        QVAccount.Instance.Session = new() { Ltid = "LT-7" };
        AmbientNetWork.Instance.SetPlayerID("42");
        AmbientNetWork.Instance.SetToken("key");
        server.Answers.Add(new msg.SpinResponse { Win = 5 });
        // Pushes travel with the reply to the first request, so both are heard right after the
        // spin's answer and before the other two.
        server.Pushes.Enqueue(new msg.PlayerResponse { Coin = 9 });
        server.Pushes.Enqueue(new msg.RewardResponse());

        Spin(theme: 60001);
        net.Send(Protocol.Login_Native, new msg.SystemSettingRequest());
        net.Send(Protocol.Debug_CommandSet);
        Settle();

        // Answers are routed by their own type: the setting request went out on Login_Native, yet
        // its answer is heard as GateWay_SystemSetting.
        Assert.Equal(
            ["GateWay_Spin { \"Win\": \"5\" }", "GateWay_Player { \"Coin\": \"9\" }", "Push_Reward { }",
             "GateWay_SystemSetting { }", "Debug_CommandSet { }", "Debug_Sets { }"], heard);
        // The route gives the first part of the path and the message type the last. A route sent
        // without a message still gets its request type.
        Assert.Equal(
            ["/gateway/auto/msg.SpinRequest", "/login/auto/msg.SystemSettingRequest", "/debug/auto/msg.CommandSetRequest"],
            server.Asked.Select(one => one.Path));
        Dictionary<string, string> headers = server.Asked[0].Headers;
        Assert.Equal(("42", "key", "LT-7", "1"), (headers["playerid"], headers["gametoken"], headers["ltid"], headers["x-lantrel-request-id"]));
        Assert.Equal("application/x-protobuf", headers["Content-Type"]);
        Assert.InRange(int.Parse(headers["tid"]), 0, 9999998);
        Assert.Equal((3, 3), (begun, ended));
    }

    [Fact]
    public void Messages_for_one_address_share_envelopes_of_ten()
    {
        for (int i = 1; i <= 12; i++)
            Spin(i);
        net.Send(Protocol.GateWay_Pick);
        // Goes to the same address as the first twelve, but may not join them across the Pick.
        // Twelve spins make envelopes of 10 and 2, then come the Pick and this one alone, so the
        // order of sending is kept.
        Spin(13);
        Settle();

        Assert.Equal([10, 2, 1, 1], server.Asked.Select(one => one.Packet.RawAny.Count));
        Assert.Equal([1, 2, 3, 4], server.Asked.Select(one => one.Packet.SequenceID));
        Assert.Equal(14, heard.Count);
    }

    /// <summary>
    /// Alters the first message in place and returns the same packet, so that a fault can be
    /// written as one expression.
    /// </summary>
    static netutils.RawPacket Change(netutils.RawPacket reply, Action<netutils.RawAny> change)
    {
        change(reply.RawAny[0]);
        return reply;
    }

    /// <summary>
    /// Each entry describes how the server spoils one reply; the theories receive the key and look
    /// the fault up here. Those with Hangs keep the line open, so the test itself must let time
    /// pass before the client gives up. The last three leave the envelope readable and damage just
    /// the message in it.
    /// </summary>
    static readonly Dictionary<string, LineFault> faults = new()
    {
        ["no answer at all"] = new(HasHead: false, Share: 0),
        ["half a reply"] = new(Share: 0.5),
        ["a page in place of the reply"] = new(Body: _ => "<html>Please log in to this network"u8.ToArray()),
        ["an empty reply"] = new(Body: _ => []),
        ["a busy server"] = new(Status: 503),
        ["silence"] = new(HasHead: false, Share: 0, Hangs: true),
        ["silence after half a reply"] = new(Share: 0.5, Hangs: true),
        ["the reply to another request"] = new(Body: reply => Change(reply, one => one.PassThrough = "earlier").ToByteArray()),
        ["an unreadable answer"] = new(Body: reply => Change(reply, one => one.Raw = ByteString.CopyFrom(0x0F)).ToByteArray()),
        ["an answer of an unknown type"] = new(Body: reply => Change(reply, one => one.Uri = "msg.Unknown").ToByteArray()),
    };

    public static TheoryData<string> Faults => [.. faults.Keys];

    [Theory]
    [MemberData(nameof(Faults))]
    public void After_a_fault_the_same_request_goes_out_again_and_is_answered_once(string fault)
    {
        server.Faults.Enqueue(faults[fault]);
        Spin();
        game.RunFrames(1);
        // Waits until the request has arrived, so that the silence which follows is counted
        // against an attempt really under way.
        server.WaitForRequests(1);
        if (faults[fault].Hangs)
            PassInSilence(5.1f);
        Settle();

        Assert.Equal(["GateWay_Spin { }"], heard);
        Assert.Equal(2, server.Asked.Length);
        // The repeat must be the same in body and request ID, so that the server can tell it from
        // a new spin.
        Assert.Equal(server.Asked[0].Body, server.Asked[1].Body);
        Assert.Equal(server.Asked[0].Headers["x-lantrel-request-id"], server.Asked[1].Headers["x-lantrel-request-id"]);
        Assert.Equal((2, 2), (begun, ended));
    }

    [Theory]
    [InlineData("a busy server", "failed 503 ServiceUnavailable")]
    [InlineData("silence", "failed 408 RequestTimeout")]
    [InlineData("silence after half a reply", "failed 408 RequestTimeout")]
    [InlineData("a page in place of the reply", "failed 200 UnknownError")]
    [InlineData("an empty reply", "failed 200 UnknownError")]
    public void After_three_faults_the_app_hears_of_it_and_all_waits_for_a_new_start(string fault, string failure)
    {
        for (int i = 1; i <= 3; i++)
            server.Faults.Enqueue(faults[fault]);
        Spin(1);
        game.RunFrames(1);
        // Queued behind the failing spin. It must neither go out once the spin has failed nor
        // survive the restart, so the server sees three requests and later a lone spin.
        net.Send(Protocol.GateWay_Pick);
        for (int i = 1; i <= 3; i++)
        {
            server.WaitForRequests(i);
            if (faults[fault].Hangs)
                PassInSilence(5.1f);
            // Goes on when the next attempt has begun or, after the third, when the failure is
            // heard; without the second condition the last round would never end.
            game.RunUntil(() => begun > i || heard.Count > 0);
        }
        Settle();

        // The app hears of the three faults once, with the reason of the failure. A reply that
        // arrives with status 200 but can not be read keeps the code 200 and is told as
        // UnknownError.
        Assert.Equal([failure], heard);
        Assert.Equal((3, 3), (begun, ended));
        Assert.Equal(3, server.Asked.Length);

        AmbientNetWork.Instance.Restart();
        Spin(2);
        Settle();
        Assert.Equal([failure, "GateWay_Spin { }"], heard);
        Assert.Equal("msg.SpinRequest", Assert.Single(server.Asked[^1].Packet.RawAny).Uri);
        Assert.Equal(4, server.Asked.Length);
    }

    [Fact]
    public void Nobody_at_the_address_is_a_failure_too()
    {
        // Closes the server before anything is sent. The test's own Dispose closes it again, so a
        // second call has to be harmless.
        server.Dispose();
        Spin();
        Settle();

        Assert.Equal(["failed 2 ConnectFailure"], heard);
    }

    [Fact]
    public void Without_a_network_a_request_fails_at_once()
    {
        host.NetworkReachable = false;
        net.SetUrl("http://192.0.2.1/");
        Spin();
        // No frame has run since the send, so the failure must be told within the call itself.
        Assert.Equal(["failed 0 NotReachable!"], heard);

        // The host still reports no network, yet an address on this machine is tried all the same.
        // The failed request is not sent after it: the server sees one.
        net.SetUrl(server.Url);
        Spin();
        Settle();
        Assert.Equal("GateWay_Spin { }", heard[^1]);
        Assert.Single(server.Asked);
    }

    [Fact]
    public void A_slow_answer_is_noted_once_and_still_comes()
    {
        server.Faults.Enqueue(new(Share: 0, HasHead: false, Hangs: true));
        Spin();
        game.RunFrames(1);
        server.WaitForRequests(1);
        PassInSilence(4);
        // Four seconds of silence leave a single note, written at the two-second mark; lines that
        // start with c_ are left out of the count.
        Assert.Equal("Request time out   Time : 00:00:02", Assert.Single(log, line => !line.StartsWith("c_")));

        // Makes 5.1 s in all, which ends the hanging attempt. The fault is used up by then, so the
        // next attempt brings the answer.
        PassInSilence(1.1f);
        Settle();
        Assert.Equal(["GateWay_Spin { }"], heard);
    }

    [Theory]
    [InlineData(false, "failed 1004 token", "GateWay_Player { }")]
    [InlineData(true, "GateWay_Player { }")]
    public void A_refusal_reaches_the_app_unless_it_belongs_to_the_game(bool logic, params string[] expected)
    {
        server.Answers.Add(new netutils.ErrorResponse { Code = 1004, Message = "token", LogicException = logic });
        server.Pushes.Enqueue(new msg.PlayerResponse());
        // As the app does it: in the middle of the reply.
        GlobalDispatcher.AddListener(EventName.NET_QUEST_FAILED, (int _, string _) => AmbientNetWork.Instance.Restart());
        Spin();
        Settle();
        // With LogicException set, the refusal belongs to the game and no failure is told. In both
        // cases the push in the same reply still arrives, even though the listener restarts the
        // network before it is handed out.
        Assert.Equal(expected, heard);
        // A refusal is a proper reply, so it is not tried again.
        Assert.Equal((1, 1), (begun, ended));

        server.Answers.Clear();
        Spin();
        Settle();
        Assert.Equal([.. expected, "GateWay_Spin { }"], heard);
        Assert.Equal(2, server.Asked.Length);
    }

    [Fact]
    public void A_restart_forgets_what_was_asked_before_it()
    {
        Spin(1);
        host.WaitsForWorld = false;
        game.RunFrames(1);
        server.WaitForRequests(1);
        // Time for the reply to come to the door, which opens with the next frame.
        Thread.Sleep(50);
        net.Send(Protocol.GateWay_Pick);
        // The reply to the first spin is probably waiting and the Pick is still queued; the
        // restart has to drop both. So one answer is heard although two spins were asked, and the
        // server never sees the Pick.
        AmbientNetWork.Instance.Restart();
        host.WaitsForWorld = true;
        Spin(2);
        Settle();

        Assert.Equal(["GateWay_Spin { }"], heard);
        // The forgotten attempt counts as ended too, so begun and ended still match.
        Assert.Equal((2, 2), (begun, ended));
        Assert.Empty(net.Awaited);
        Assert.Equal([1, 2], server.Asked.Select(one => msg.SpinRequest.Parser.ParseFrom(one.Packet.RawAny[0].Raw).ThemeID));
    }

    [Fact]
    public void A_doubled_answer_counts_once_and_a_broken_listener_loses_nothing_else()
    {
        // Two encoded protobuf messages in a row read as one whose repeated fields are joined, so
        // the packet holds each answer twice. The second copy finds no request waiting and must be
        // dropped.
        server.Faults.Enqueue(new(Body: reply => [.. reply.ToByteArray(), .. reply.ToByteArray()]));
        // Throws for both spins after the first listener has noted them. The exception has to end
        // in the log and not stop the answer that follows.
        GlobalDispatcher.AddListener(EventName.NetEvent, (NetEventData data) =>
        {
            if (data.Key == Protocol.GateWay_Spin)
                throw new InvalidDataException("broken listener");
        });
        Spin(1);
        Spin(2);
        Settle();

        Assert.Equal(["GateWay_Spin { }", "GateWay_Spin { }"], heard);
        Assert.Contains(log, line => line.Contains("broken listener"));
    }

    [Fact]
    public void A_request_that_failed_for_good_can_be_sent_once_more_by_hand()
    {
        ProtokitHttpClient client = ProtokitHttpClient.Instance;
        var answers = new List<IMessage>();
        // With no retries allowed, the one fault is enough to make the request fail for good.
        client.MaxRetry = 0;
        server.Faults.Enqueue(faults["a busy server"]);
        client.PostRequestMsg(server.Url + "gateway/auto/msg.SpinRequest", new msg.SpinRequest { ThemeID = 3 }, answers.Add);
        // Retry refuses while the request is under way, agrees once after it has failed, and
        // refuses again while the repeat runs and after it has been answered.
        Assert.False(client.Retry());
        Settle();
        Assert.Empty(answers);

        Assert.True(client.Retry());
        Assert.False(client.Retry());
        Settle();
        Assert.Single(answers);
        Assert.Equal(server.Asked[0].Body, server.Asked[1].Body);
        Assert.False(client.Retry());
    }

    [Fact]
    public void A_routine_may_look_after_an_attempt_and_its_end_is_a_failed_one()
    {
        var host = new Node("Host").Add<Label>();
        // From here an attempt is looked after by a routine on this label's node, so it lives no
        // longer than the node does.
        ProtokitHttpClient.Instance.SwitchSchemeLumbraWebRequest(host);
        Spin(1);
        Settle();
        Assert.Equal(["GateWay_Spin { }"], heard);

        server.Faults.Enqueue(faults["silence"]);
        Spin(2);
        game.RunFrames(1);
        server.WaitForRequests(2);
        // Ends the routine in the middle of the silent attempt. The request must not be lost with
        // it: after the switch back, the attempt counts as failed and the next one is answered.
        host.Node.Destroy();
        ProtokitHttpClient.Instance.SwitchSchemeHttpClient();
        PassInSilence(5.1f);
        Settle();
        Assert.Equal(["GateWay_Spin { }", "GateWay_Spin { }"], heard);
    }

    [Fact]
    public void What_opens_an_account_stands_in_no_log()
    {
        var lines = new Lines();
        LoggerManager.SetCurrentLoggerProvider(lines);
        // The quotes inside the token would cut short a search that takes the value to end at the
        // first quote, and leave the rest in the log.
        server.Answers.Add(new msg.LoginResponse { Token = "secret \"1\"", RefreshToken = "secret 2", PlayerID = 77 });
        net.Send(Protocol.Login_Native, new msg.LoginLantrelRequest { SessionKey = "secret 3", ExtInfo = { ["email"] = "secret@4" }, LtID = "LT-7" });
        Settle();

        // LT-7 and 77 must still be there: they prove that both messages were logged, so the
        // missing secrets were really left out.
        Assert.Contains(lines, line => line.Contains("LT-7"));
        Assert.Contains(lines, line => line.Contains("77"));
        Assert.DoesNotContain(lines.Concat(log), line => line.Contains("secret"));
    }

    /// <summary>
    /// Logger, provider and list in one: whatever name asks for a logger gets this object, so all
    /// levels write into a single list in order.
    /// </summary>
    sealed class Lines : List<string>, ILogger, ILoggerProvider
    {
        public ILogger GetLogger(string name) => this;
        public void Shutdown() { }
        public void Debug(object? message) => Add($"{message}");
        public void Info(object? message) => Add($"{message}");
        public void InfoFormat(string format, params object?[] args) => Add(string.Format(format, args));
        public void Warn(object? message) => Add($"{message}");
        public void Error(object? message) => Add($"{message}");
        public void Fatal(object? message) => Add($"{message}");
    }
}
