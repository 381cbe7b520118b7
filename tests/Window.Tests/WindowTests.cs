/*
 * Drives real programs on a hidden screen and checks what a player would see. A test opens a
 * Screen, starts the Stage program or the game on it through Running, and then sends questions
 * with Ask, which answers in text. Real mouse and key input goes through Screen.Do instead, at
 * places that the program itself reports. Results are read from pictures, answers, exit codes and
 * the files left behind.
 */
using SkiaSharp;

namespace Beaconry.Window.Tests;

public class WindowTests
{
    [Fact]
    public void Colours_blends_clips_and_shaders_come_out_as_asked()
    {
        // Declared before the program, so it is disposed after it and the display outlives the one
        // who draws on it.
        using var screen = new Screen();
        using Running stage = Running.Stage(screen);
        stage.Ask("wait DotsLoaded");
        using SKBitmap picture = stage.Picture();

        Assert.Equal((800, 600), (picture.Width, picture.Height));
        // A colour prints as #aarrggbb, so dropping three characters leaves rrggbb. The var
        // pattern always matches and only names the point, to ask for it once.
        string Colour(string node, int beside = 0) => stage.MiddleOf(node) is var at ? picture.GetPixel(at.X + beside, at.Y).ToString()[3..] : "";
        Assert.Equal("ff0000", Colour("Red"));
        // Half white over black: 0.5 x 255 is about 128, or 80 in hex.
        Assert.Equal("808080", Colour("Half"));
        // Red makes up about 0.299 of the brightness, and 0.299 x 255 = 76, or 4c.
        Assert.Equal("4c4c4c", Colour("Grey"));
        Assert.Equal("0080ff", Colour("Light"));
        Assert.Equal("00ff00", Colour("Multiplied"));
        Assert.Equal("00ff00", Colour("Clipped"));
        Assert.Equal("000000", Colour("Clipped", beside: 30));
        foreach (string dot in new[] { "Dot", "RoundDot" })
            Assert.Equal(("ff0000", "000000"), (Colour(dot), Colour(dot, beside: 30)));

        // A column that leans back: what is far away comes nearer to the middle of the screen.
        int LeftEdge(int y) => Enumerable.Range(560, 240).First(x => picture.GetPixel(x, y) == SKColors.White);
        // Upright, the edge would be at 700 - 50 = 650 in both rows. The search starts at 560 to
        // get past RoundDot, which ends at 540 in this row.
        Assert.InRange(LeftEdge(190), 622, 634);
        Assert.InRange(LeftEdge(410), 670, 682);
    }

    [Fact]
    public void A_capture_shows_the_screen_as_it_was()
    {
        using var screen = new Screen();
        using Running stage = Running.Stage(screen);

        Assert.Equal("done", stage.Ask("click Shoot"));
        using SKBitmap picture = stage.Picture();

        // A fifth of the size: red stands at 100, 100.
        (int x, int y, _, _) = stage.Where("Photo");
        Assert.Equal("ff0000", picture.GetPixel(x + 20, y + 20).ToString()[3..]);
        // Five pixels down is 25 on the screen, above Red, which begins at 60.
        Assert.Equal("000000", picture.GetPixel(x + 20, y + 5).ToString()[3..]);
        Assert.Equal("000000", picture.GetPixel(5, 5).ToString()[3..]);
    }

    [Fact]
    public void No_short_click_and_no_letter_is_lost()
    {
        using var screen = new Screen();
        using Running stage = Running.Stage(screen);

        (int x, int y) = stage.MiddleOf("Press");
        screen.Do($"mousemove {x} {y} click --repeat 6 --delay 30 1");
        // The clicks come from another process, so the program gets time to handle them before it
        // is asked.
        stage.Ask("pause 0.2");
        Assert.Equal("6", stage.Ask("text Press"));

        (x, y) = stage.MiddleOf("Field");
        screen.Do($"mousemove {x} {y} click 1");
        stage.Ask("pause 0.1");
        screen.Do("type --delay 5 Fox-7");
        stage.Ask("pause 0.2");
        Assert.StartsWith("Fox-7", stage.Ask("text Field"));
    }

    [Fact]
    public void The_window_turns_upright_and_back_and_fits_the_screen()
    {
        using var screen = new Screen(1000, 700);
        using Running stage = Running.Stage(screen, "--size 1000x600");

        // The window keeps its shape of 1000 to 600 within a screen 700 high: 700 x 0.6 = 420.
        // Turned back, it stays 700 wide and does not grow to 1000 again.
        foreach (var (width, height) in new[] { (420, 700), (700, 420) })
        {
            Assert.Equal("done", stage.Ask("click Turn"));
            stage.Ask("pause 0.3");
            using SKBitmap picture = stage.Picture();
            Assert.Equal((width, height), (picture.Width, picture.Height));
            Assert.Equal((0, 0, width, height), stage.Where("Stage"));
        }
    }

    /// <summary>
    /// One driver that cannot be opened and one that plays to nothing: the game has to run on with
    /// both.
    /// </summary>
    [Theory]
    [InlineData("SDL_AUDIODRIVER", "no-such-driver")]
    [InlineData("SDL_AUDIODRIVER", "dummy")]
    public void The_game_goes_on_without_sound_and_ends_cleanly_when_terminated(string name, string value)
    {
        using var screen = new Screen();
        using Running stage = Running.Stage(screen, environment: (name, value));

        Assert.Equal("done", stage.Ask("pause 0.5"));
        stage.Terminate();
        (int code, string errors) = stage.End();

        Assert.Equal(0, code);
        // Lines of a .NET stack trace begin like this, so none may turn up among the errors.
        Assert.DoesNotContain("   at ", errors);
        Assert.True(stage.Remembers("was here"));
    }

    [Fact]
    public void The_game_itself_opens_a_window_that_a_click_closes()
    {
        using var screen = new Screen(1218, 562);
        using Running game = Running.Game(screen, "--open samples/window");

        Assert.Equal("ready", game.Read());
        Assert.Equal("done", game.Ask("wait Panel/Close 30"));
        game.Ask("pause 1");
        Assert.Equal("CLOSE", game.Ask("text Panel/Close"));
        (int x, int y) = game.MiddleOf("Panel/Close");
        screen.Do($"mousemove {x} {y} mousedown 1 sleep 0.1 mouseup 1");
        Assert.Equal("done", game.Ask("gone Panel/Close"));
    }

    [Fact]
    public void The_next_start_finds_the_same_player_by_files_that_are_theirs_alone()
    {
        using var screen = new Screen(1218, 562);
        string data = Directory.CreateTempSubdirectory("beaconry-player").FullName;
        // Both starts share one data folder: the second has to find the player that the first one
        // left there.
        for (int start = 0; start < 2; start++)
        {
            using Running game = Running.Game(screen, $"--data {data}");
            Assert.Equal("ready", game.Read());
            Assert.Equal("done", game.Ask("wait Preloading 30"));
            Assert.Equal("done", game.Ask("gone Preloading 30"));
            game.Ask("quit");
            Assert.Equal(0, game.End().Code);
        }

        // Keeps the part from fake_uid up to time_stamp, since the time differs between starts. A
        // login line that lacks either word makes the range throw and fails the test.
        string[] logins = [.. File.ReadLines(Path.Combine(data, "events.log")).Where(line => line.Contains("c_login_succeed"))
            .Select(line => line[line.IndexOf("fake_uid")..line.IndexOf("time_stamp")])];
        Assert.Equal(2, logins.Length);
        Assert.Equal(logins[0], logins[1]);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(data, "account")));
        Assert.DoesNotContain("Device", File.ReadAllText(Path.Combine(data, "account")));
        Directory.Delete(data, true);
    }

    [Fact]
    public void Without_a_screen_the_game_says_so()
    {
        using Running game = Running.Game(screen: null);
        (int code, string errors) = game.End();

        // A failed start has to end with a code of its own and a readable message, not with a
        // trace.
        Assert.Equal(1, code);
        Assert.Contains("No window can be opened", errors);
        Assert.DoesNotContain("   at ", errors);
    }
}
