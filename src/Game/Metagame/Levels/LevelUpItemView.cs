/*
 * Shows one reward of a level as an icon with lines of text. A popup fills the view through
 * InitWithRewardInfo, then calls OnIntro, and at the end Outro. In between the icon's animation
 * leads: its "text" event brings in the lines, and the end of "Intro" starts the loop. The two
 * subclasses tell banner from window, and differ only in how the intro begins.
 */
using System.Globalization;

namespace Beaconry.Metagame;

/// <summary>One thing that a new level brings: a picture, and up to three lines about it.</summary>
public abstract class LevelUpItemView : Component
{
    public int reward_type, describe_count;
    public string describe_1 = "", describe_2 = "", describe_3 = "";

    /// <summary>Has a skin "Reward_1" for each type, and the animations "Intro", "Loop" and "Outro".</summary>
    public SkeletonView skel_icon = null!;
    public Label? lab_des_1, lab_des_2, lab_des_3;

    /// <summary>Brings the lines in and out, by clips for each number of them.</summary>
    public ClipPlayer ani_describe = null!;

    public int RewardType
    {
        get => reward_type;
        set
        {
            reward_type = value;
            // The type picks the skin by its number: LevelUpReward.HigherBet, which is 3, gives
            // "Reward_3".
            skel_icon.Skin = string.Create(CultureInfo.InvariantCulture, $"Reward_{value}");
        }
    }

    public int DescribCount { get => describe_count; set => describe_count = value; }
    public string Describe1 { get => describe_1; set => lab_des_1?.Text = describe_1 = value; }
    public string Describe2 { get => describe_2; set => lab_des_2?.Text = describe_2 = value; }
    public string Describe3 { get => describe_3; set => lab_des_3?.Text = describe_3 = value; }

    /// <summary>
    /// LevelUpPopup.Introduce activates the node before it calls OnIntro. The handlers must be on
    /// by then, or the intro would end without a loop and the lines would not come in.
    /// </summary>
    protected override void OnEnabled()
    {
        skel_icon.Completed += OnCompleted;
        skel_icon.Event += OnEvent;
    }

    protected override void OnDisabled()
    {
        skel_icon.Completed -= OnCompleted;
        skel_icon.Event -= OnEvent;
    }

    public void InitWithRewardInfo(LevelUpReward reward)
    {
        RewardType = reward.RewardType;
        DescribCount = reward.DescribeLine;
        (Describe1, Describe2, Describe3) = (reward.RewardDes1, reward.RewardDes2, reward.RewardDes3);
    }

    public virtual void OnIntro() => skel_icon.Play("Intro");

    public void Outro()
    {
        skel_icon.Play("Outro");
        ani_describe.Play("Level_Up_Ward_Text_Outro");
    }

    void OnCompleted(SkeletonRun run)
    {
        if (run.Animation.Name == "Intro")
            skel_icon.Play("Loop", loop: true);
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        if (e.Name != "text")
            return;
        ani_describe.Node.Active = true;
        // The clip is chosen by the number of lines: with two of them it is "Level_Up_Ward_Text2".
        ani_describe.Play(string.Create(CultureInfo.InvariantCulture, $"Level_Up_Ward_Text{describe_count}"));
    }
}

/// <summary>In the banner.</summary>
public sealed class UILevelUpLitItemView : LevelUpItemView;

/// <summary>In the window.</summary>
public sealed class UILevelUpRewardItemView : LevelUpItemView
{
    public override void OnIntro()
    {
        // The lines stay hidden until the icon's "text" event activates their node again.
        ani_describe.Stop();
        ani_describe.Node.Active = false;
        base.OnIntro();
    }
}
