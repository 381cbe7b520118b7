/*
 * Runs the level-up banner along a single animation. Show puts on the handlers, writes the level
 * and the coins and fills the item views, all before it starts "Intro". OnEvent then brings in the
 * views, the particles and the coins as the animation's events call for them, and the end of the
 * animation calls Close. The numbers come from InitView in the base class, so that has to run
 * before Show.
 */
using System.Globalization;
using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>A banner that tells of a new level while the game goes on.</summary>
public sealed class AppPopUpLevelUpMeditor : LevelUpPopup
{
    /// <summary>Its "Intro" is the whole visit. Events lead through it.</summary>
    public SkeletonView skel_main = null!;
    public SpineAtlasFont levelNum = null!;
    public Label awardCoinNum = null!;

    /// <summary>Three: one line takes the first, two take the others.</summary>
    public List<UILevelUpLitItemView> item_view_list = [];

    /// <summary>Where the coins start.</summary>
    public Node obj_coin = null!;
    public Particles? particle_burst_effect, particle_move_effect;

    List<LevelUpItemView> item_used_list = [];
    ulong coin_value;
    bool has_show;

    public int reward_count { get; private set; }

    public void SetLevelNum(uint level) => levelNum.content = level.ToString(CultureInfo.InvariantCulture);

    public void SetAwardCoinNum(ulong coins)
    {
        coin_value = coins;
        awardCoinNum.Text = Utilities.GetNumberStr(coins);
    }

    public override void Show()
    {
        base.Show();
        // True from Show to Close, so that a Close without a Show has no handlers to take off.
        has_show = true;
        skel_main.Completed += OnCompleted;
        skel_main.Event += OnEvent;
        particle_burst_effect?.Stop();
        particle_move_effect?.Stop();
        SetLevelNum(NewLevel);
        SetAwardCoinNum(Coins);
        reward_count = Rewards.Count;
        // Two rewards take views 1 and 2, three take 0 to 2. With none, or more than three, the
        // list is empty and the events "rewards" and "outro" move nothing.
        item_used_list = Fill(item_view_list, [0], [1, 2]);
        skel_main.Play("Intro");
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        switch (e.Name)
        {
            case "rewards": Introduce(item_used_list); break;
            case "burst": particle_burst_effect?.Play(); break;
            case "particle_move": particle_move_effect?.Play(); break;
            case "coin_fly": FlyCoins(obj_coin, coin_value); break;
            case "outro":
                foreach (LevelUpItemView view in item_used_list)
                    view.Outro();
                break;
        }
    }

    void OnCompleted(SkeletonRun run) => Close();

    public override void Close()
    {
        if (has_show)
        {
            skel_main.Completed -= OnCompleted;
            skel_main.Event -= OnEvent;
        }
        has_show = false;
        base.Close();
    }
}
