using Beaconry.Slots.Contexts;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Shows the jackpots of a machine as they grow. While one is presented its number stands still.</summary>
public sealed class Jackpot : Component, IPause
{
    /// <summary>From the smallest jackpot to the largest.</summary>
    public List<Level> Levels = [];

    /// <summary>One for each level, where they are animated.</summary>
    public List<SkeletonView> jackpotSkels = [];

    public sealed class Level
    {
        /// <summary>Follows the clock; off, whoever presents the jackpot sets the number.</summary>
        public bool sync = true;

        /// <summary>For one unit of the bet, and in coins on top of it.</summary>
        public ulong startValue, progressiveValue;
        public TextRolling text = null!;
    }

    public bool Pause { get; set; }

    protected override void OnStarted()
    {
        List<JackpotContext> jackpots = Services.slotService.GetJackpotContexts();
        for (int i = 0; i < Levels.Count && i < jackpots.Count; i++)
        {
            JackpotSync.GetJackpotTotalCoin(jackpots[i], jackpots[i].timeCounter);
            Levels[i].text.SetTo(jackpots[i].Coin);
        }
    }

    protected override void OnFrame()
    {
        if (Pause || JackpotSync.self is not { } clock)
            return;
        for (int i = 0; i < Levels.Count && i < clock.jackpotContexts.Count; i++)
        {
            if (!Levels[i].sync)
                continue;
            JackpotContext jackpot = clock.jackpotContexts[i];
            if (jackpot.Coin == 0)
                JackpotSync.GetJackpotTotalCoin(jackpot, jackpot.timeCounter);
            if (Levels[i].text.TargetValue != jackpot.Coin)
                Levels[i].text.SetTo(jackpot.Coin);
        }
    }

    public void ChangeSyncAll(bool sync) => Levels.ForEach(level => level.sync = sync);

    /// <summary>All numbers follow the clock again, by the server's latest word.</summary>
    public void ResumeSync()
    {
        ChangeSyncAll(true);
        JackpotSync.self?.SyncServerData();
    }

    /// <param name="level">The place among the levels.</param>
    /// <param name="coin">Stays until <see cref="ResumeSync"/>.</param>
    public void SetJackpotCoin(int level, ulong coin)
    {
        Levels[level].sync = false;
        Levels[level].text.SetTo(coin);
    }

    protected override void OnDestroyed() => GlobalDispatcher.Dispatch(EventName.RmvToPauseList, this);
}
