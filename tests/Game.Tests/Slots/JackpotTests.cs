/*
 * Feeds jackpot data through a spin record and checks the numbers on a meter with three levels.
 * Sent stores the record, sets the bet and runs the sync task; from then on the meter counts by
 * itself while the clock runs. Server levels start at 1, whereas the labels in Shown are indexed
 * from 0.
 */
using Beaconry.Slots;
using Beaconry.Ui;

namespace Beaconry.Tests.Slots;

public sealed class JackpotTests : IDisposable
{
    /// <summary>
    /// Seconds by which the shown growth lags behind the start time: a jackpot begun this long ago
    /// still shows its startup value.
    /// </summary>
    const int Delay = 3;

    readonly WinStage stage = new();
    readonly Jackpot meter;

    public JackpotTests()
    {
        stage.Window.Node.Add<JackpotSync>();
        meter = new Node("Jackpots", stage.Window.Node).Add<Jackpot>();
        for (int i = 0; i < 3; i++)
        {
            Node text = new($"Level{i}", meter.Node);
            text.Add<Label>();
            meter.Levels.Add(new() { text = text.Add<TextRolling>() });
        }
    }

    public void Dispose() => stage.Dispose();

    void Sent(params ReadOnlySpan<msg.JackpotContext> jackpots)
    {
        var all = new msg.JackpotContexts();
        foreach (msg.JackpotContext jackpot in jackpots)
            all.JackpotContext[jackpot.Level] = jackpot;
        stage.Spun("1 1 1 1 1 1 1 1 1 1 1 1 1 1 1", new msg.SpinRecord { Context = { new msg.Context { JackpotContexts = all } } });
        Services.slotService.BetMultiplier = 5;
        stage.Start(new SyncJackpotServerData());
    }

    /// <summary>
    /// With the bet multiplier 5 this starts at 500 and grows by 10 a second, falling back after 6
    /// s and then after 8 s. Ten seconds past the delay are 4 s into the second interval: 500 + 40
    /// = 540.
    /// </summary>
    static msg.JackpotContext Begun(int secondsAgo, int level = 1, ulong startup = 100) => new()
    {
        Level = level, Startup = startup, GrowPerSec = 2, ResetIntervals = { 6, 8 }, StartTime = Services.ServerTime - secondsAgo,
    };

    string[] Shown => [.. meter.Levels.Select(level => level.text.text?.Text ?? "")];

    [Theory]
    [InlineData(Delay + 2, 520)] // within the first interval
    [InlineData(Delay + 10, 540)] // four seconds into the second
    [InlineData(Delay + 28, 500)] // two whole rounds
    [InlineData(Delay + 14, 500)] // exactly one round
    [InlineData(0, 470)] // the client's clock runs behind
    public void It_grows_and_falls_back_in_turns(int secondsAgo, int shown)
    {
        Sent(Begun(secondsAgo));
        Assert.InRange(int.Parse(Shown[0]), shown, shown + 2);
        stage.Run(1);
        Assert.InRange(int.Parse(Shown[0]), shown + 9, shown + 12);
    }

    [Fact]
    public void While_one_is_presented_its_number_stands_still()
    {
        Sent(Begun(Delay), Begun(Delay, 2, 1000));
        // Index 1 is the second label, that of level 2. It holds 777 while level 1 goes on
        // growing; the third level got no data and stays blank.
        meter.SetJackpotCoin(1, 777);
        stage.Run(2);
        Assert.Equal("777", Shown[1]);
        Assert.NotEqual("500", Shown[0]);
        Assert.Equal("", Shown[2]);

        meter.Pause = true;
        // Resuming has no visible effect until the pause is lifted as well.
        meter.ResumeSync();
        stage.Run(1);
        Assert.Equal("777", Shown[1]);
        meter.Pause = false;
        stage.Run(0.1f);
        Assert.StartsWith("50", Shown[1]);
    }

    [Fact]
    public void A_higher_bet_shows_a_higher_jackpot_and_none_is_below_nothing()
    {
        // Level 2 begins 1000 s in the future, so its growth is far below zero and the number
        // stops at 0.
        Sent(Begun(Delay), Begun(-1000, 2));
        // The bet changes after the sync, and the meter follows without new data: 100 times 10.
        Services.slotService.BetMultiplier = 10;
        stage.Run(0.1f);
        Assert.StartsWith("100", Shown[0]);
        Assert.Equal("0", Shown[1]);
    }
}
