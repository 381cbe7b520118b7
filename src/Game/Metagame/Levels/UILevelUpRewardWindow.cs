/*
 * Runs the window for a special level, from the intro through a loop to the outro. Show fills
 * everything with its state before the level-up and starts "Intro", whose events roll the coins,
 * change the level, bring in the items and at last free the button. A click or the timer calls
 * Leave, which plays the outro and sends off the coins. The end of "Outro" calls Close, where the
 * handlers come off.
 */
using System.Globalization;
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>Celebrates a special level in a window of its own. Whoever doesn't claim gets the coins all the same.</summary>
public sealed class UILevelUpRewardWindow : LevelUpPopup
{
    const float FramesPerSecond = 30;

    /// <summary>What the number shows before it rolls.</summary>
    const double FirstShare = 0.9;

    /// <summary>Has "Intro", "Loop" and "Outro"; the texts of its events lead through it.</summary>
    public SkeletonView spine_main = null!;
    public SpineAtlasFont lab_lv = null!;

    /// <summary>Opens to the size of the other.</summary>
    public Node obj_reward_mask = null!, obj_content_mask = null!;
    public TextRolling lab_rewards = null!;
    public UILevelUpRewardItemView obj_reward_1 = null!, obj_reward_2 = null!, obj_reward_3 = null!;

    /// <summary>Where the coins start.</summary>
    public Node coin_trans = null!;
    public float AutoCloseCD = 6;
    public GameButton btn_claim = null!;

    List<LevelUpItemView> showList = [];
    Tween leaving;

    public override void Show()
    {
        base.Show();
        spine_main.Completed += OnCompleted;
        spine_main.Event += OnEvent;
        btn_claim.pointClick += ClaimClick;
        btn_claim.touchable = false;
        // The old level stands here until the event "animation_level" puts the new one in its
        // place.
        ShowLevel(NewLevel - 1);
        // With 1000 coins the number starts at 900 and rolls the rest of the way.
        lab_rewards.SetTo((ulong)(Coins * FirstShare));
        obj_reward_mask.Size = new Vector2(0, obj_content_mask.Size.Y);
        // A single reward takes the second view, two take the first and the third.
        showList = Fill([obj_reward_1, obj_reward_2, obj_reward_3], [1], [0, 2]);
        leaving = Tween.After(AutoCloseCD, Leave).For(this);
        spine_main.Play("Intro");
    }

    void ShowLevel(uint level) => lab_lv.content = level.ToString(CultureInfo.InvariantCulture);

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        switch (e.Text)
        {
            case "animation_rolling_reward":
                // The event gives its length in frames: 45 of them make 1.5 seconds, for the
                // number and the mask alike.
                float seconds = e.Number / FramesPerSecond;
                lab_rewards.RollTo(Coins, seconds);
                Tween.To(obj_reward_mask, Props.Size, obj_content_mask.Size, seconds);
                break;
            case "animation_level": ShowLevel(NewLevel); break;
            case "animation_items": Introduce(showList); break;
            case "event_ready": btn_claim.touchable = true; break;
        }
    }

    void OnCompleted(SkeletonRun run)
    {
        if (run.Animation.Name == "Intro")
            spine_main.Play("Loop", loop: true);
        else if (run.Animation.Name == "Outro")
            Close();
    }

    void ClaimClick(PointerData? click)
    {
        // Without this the timer could call Leave a second time and send the coins off again.
        leaving.Kill();
        Leave();
    }

    void Leave()
    {
        // After the timer has called Leave, a click must not start it once more.
        btn_claim.touchable = false;
        spine_main.Play("Outro", track: 1);
        foreach (LevelUpItemView view in showList)
            view.Outro();
        FlyCoins(coin_trans, Coins);
    }

    public override void Close()
    {
        spine_main.Completed -= OnCompleted;
        spine_main.Event -= OnEvent;
        btn_claim.pointClick -= ClaimClick;
        spine_main.Clear();
        base.Close();
    }
}
