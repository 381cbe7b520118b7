using System.Globalization;

namespace Beaconry.Lobby;

/// <summary>The player's name, level and the way to the next one.</summary>
public sealed class PlayerPlate : Component
{
    /// <summary>Shorter, its ends would not be round any more.</summary>
    const float ShortestBar = 0.17f;

    public Label name = null!, level = null!, percent = null!;

    /// <summary>Reaches as far to the right as the player has come.</summary>
    public Node bar = null!;

    protected override void OnEnabled()
    {
        GlobalDispatcher.AddListener(EventName.GET_EXP, Show);
        Show();
    }

    protected override void OnDisabled() => GlobalDispatcher.RmvListener(EventName.GET_EXP, Show);

    void Show()
    {
        PlayerService player = Services.playerService;
        name.Text = player.Name;
        level.Text = player.Level.ToString(CultureInfo.InvariantCulture);
        float share = player.LevelMap.TryGetValue(player.Level, out LevelConf conf) && conf.SteppingExp > 0
            ? Math.Clamp((player.Exp - conf.MinExp) / (float)conf.SteppingExp, 0, 1) : 0;
        bar.Active = share > 0;
        bar.AnchorMax = new(Math.Max(share, ShortestBar), 1);
        percent.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)(share * 100)}%");
    }
}
