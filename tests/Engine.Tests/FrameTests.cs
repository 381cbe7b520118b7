/*
 * Checks what a game does from frame to frame: posted work, waiting for outside work, its clock,
 * its stored preferences and its log. Each test makes its own TestEngine and moves time by hand
 * with Step, Run or RunFrames, so nothing happens in the game between those calls. Tests that use
 * other threads hand their results back through Post, which runs them on the game's thread inside
 * a frame.
 */
namespace Engine.Tests;

public class FrameTests
{
    [Fact]
    public void Posted_work_arrives_in_the_next_frame_and_what_it_posts_one_later()
    {
        using var engine = new TestEngine();
        var told = new List<string>();
        // Waiting for the task makes sure that the work is posted before the first step, though
        // from another thread.
        Task.Run(() => engine.Game.Post(() =>
        {
            told.Add("first");
            engine.Game.Post(() => told.Add("second"));
        })).Wait();

        Assert.Empty(told);
        engine.Game.Step(0.01f);
        Assert.Equal(["first"], told);
        // Work posted while posted work runs is left for the next step, so something that posts
        // itself again can't hold up a frame.
        engine.Game.Step(0.01f);
        Assert.Equal(["first", "second"], told);
    }

    [Fact]
    public void Time_stands_still_while_something_outside_is_at_work()
    {
        using var engine = new TestEngine();
        IDisposable work = engine.Game.Busy();
        bool answered = false;
        Task.Run(async () =>
        {
            await Task.Delay(60);
            // Posted before the work is disposed: the answer is then already in the queue when the
            // held frame may run.
            engine.Game.Post(() => answered = true);
            work.Dispose();
        });

        engine.Game.RunFrames(1);

        Assert.True(answered);
        // The 60 milliseconds of waiting count as no frames; only the one asked for has passed.
        Assert.Equal(1, engine.Game.Clock.Frame);
    }

    [Fact]
    public async Task Timeouts_count_by_the_games_clock()
    {
        using var source = new CancellationTokenSource();
        // A game belongs to the thread that made it, so nothing is awaited while it lives.
        bool before = true, after = false;
        await Task.Run(() =>
        {
            using var engine = new TestEngine();
            // The game's clock serves as the time provider, so the five seconds pass only as the
            // game runs: not yet at 4.9, but over at 5.1.
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(5), engine.Game.Clock);
            engine.Game.Run(4.9f);
            before = timeout.IsCancellationRequested;
            engine.Game.Run(0.2f);
            after = timeout.IsCancellationRequested;
        });
        Assert.False(before);
        Assert.True(after);
    }

    [Fact]
    public void A_second_game_on_the_same_folder_is_a_restarted_program()
    {
        using var first = new TestEngine();
        first.Game.Prefs.Set("name", "Marlow");
        first.Game.Prefs.Set("coins", 7);
        Notes notes = first.Game.One<Notes>();
        Assert.Same(notes, first.Game.One<Notes>());
        // The second game reads the folder while the first still lives, so the values have to be
        // on disk by the end of this second, not only on disposal.
        first.Game.Run(1);

        using var second = new TestEngine(dataFolder: first.Host.DataFolder);
        Assert.Equal("Marlow", second.Game.Prefs.Text("name"));
        Assert.Equal(7, second.Game.Prefs.Int("coins"));
        Assert.Equal(3, second.Game.Prefs.Int("missing", 3));
        // One gives one object for each type within a game; it isn't kept in the folder and not
        // shared between games.
        Assert.NotSame(notes, second.Game.One<Notes>());
    }

    [Fact]
    public void Broken_preferences_start_anew()
    {
        string folder = Directory.CreateTempSubdirectory("beaconry-").FullName;
        // The JSON stops before its value, as after a write that was cut off. The game must still
        // start, with no preferences.
        File.WriteAllText(Path.Combine(folder, "preferences.json"), "{ \"name\": ");
        using var engine = new TestEngine(dataFolder: folder);
        Assert.False(engine.Game.Prefs.Has("name"));
    }

    [Fact]
    public void A_log_listener_may_log_without_an_endless_loop()
    {
        using var engine = new TestEngine();
        var told = new List<string>();
        engine.Game.Log.Written += (text, _, level) =>
        {
            told.Add(text);
            // Only a warning is answered, so the listener's own info message comes back to it once
            // and ends there.
            if (level == LogLevel.Warning)
                engine.Game.Log.Info("heard: " + text);
        };
        engine.Game.Log.Warning("low battery");
        Assert.Equal(["low battery", "heard: low battery"], told);
    }

    sealed class Notes;
}
