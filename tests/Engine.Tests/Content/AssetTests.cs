/*
 * Tests how content is loaded, shared, released and reported when broken. Most tests write a
 * ContentFolder of their own, begin loads through it and run the game's frames until these are
 * done; the tests of drawing arguments call PictureArguments.PutIn without a game. The test of
 * freed textures depends on the garbage collector, so its helpers keep references off the test's
 * own stack frame.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests.Content;

public class AssetTests
{
    const string Svg = "<svg width='8' height='8'/>";

    [Fact]
    public void A_load_is_joined_calls_back_on_the_games_thread_and_is_there_at_once_the_second_time()
    {
        using ContentFolder content = new(("menu.json", """{ "title": "a" }"""));
        int thread = Environment.CurrentManagedThreadId;
        List<string> told = [];
        // Three handles to one load. The third is released before the load ends, so its callback
        // must stay silent while the other two still get theirs.
        Loading<Menu> first = content.Begin<Menu>("menu"), second = content.Begin<Menu>("menu"), released = content.Begin<Menu>("menu");
        first.Done += loading => told.Add($"first {loading.Result!.Title} {Environment.CurrentManagedThreadId == thread}");
        second.Done += _ => told.Add("second");
        released.Done += _ => told.Add("released");
        released.Release();
        Assert.False(first.IsDone);

        content.Wait(first);

        Assert.Equal(["first a True", "second"], told);
        Assert.Same(first.Result, second.Result);
        // The first two handles are still held, so the result is there without running another
        // frame.
        Loading<Menu> third = content.Begin<Menu>("menu");
        Assert.True(third.IsDone);
        Assert.Same(first.Result, third.Result);
    }

    [Fact]
    public void Loading_takes_no_game_time_without_a_window()
    {
        using ContentFolder content = new(("menu.json", "{}"));
        double before = content.Game.Clock.Time;
        Loading<Menu> loading = content.Begin<Menu>("menu");
        content.Game.RunFrames(1);
        // A single frame is enough to finish the load, and the clock has moved by just that frame.
        Assert.True(loading.IsDone);
        Assert.Equal(Stepping.Frame, content.Game.Clock.Time - before, 1e-5);
    }

    [Fact]
    public void A_load_that_failed_begins_anew_and_finds_the_mended_file()
    {
        using ContentFolder content = new(("menu.json", "{ \"titel\": 1 }"));
        // The misspelt field makes the load fail. The failure must not be kept, or the second load
        // would not see the file written below.
        Assert.Contains("titel", content.ErrorOf<Menu>("menu"));

        content.Write("menu.json", """{ "title": "mended" }""");
        Assert.Equal("mended", content.Load<Menu>("menu").Title);
    }

    [Fact]
    public void What_nobody_holds_lives_as_long_as_something_uses_it_and_then_its_texture_is_freed()
    {
        using ContentFolder content = new(("window.json", """{ "Board": { "sprite": "art/coin.svg" } }"""), ("art/coin.svg", Svg));
        Node window = OpenAndRelease(content);

        // The load is released, but the cloned window still shows the sprite, so its texture must
        // survive the collection.
        Collect(content);
        Assert.Empty(content.Host.Freed);

        Close(window);
        Collect(content);
        Assert.Equal("art/coin.svg", Assert.Single(content.Host.Freed));
    }

    /// <summary>
    /// Kept out of line so that the loading and its result die with this stack frame. Inlined, they
    /// could stay reachable from the test and the texture would not be collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static Node OpenAndRelease(ContentFolder content)
    {
        Loading<Node> loading = content.Wait(content.Begin<Node>("window"));
        Node window = loading.Result!.Clone();
        loading.Release();
        // The second release must do no harm: the window still uses the texture.
        loading.Release();
        return window;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Close(Node window)
    {
        // The board is fetched while the window still stands. Its sprite is cleared because the
        // test's own variable may keep the destroyed window reachable, and through it the texture.
        Board board = window.Get<Board>()!;
        window.Destroy();
        board.Sprite = null;
    }

    static void Collect(ContentFolder content)
    {
        // Collection needs several rounds, since what one round lets go may be all that held
        // something else. The frame at the end lets the game act on what was collected.
        for (int i = 0; i < 3; i++)
        {
            content.Game.Assets.ReleaseUnused();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            content.Game.RunFrames(1);
        }
    }

    /// <summary>
    /// Each row gives a file, its text and the start of the error. For "deep.json" the text is
    /// replaced by 100,000 opening brackets, to try very deep nesting.
    /// </summary>
    [Theory]
    [InlineData("broken.svg", "<svg", "content/broken.svg(1,1): error: broken.svg is no picture")]
    [InlineData("empty.png", "", "content/empty.png(1,1): error: ")]
    [InlineData("text.png", "hello", "content/text.png(1,1): error: ")]
    [InlineData("huge.svg", "<svg width='3000000' height='8'/>", "content/huge.svg(1,1): error: \"huge.svg\" is 3000000 x 8 large; a side may have 1 to 8192")]
    [InlineData("deep.json", "[[[[", "content/deep.json(1,")]
    public void A_broken_file_fails_its_load_and_the_game_goes_on(string file, string text, string message)
    {
        using ContentFolder content = new((file, file == "deep.json" ? new string('[', 100_000) : text));
        Assert.StartsWith(message, file.EndsWith(".json") ? content.ErrorOf<Menu>("deep") : content.ErrorOf<Texture>(file));
        content.Game.RunFrames(1);
    }

    [Fact]
    public void Pictures_take_arguments_and_colours_and_a_png_may_be_drawn_as_svg()
    {
        using ContentFolder content = new(("art/coin.svg", """
            <svg width="${width:8}" height="8"><style>svg{--tint:#ffab2a}</style><path fill="var(--tint)"/></svg>
            """));
        // Only coin.svg exists, yet the .png address finds it. Its width is the default in
        // ${width:8}; the next line overrides that with 24.
        Assert.Equal(8, content.Load<Texture>("art/coin.png").Width);
        Assert.Equal(24, content.Load<Sprite>("art/coin.svg?width=24&tint=3a1560").Texture.Width);
    }

    /// <summary>
    /// A bare hex colour gains its "#", while "%23fff" already decodes to one. The last row shows
    /// that quotes and angle brackets are escaped, so an argument cannot break out of the
    /// attribute.
    /// </summary>
    [Theory]
    [InlineData("coin.svg", "#ffab2a")]
    [InlineData("coin.svg?tint=3a1560", "#3a1560")]
    [InlineData("coin.svg?tint=%23fff", "#fff")]
    [InlineData("coin.svg?tint=%22/><script", "&quot;/&gt;&lt;script")]
    public void A_colour_that_a_picture_declares_can_be_given(string address, string color)
    {
        byte[] drawn = PictureArguments.PutIn(Address.Parse(address), "<style>svg{--tint:#ffab2a}</style><path fill='var(--tint)'/>"u8.ToArray(), _ => { });
        Assert.Contains($"fill='{color}'", System.Text.Encoding.UTF8.GetString(drawn));
    }

    [Fact]
    public void Any_drawing_can_be_smeared()
    {
        // The callback hears of arguments that the drawing did not use, so the test fails if smear
        // is not taken up.
        byte[] drawn = PictureArguments.PutIn(Address.Parse("coin.svg?smear=12"), "<?xml?><svg width='8'><path/></svg>"u8.ToArray(), unused => Assert.Fail(unused));
        Assert.Equal("<?xml?><svg data-smear=\"12\" width='8'><path/></svg>", System.Text.Encoding.UTF8.GetString(drawn));
    }
}
