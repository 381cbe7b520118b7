/*
 * Sends packets and JSON to a server under test and carries the session from call to call.
 * Platform stores Ltid and SessionKey, LoginGame trades them for Token and Player, and Post puts
 * those two into the headers of what it sends. Ask and Refused build a packet, hand it to Send and
 * read the answer; Pushed looks again at the answer already there. Send replaces Reply and Names,
 * while Post and PostJson leave them alone and return the bare response.
 */
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json.Nodes;
using Google.Protobuf;

namespace Server.Tests;

/// <summary>Speaks to the server as the game does, over HTTP, and keeps what the last reply brought.</summary>
sealed class TestClient(string address)
{
    static readonly HttpClient http = new();

    /// <summary>
    /// Number of the packet built last. Packet raises it before use, so a new client's first packet
    /// carries 1.
    /// </summary>
    int sequence;

    public string Token { get; set; } = "";
    public ulong Player { get; set; }
    public msg.LoginResponse Login { get; private set; } = new();

    /// <summary>What the platform said at the last login, with its session text opened.</summary>
    public string Ltid { get; private set; } = "";
    public string SessionKey { get; private set; } = "";

    /// <summary>Names of all messages of the last reply, in order.</summary>
    public List<string> Names { get; private set; } = [];
    public netutils.RawPacket Reply { get; private set; } = new();

    public async Task<JsonObject> Platform(string operation, JsonObject request)
    {
        using HttpResponseMessage response = await PostJson($"platform/{operation}", request);
        response.EnsureSuccessStatusCode();
        JsonObject answer = JsonNode.Parse(await response.Content.ReadAsStringAsync())!.AsObject();
        // An answer without a session leaves the earlier pair in place. The session is JSON
        // wrapped in a JSON string, so it has to be parsed a second time.
        if (answer["session"] is { } text)
        {
            JsonNode session = JsonNode.Parse(text.GetValue<string>())!;
            Ltid = session["ltid"]!.GetValue<string>();
            SessionKey = session["session_key"]!.GetValue<string>();
        }
        return answer;
    }

    /// <summary>
    /// The path is joined on as it stands, so the address must end with a slash. The status stays
    /// unchecked, which lets tests look at refusals.
    /// </summary>
    public Task<HttpResponseMessage> PostJson(string path, JsonObject request) =>
        http.PostAsync(address + path, new StringContent(request.ToJsonString(), Encoding.UTF8, "application/json"));

    public async Task LoginGuest(string device)
    {
        await Platform("login", new() { ["type"] = 0, ["device"] = device });
        await LoginGame();
    }

    /// <summary>
    /// Needs the pair that Platform stored, and can be called again by itself to fetch the player's
    /// present state. The request still travels with the old Token and Player, empty and 0 on a new
    /// client.
    /// </summary>
    public async Task LoginGame()
    {
        Login = await Ask<msg.LoginResponse>(new msg.LoginLantrelRequest { SessionKey = SessionKey, LtID = Ltid });
        Token = Login.Token;
        Player = Login.PlayerID;
    }

    public async Task<T> Ask<T>(IMessage request) where T : IMessage<T>, new() => Read<T>(await Send(Packet(request)));

    /// <summary>The code of the error that is the only answer.</summary>
    public async Task<int> Refused(IMessage request)
    {
        netutils.RawPacket reply = await Send(Packet(request));
        Assert.Equal(["netutils.ErrorResponse"], Names);
        return netutils.ErrorResponse.Parser.ParseFrom(reply.RawAny[0].Raw).Code;
    }

    /// <summary>The last reply's message of this type.</summary>
    public T Pushed<T>() where T : IMessage<T>, new() => Read<T>(Reply);

    /// <summary>
    /// The number rises with each packet built, not with each sending. To repeat a request, keep
    /// the bytes and send them again.
    /// </summary>
    public byte[] Packet(params IReadOnlyList<IMessage> requests)
    {
        netutils.RawPacket packet = new() { Version = 1, SequenceID = ++sequence };
        foreach (IMessage request in requests)
            packet.RawAny.Add(new netutils.RawAny
                { Uri = request.Descriptor.FullName, Raw = request.ToByteString(), PassThrough = $"{Guid.NewGuid()}_{sequence}" });
        return packet.ToByteArray();
    }

    public async Task<netutils.RawPacket> Send(byte[] packet)
    {
        using HttpResponseMessage response = await Post(packet);
        response.EnsureSuccessStatusCode();
        Reply = netutils.RawPacket.Parser.ParseFrom(await response.Content.ReadAsByteArrayAsync());
        Names = [.. Reply.RawAny.Select(any => any.Uri)];
        return Reply;
    }

    public Task<HttpResponseMessage> Post(byte[] packet, string type = "application/x-protobuf", string group = "gateway", string? host = null)
    {
        HttpRequestMessage request = new(HttpMethod.Post, $"{address}{group}/auto/any") { Content = new ByteArrayContent(packet) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue(type);
        request.Headers.Add("gametoken", Token);
        request.Headers.Add("playerid", Player.ToString());
        // Null leaves the header to HttpClient, which takes it from the address.
        request.Headers.Host = host;
        return http.SendAsync(request);
    }

    public static Task<string> Get(string url) => http.GetStringAsync(url);

    static T Read<T>(netutils.RawPacket packet) where T : IMessage<T>, new()
    {
        T message = new();
        // The empty message supplies the full name to look for; if several match, the first one
        // counts.
        netutils.RawAny? any = packet.RawAny.FirstOrDefault(any => any.Uri == message.Descriptor.FullName);
        Assert.True(any != null, $"no {message.Descriptor.FullName} among {string.Join(", ", packet.RawAny.Select(any => any.Uri))}");
        message.MergeFrom(any.Raw);
        return message;
    }
}
