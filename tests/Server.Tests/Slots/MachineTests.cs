using Stage = gen.msg.ThemeStage.Types.Stage;

namespace Server.Tests.Slots;

public class MachineTests
{
    [Theory]
    [InlineData(60001)]
    public void Thousands_of_plays_hold_together(int theme)
    {
        SlotPlayer player = new(theme);
        ulong[] bets = [1, 5, 50];
        Dictionary<Stage, int> plays = [];
        for (int play = 0; play < 5_000; play++)
        {
            Stage stage = player.Status.NextStage;
            plays[stage] = plays.GetValueOrDefault(stage) + 1;
            if (stage == Stage.Picker)
                player.Pick((uint)play % 12);
            else
                player.Spin(bets[play % 3]);
            player.Now += 4;
        }
        Assert.Equal([Stage.Base, Stage.Freespin, Stage.Picker], plays.Keys.Order());
    }
}
