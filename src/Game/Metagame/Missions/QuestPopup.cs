/*
 * Drives the popups that open and close a quest. Show of a subclass works out the coins and calls
 * Enter, which plays the intro, passes into the loop and halts the machine, its sounds and the
 * autospin. A claim counts only during that loop; it ends in Leave, which plays the outro and then
 * calls back. The unlock popup opens the map first and leaves afterwards, while the reward popup
 * leaves first.
 */
using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>
/// What the popups of the quest share: they stop the machine and its sounds, come in, wait for the player's claim, and
/// leave with an animation.
/// </summary>
public abstract class QuestPopup : AppPopUpMeditorBase
{
    public SkeletonView anim = null!;

    /// <summary>The names of its animations.</summary>
    public string intro = "", loop = "", outro = "";
    public Label text = null!;
    public GameButton btn = null!;
    public SoundClip? introClip, loopClip, outroClip;
    public Speaker audioSource = null!;

    /// <summary>
    /// Goes by the animation that is on, so clicks during the intro or the outro have no effect.
    /// With no animation it is false.
    /// </summary>
    protected bool IsWaiting => anim.Current()?.Animation.Name == loop;

    protected override void OnCreated() => btn.pointClick = OnClaimClick;

    protected override void OnDestroyed()
    {
        btn.pointClick = null;
        base.OnDestroyed();
    }

    protected void Enter(ulong coins)
    {
        text.Text = Utilities.GetNumberStr(coins);
        PlayOnce(introClip);
        // The handler hangs on this one run of the intro, not on the view, so it needs no removal.
        anim.Play(intro).Completed += _ =>
        {
            audioSource.PlayLoop(loopClip);
            anim.Play(loop, loop: true);
        };
        SlotsEventDispatcher.Dispatch(SlotsEvents.PAUSE_ALL_SLOT_AUDIOS);
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
        GlobalDispatcher.Dispatch(EventName.CANCEL_AUTOSPIN);
    }

    protected void Leave(Action gone)
    {
        audioSource.Stop();
        PlayOnce(outroClip);
        anim.Play(outro).Completed += _ => gone();
    }

    void PlayOnce(SoundClip? clip)
    {
        if (clip != null)
            audioSource.PlayOnce(clip);
    }

    public abstract void OnClaimClick(PointerData? click);

    protected static void OpenMap(string source, Action<UIWindow> opened)
    {
        SdkService.TraceData("c_quest_map", new() { ["src"] = source });
        GameCenter.UIManager.OpenWindow(PathName.QuestWindow.Address(), showMask: true, opened);
    }
}

/// <summary>The quest begins: tells what all of it can pay, and leads to its map.</summary>
public sealed class QuestUnlockPopup : QuestPopup
{
    public override void Show()
    {
        base.Show();
        GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, false);
        Enter(GetTotalRewardCoins());
    }

    /// <summary>
    /// Adds the group's own rewards to those of the quests in all phases, counting coins alone:
    /// 1000 for the group and quests of 200 and 300 make 1500.
    /// </summary>
    public ulong GetTotalRewardCoins()
    {
        ulong coins = 0;
        QuestService service = Services.questService;
        IEnumerable<QuestItem> quests = service.questMap.Values.SelectMany(phase => phase);
        foreach (RewardData reward in service.group.Rewards.Concat(quests.SelectMany(quest => quest.Rewards)))
        {
            if (reward.MainType == RewardKind.Coins)
                coins += reward.Value;
        }
        return coins;
    }

    public override void OnClaimClick(PointerData? click)
    {
        // The popup stays up until the map has opened, and only then plays its outro and closes.
        if (IsWaiting)
            OpenMap("unlock", _ => Leave(Close));
    }
}

/// <summary>A quest is done: tells what it pays, and leads to the map and from there to the lobby.</summary>
public sealed class QuestRewardPopup : QuestPopup
{
    /// <summary>
    /// Lets one claim through for each Show, even if the loop is still on when the next click
    /// comes.
    /// </summary>
    bool sending;

    public ulong totalWin { get; private set; }

    public override void Show()
    {
        base.Show();
        sending = false;
        Metagame.QuestGroup group = Services.questService.group;
        // Only the first reward counts; a quest that isn't found, or has no rewards, gives 0.
        totalWin = Services.questService.GetQuestItem(group.Phase, group.QuestID)?.Rewards.FirstOrDefault().Value ?? 0;
        Enter(totalWin);
    }

    public override void OnClaimClick(PointerData? click)
    {
        if (sending || !IsWaiting)
            return;
        sending = true;
        Leave(() =>
        {
            Close();
            // If the map is open already, closing the popup is enough.
            if (GameCenter.UIManager.IsWindowOpened(PathName.QuestWindow.Address()))
                return;
            GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, false);
            // Once the map is open, the Action among its inputs under 0 is run; if there is none,
            // the map just stays open.
            OpenMap("nice", window => (window.ValueInput.GetValueOrDefault(0) as Action)?.Invoke());
        });
    }
}
