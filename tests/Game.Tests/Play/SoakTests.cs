namespace Beaconry.Tests;

public class SoakTests
{
    /// <summary>A short run of what the benchmark does twenty times as long.</summary>
    [Fact]
    public void No_coin_is_lost_and_no_screen_stuck_over_a_bad_line()
    {
        using Soak soak = new(seed: 1);
        soak.PlayTo(500);
    }
}
