using Beaconry.Tests;

namespace Beaconry.Session.Tests;

public class KilledServerTests
{
    /// <summary>
    /// The player takes a bonus, and the server dies: before the work, between work and answer, or at some other
    /// moment. Whatever the client then does, the bonus is paid once.
    /// </summary>
    [Fact]
    public void No_coin_is_lost_or_doubled_when_the_server_dies()
    {
        const string ready = """{"bonusesReady":true}""";
        string folder = Directory.CreateTempSubdirectory("beaconry-").FullName;
        using ServerProcess server = new(folder);
        server.Start();
        using TestGame game = TestGame.StartedAt(() => Task.FromResult(server.Address));
        game.RunToLobby();
        server.Develop("state", ready);
        ulong bonus = Take();
        Assert.True(bonus > 0);

        foreach (string death in new[] { "before", "committed", "1", "4", "before", "9", "committed", "20" })
        {
            ulong before = Services.playerService.Coin;
            server.Develop("state", ready);
            bool isMoment = int.TryParse(death, out int milliseconds);
            if (!isMoment)
                server.Develop("faults", $$"""{"match":"msg.ReceiveHourlyRewardRequest","when":"{{death}}","exit":true}""");

            NetworkManager.Instance.Send(Protocol.HarvestReward, new msg.ReceiveHourlyRewardRequest { Mode = 1 });
            Task killer = !isMoment ? Task.CompletedTask : Task.Run(async () =>
            {
                await Task.Delay(milliseconds);
                server.Kill();
            });
            for (; !server.HasExited; Thread.Sleep(1))
                game.Game.RunFrames(1);
            Task.Run(() => killer).Wait();
            server.Start();

            // The client has tried again by itself, or it tells the player and logs in anew.
            game.Run(1);
            if (GenericTipWindow.IsShown)
            {
                game.AnswerMessage();
                game.RunToLobby();
            }
            game.Errors.Clear();
            Take();
            Assert.Equal((death, before + bonus), (death, Services.playerService.Coin));
        }
        Directory.Delete(folder, recursive: true);

        // Gives what the balance has grown by. Nothing is paid when the bonus was taken already.
        ulong Take()
        {
            ulong before = Services.playerService.Coin;
            NetworkManager.Instance.Send(Protocol.HarvestReward, new msg.ReceiveHourlyRewardRequest { Mode = 1 });
            NetworkManager.Instance.Send(Protocol.GateWay_Player);
            game.Run(0.5f);
            return Services.playerService.Coin - before;
        }
    }
}
