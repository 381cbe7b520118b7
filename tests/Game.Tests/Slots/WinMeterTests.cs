/*
 * Runs the actions that roll up the win and balance meters and checks the numbers, music, coin
 * effects and waiting times around them. The constructor answers the questions the actions put to
 * the app, and most answers write a line into the list said, so a test compares one text for what
 * was asked and in which order. No real meter runs: the answer to AnimateWinMeter keeps the
 * action's callback in complete, and a test calls that to end the roll. Won sets up the records
 * and comes before the action is started.
 */
using Beaconry.Lobby;
using Beaconry.Slots;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Tests.Slots;

public sealed class WinMeterTests : IDisposable
{
    readonly WinStage stage = new();
    readonly WinMeterEffController jets;
    readonly Particles small, large;
    readonly SoundClip tune, ending;
    readonly List<string> said = [];
    /// <summary>
    /// The callback handed over with the latest AnimateWinMeter question. It is null until an
    /// action has asked, so a test must start one before calling it.
    /// </summary>
    Action<bool, string>? complete;
    Action? slam;

    public WinMeterTests()
    {
        // Both effects start inactive, so one found active later was switched on by the
        // controller.
        Node effects = new("Effects", stage.Window.Node);
        (small, large) = (new Node("Small", effects) { Active = false }.Add<Particles>(), new Node("Large", effects) { Active = false }.Add<Particles>());
        // The keys 0 and 5 match the BetRatio of the two levels below. A win of 620 is 6.2 bets
        // and lights the large effect, the one that also has sound.
        jets = effects.Add<WinMeterEffController>();
        (jets.efObjs, jets.playAudio, jets.audioSource) = (new() { [0] = small, [5] = large }, new() { [0] = false, [5] = true }, effects.Add<Speaker>());
        (tune, ending) = (Sound("win-roll"), Sound("count-up-end"));
        stage.Sounds.WinMeterAudioSettings = new()
        {
            isLoop = true, WinMeterAudioSettingsMap = new() { [0] = new() { MainClip = new() { Clip = tune }, TermClip = new() { Clip = ending }, BackGroundDucking = 0.4f } },
        };

        // The curve reaches its full value at second 2, and that is where the "in 2" of the
        // balance roll comes from.
        var level = new MeterRollUpSettings.LevelInfo { BetRatio = 0, ValueCurve = new Curve { Keys = { new(0, 0, 0, 0), new(2, 1, 0, 0) } } };
        var higher = new MeterRollUpSettings.LevelInfo { BetRatio = 5, ValueCurve = level.ValueCurve };
        Answer(nameof(ISlotsToApp.GetWinCelebrationSetting), _ => new AppBigWinSettings { hugeWinDelay = 1, hugeWinRollupDuration = 4, megaWinRollupDuration = 6 });
        // Below 0.1 bets there is no level at all; from 5 bets on it is the higher one. The
        // argument has to be a boxed double, or the cast throws.
        Answer(nameof(ISlotsToApp.GetMeterRollUpSettingInfo), args => (double)args[1]! >= 5 ? higher : (double)args[1]! >= 0.1 ? level : null);
        Answer(nameof(ISlotsToApp.GetMeterRollUpCoinJetAudio), _ => new Audio { Clip = tune });
        Answer(nameof(ISlotsToApp.GetWinMeterEffController), _ => jets);
        Answer(nameof(ISlotsToApp.RollupBalanceMeter), args => Say($"balance +{args[0]} in {args[1]}"));
        Answer(nameof(ISlotsToApp.SlamBalanceMeter), _ => Say("balance stands"));
        Answer(nameof(ISlotsToApp.AnimateWinMeter), args =>
        {
            Say($"win +{args[2]} to {((Func<ulong, string>)args[4]!)((ulong)args[3]!)}");
            complete = (Action<bool, string>?)args[5];
            // The field is read when the slam happens, so it ends the latest roll and not the one
            // that was current when this was created.
            slam = () => complete!(true, "");
            // From ten bets on the answer is null, which leaves the action nothing to hurry the
            // roll with.
            return (float)args[1]! >= 10 ? null : new AnimateWinMeterSlamAction(slam);
        });
        // Going on to the next stage is noted in the same list, which puts it in order with what
        // the meters were asked.
        SlotsEventDispatcher.AddListener<Stage>(SlotsEvents.ANIMATE_WINMETER, next => said.Add($"on to {next}"));
    }

    public void Dispose() => stage.Dispose();

    SoundClip Sound(string name)
    {
        Loading<SoundClip> load = stage.Game.Assets.Load<SoundClip>("sounds/" + name);
        // The result is taken only after the game has run until the load is done.
        stage.Game.RunUntil(() => load.IsDone);
        return load.Result!;
    }

    /// <summary>
    /// A later answer to the same question replaces the earlier one, so a test can override what
    /// the constructor set.
    /// </summary>
    void Answer(string question, Func<object?[], object?> answer) => stage.Hud.Answers[question] = answer;

    /// <summary>
    /// Returns null so that noting a question can serve as the answer to it.
    /// </summary>
    object? Say(string what)
    {
        said.Add(what);
        return null;
    }

    /// <summary>
    /// Reading empties the list, so each check sees what was noted since the last one. Reading it
    /// twice in a row gives an empty text the second time.
    /// </summary>
    string Said
    {
        get
        {
            string all = string.Join(", ", said);
            said.Clear();
            return all;
        }
    }

    Speaker Source => stage.Window.rollupController.AudioSource;

    void Won(params ReadOnlySpan<ulong> wins)
    {
        var records = new msg.SpinRecord[wins.Length];
        for (int i = 0; i < wins.Length; i++)
            records[i] = new() { Win = wins[i], Outcome = { WinStage.Line(0, 3, wins[i]) } };
        // The win of the bet starts from 0 again, or several calls in one test could add up.
        Services.slotService.SingleBetWin = 0;
        stage.Spun("1 1 1 1 1 1 1 1 1 1 1 1 1 1 1", records);
    }

    [Fact]
    public void A_win_rolls_up_with_its_music_and_coins()
    {
        Won(1234);
        stage.Start(new AnimateWinMeter { BalanceMeter = false });
        Assert.Equal("win +1234 to 1,234", Said);
        // Twelve bets are a big win: nothing but the celebration.
        Assert.False(large.Node.Active);
        complete!(false, "");

        Won(620);
        stage.Start(new AnimateWinMeter());
        // The first two entries come from completing the roll before; the new roll begins with
        // "win +620".
        Assert.Equal("balance stands, on to Base, win +620 to 620, balance +620 in 2", Said);
        Assert.True(large.Node.Active && !small.Node.Active && jets.audioSource!.IsPlaying);
        Assert.Equal((tune, true, true), (Source.Clip, Source.IsPlaying, Source.Loop));
        stage.Run(0.3f);
        Assert.Equal(0.4f, stage.Stage.music!.AudioSourceVolume, 0.01f);

        complete!(false, "620");
        Assert.Equal("balance stands, on to Base", Said);
        // At the end the closing sound replaces the looping tune and the coin sound stops, but the
        // coins themselves go on.
        Assert.Equal((ending, false, false), (Source.Clip, Source.Loop, jets.audioSource.IsPlaying));
        stage.Run(1);
        Assert.Equal((1, "Done", true), (stage.Stage.music.AudioSourceVolume, stage.State, large.Node.Active));
        // The coins are still there one second after the end and gone after 2.2.
        stage.Run(1.2f);
        Assert.False(large.Node.Active);
    }

    [Fact]
    public void The_coins_end_also_when_the_player_leaves_the_machine_during_the_roll()
    {
        Won(620);
        stage.Start(new AnimateWinMeter());
        // The machine is left before the roll completes, so the coins have to go away without the
        // window's help.
        stage.Window.Exit();
        complete!(false, "620");
        Assert.True(large.Node.Active);
        stage.Run(2.1f);
        Assert.False(large.Node.Active);
    }

    [Theory]
    [InlineData(1000, "balance +1000 in 5", 0)]
    [InlineData(3990, "balance +3990 in 4", 1)]
    [InlineData(4000, "balance +4000 in 6", 0)]
    public void A_big_win_rolls_the_balance_as_long_as_it_is_celebrated(ulong win, string balance, float delay)
    {
        Won(win);
        stage.Start(new AnimateWinMeter());
        if (delay > 0)
        {
            // During the delay the balance has not been asked for yet. This read also empties the
            // list, so the check below sees the balance alone.
            Assert.StartsWith("win", Said);
            stage.Run(delay + 0.05f);
        }
        Assert.EndsWith(balance, Said);
        // These wins are ten bets or more, so there is no slam action and the button changes
        // nothing. The mask stays until the roll completes.
        stage.Hud.Press();
        Assert.Equal("", Said);
        Assert.True(stage.Reels.blackMask!.Enabled);
        complete!(false, "");
        Assert.False(stage.Reels.blackMask.Enabled);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_spin_button_and_a_new_bet_hurry_the_roll_once(bool byButton)
    {
        Won(300);
        stage.Start(new AnimateWinMeter());
        _ = Said;
        for (int i = 0; i < 2; i++)
        {
            if (byButton)
                stage.Hud.Press();
            else
                SlotsEventDispatcher.Dispatch(SlotsEvents.BET_CHANGE);
        }
        // The roll was hurried twice, yet the entries appear once: the second time must have no
        // effect.
        Assert.Equal("balance stands, on to Base", Said);
    }

    [Fact]
    public void Only_the_last_record_leads_on_and_whoever_waits_is_always_called()
    {
        Won(0, 0);
        int called = 0;
        AnimateWinMeter meter = stage.Start(new AnimateWinMeter());
        // The first of two records has no win to roll and must not lead on, so nothing is noted
        // and the action is done at once.
        Assert.Equal(("", "Done"), (Said, stage.State));
        Services.slotService.NextSpinRecord();
        meter.Execute(0, 0, () => called++);
        Assert.Equal(("on to Base", 1), (Said, called));

        // Five coins are 0.05 bets, too little for any level: nothing rolls, but the callback
        // still comes.
        meter.Execute(5, 5, () => called++);
        Assert.Equal(("on to Base", 2), (Said, called));
        // Without audio settings the action reports an error and shows no coins, yet it still
        // leads on and calls back.
        stage.Sounds.WinMeterAudioSettings.WinMeterAudioSettingsMap.Clear();
        meter.Execute(50, 50, () => called++);
        Assert.Equal(("on to Base", 3), (Said, called));
        Assert.False(small.Node.Active);
        Assert.Contains("doesn't contain a win meter audio", stage.Errors[0]);
        stage.Errors.Clear();
    }

    [Fact]
    public void An_ending_inside_the_tune_is_reached_by_a_jump()
    {
        WinMeterLevelAudioSettings sound = stage.Sounds.WinMeterAudioSettings.WinMeterAudioSettingsMap[0];
        (sound.TermBakedIn, sound.TermStartTime, sound.StartTimeOffset) = (true, 4.5f, 1);
        Won(300);
        stage.Start(new AnimateWinMeter());
        Assert.Equal(1, Source.Time, 0.05f);
        // The tune holds its own ending, so hurrying jumps to second 4.5 of the same clip and does
        // not change to the ending clip.
        stage.Hud.Press();
        Assert.Equal((tune, 4.5f, true), (Source.Clip, Source.Time, Source.IsPlaying));
    }

    [Fact]
    public void The_older_roll_takes_the_level_above_the_ratio()
    {
        stage.Stage.slotsSettings!.rollupSettings.ThresholdMap = new()
        {
            [5] = new() { Duration = 1 }, [10] = new() { Duration = 2, WinTune = tune, clipEndTime = 3 }, [20] = new() { Duration = 4, WinTune = tune },
        };
        Answer(nameof(ISlotsToApp.RollupWinMeter), args => Say($"win +{args[0]} in {args[1]}"));
        // Seven bets lie between the levels 5 and 10, and the level above counts: the roll takes 2
        // seconds, not 1.
        Won(700);
        stage.Start(new MeterRollup());
        Assert.Equal("balance +700 in 2, win +700 in 2", Said);
        stage.Run(1.1f);
        Assert.Equal(0.2f, stage.Stage.music!.AudioSourceVolume, 0.01f);
        stage.Hud.Press();
        // Hurrying moves the tune to its clipEndTime; the roll itself still needs its 2 seconds.
        Assert.Equal(3, Source.Time);
        stage.Run(1.1f);
        Assert.Equal(("Done", 1), (stage.State, stage.Stage.music.AudioSourceVolume));

        _ = Said;
        // Ten bets are exactly a level, and still the next one, 20, is taken with its 4 seconds.
        Won(1000);
        stage.Start(new PostRollup());
        Assert.Equal("balance +1000 in 4", Said);
        stage.Run(4.1f);
        Assert.Equal("Done", stage.State);

        // With no levels left there is nothing to roll, and the action is done at once.
        stage.Stage.slotsSettings.rollupSettings.ThresholdMap.Clear();
        stage.Start(new MeterRollup());
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void Entering_a_machine_the_meters_show_where_the_player_stands()
    {
        Services.playerService.Coin = 5000;
        Answer(nameof(ISlotsToApp.SetBalanceMeter), args => Say($"balance {args[0]}"));
        Answer(nameof(ISlotsToApp.SetWinMeter), args => Say($"win {args[0]}"));
        Answer(nameof(ISlotsToApp.FadeOutWinMeter), args => Say($"no win after {args[0]}"));
        Won(0);
        stage.Start(new SyncMeterOnInit());
        Assert.Equal("balance 5000, no win after 0", Said);

        // With free spins remaining, the win so far stays on the meter instead of being cleared.
        stage.Spun("1 1 1 1 1 1 1 1 1 1 1 1 1 1 1", new msg.SpinRecord { Win = 40, Context = { new msg.Context { FreeSpinContext = new() { RemainSpins = 3 } } } });
        stage.Start(new SyncMeterOnInit());
        Assert.Equal("balance 5000, win 40", Said);

        stage.Start(new ClearWinMeter());
        stage.Run(0.25f);
        Assert.Equal("no win after 0.2", Said);
        stage.Start(new ResetSingleBetWin());
        Assert.Equal(0u, Services.slotService.SingleBetWin);
    }

    [Theory]
    [InlineData(999, 1)]
    [InlineData(1000, 1.8f)]
    public void A_large_win_has_more_time_to_be_seen(ulong win, float seconds)
    {
        Won(win);
        stage.Start(new TotalWinWait { finishStatus = TotalWinWait.FinishStatus.Failure });
        stage.Run(seconds - 0.1f);
        Assert.Equal("Task", stage.State);
        stage.Run(0.15f);
        Assert.Equal("Failed", stage.State);
    }
}
