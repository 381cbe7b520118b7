using Beaconry.Slots.Runtime;
using Google.Protobuf;

namespace Beaconry.Slots.Tests;

/// <summary>
/// A client without any scene that hears replies about machines as if a server had sent them. Ends with a failure when
/// something was logged as a warning or an error that the test did not take from <see cref="Errors"/>.
/// </summary>
public sealed class SlotReplies : IDisposable
{
    public SlotReplies()
    {
        Game = new(new HeadlessHost(), AppContext.BaseDirectory) { Log = { Console = false } };
        Game.Log.Written += (text, _, level) =>
        {
            if (level != LogLevel.Log)
                Errors.Add(text);
        };
        Slots = Services.slotService;
    }

    public Game Game { get; }
    public SlotsService Slots { get; }
    public List<string> Errors { get; } = [];

    public void Hear(Proto route, IMessage reply) => GlobalDispatcher.DispatchNetEvent(new(route, reply));

    public void Enter(ulong[] multipliers, ulong lastMultiplier = 0, Action<msg.ThemeEntryResponse>? more = null)
    {
        var reply = new msg.ThemeEntryResponse { Status = new() { BetMultiplier = lastMultiplier }, Config = new() { MinBet = 100, BetMultipliers = { multipliers } } };
        more?.Invoke(reply);
        Slots.CurThemeTable = new() { ID = 60001 };
        Hear(Protocol.GateWay_ThemeEntry, reply);
    }

    public void Spun(params ReadOnlySpan<msg.SpinRecord> records)
    {
        var reply = new msg.SpinResponse { NextStage = msg.ThemeStage.Types.Stage.Base };
        foreach (msg.SpinRecord record in records)
        {
            reply.SpinRecord.Add(record);
            reply.Win += record.Win;
        }
        Hear(Protocol.GateWay_Spin, reply);
    }

    public void Dispose()
    {
        Game.Dispose();
        Assert.Empty(Errors);
    }
}
