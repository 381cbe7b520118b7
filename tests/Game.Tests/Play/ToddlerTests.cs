/*
 * Lets a toddler press at random for eight visits and calls it home after each, so that a guest
 * can then spin a machine with a forced feature, all three drawing on one seeded Random.
 */
using Beaconry.Server;
using Xunit.Abstractions;

namespace Beaconry.Tests;

public sealed class ToddlerTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(1, NewPlayer.Fresh)]
    [InlineData(2, NewPlayer.Returning)]
    [InlineData(3, NewPlayer.Returning)]
    public void Whatever_is_pressed_nothing_breaks_and_the_machines_can_still_be_played(int seed, NewPlayer player)
    {
        using TestGame game = TestGame.InLobby(player);
        using Book book = new(game.ServerFolder);
        Random whim = new(seed);
        Toddler toddler = new(game, whim);
        Guest guest = new(game, whim);
        try
        {
            for (int visit = 0; visit < 8; visit++)
            {
                toddler.Play(60);
                toddler.GoHome();
                guest.Machine = visit % 2 == 0 || book.Player.Level < 2 ? 60001 : 60002;
                guest.Rest();
                // Visits 0, 1, 4 and 5 force "fs" and the others "pick", so from level 2 on both
                // machines meet both.
                game.Force(visit % 4 < 2 ? "fs" : "pick");
                guest.Spin();
            }
        }
        finally
        {
            output.WriteLine(string.Join(", ", toddler.Deeds.TakeLast(100)));
        }
    }
}
