using System.Globalization;
using Beaconry.Metagame;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>The tile of one machine: whether it can be played, when it opens, and the player's heart on it.</summary>
public sealed class LobbyIcon : Component
{
    /// <summary>From here on no player ever unlocks a machine.</summary>
    const int ComingSoonLevel = 1000;

    /// <summary>Longer than this, and a countdown says nothing.</summary>
    const long LongestCountdown = 359_999;

    public int themeId;
    public GameButton enterBtn = null!;
    public Node lockIcon = null!;
    public FadeInOut lockTips = null!;
    public Label lockText = null!;

    /// <summary>Only for machines with a jackpot of their own.</summary>
    public Node? jackpotObj;
    public TextRolling? jackpotTxt;
    public ulong jackpotPerSecAdd;

    /// <summary>Not drawn while the tile is scrolled out of sight.</summary>
    public Graphic graphic = null!;
    public Action<ThemeTable>? callback;

    /// <summary>What the guide lifts over everything else.</summary>
    public Node? pan_rect;
    public Node ribbonNew = null!, ribbonHot = null!;

    /// <summary>Played each time the tile comes into sight.</summary>
    public string animName = "";
    public bool isPlayAnim;
    public bool isPlaying { get; set; }

    public GameButton favouriteBtn = null!;

    /// <summary>Enabled on a favourite.</summary>
    public Graphic favourite = null!;
    public Action<int, bool>? switchFavorite;
    public Node day2UnlockRoot = null!;
    public Label day2UnlockTime = null!;

    long shownSeconds = -1;

    /// <summary>Fractions of a coin that the jackpot has not shown yet.</summary>
    internal double JackpotRest;

    public ThemeTable? tbl { get; private set; }
    public bool isLocked { get; private set; }
    public bool isInService { get; private set; } = true;

    protected override void OnCreated()
    {
        enterBtn.pointClick += OnEnterClick;
        favouriteBtn.pointClick += OnFavouriteClick;
    }

    protected override void OnDestroyed()
    {
        callback = null;
        enterBtn.pointClick -= OnEnterClick;
        favouriteBtn.pointClick -= OnFavouriteClick;
    }

    public void SetData(ThemeTable table)
    {
        tbl = table;
        long now = Services.ServerTime;
        isInService = now >= table.StartTime && (table.EndTime == 0 || table.EndTime >= now);
        isLocked = Services.playerService.Level < table.UnlockLevel || !isInService;
        lockIcon.Active = isLocked;
        if (isLocked)
            lockText.Text = !isInService ? "COME BACK TOMORROW TO PLAY!"
                : table.UnlockLevel >= ComingSoonLevel ? "COMING\nSOON!"
                : string.Format(CultureInfo.InvariantCulture, "UNLOCK AT\nLEVEL {0}", table.UnlockLevel);
        favouriteBtn.Node.Parent!.Active = !isLocked;
        favourite.Enabled = !isLocked && table.Favourite;
        ribbonHot.Active = table.Hot;
        ribbonNew.Active = table.New;
        day2UnlockRoot.Active = false;
    }

    protected override void OnFrame()
    {
        if (isInService || tbl == null)
            return;
        long left = tbl.StartTime - Services.ServerTime;
        if (left <= 0)
        {
            // Also after the machine's last day: then there is nothing to count down to.
            if (tbl.EndTime == 0 || tbl.EndTime >= Services.ServerTime)
                SetData(tbl);
            return;
        }
        if (left > LongestCountdown || left == shownSeconds)
            return;
        shownSeconds = left;
        day2UnlockRoot.Active = true;
        lockIcon.Active = false;
        day2UnlockTime.Text = TimeUtil.FormatHMS(left);
    }

    void OnEnterClick(PointerData? click) => OnBtnClick();

    public void OnBtnClick()
    {
        if (isLocked)
        {
            SdkService.TraceData("c_l_locked_game_click", new() { ["game_id"] = Id });
            PlayLockTips();
            return;
        }
        if (!VersionCheck.CheckSlotsVersion(themeId))
            return;
        TriggerTutorial();
        callback?.Invoke(tbl!);
    }

    public void PlayLockTips() => lockTips.PlayInOut();

    public void TriggerTutorial() => TutorialEventData.Done(1, 101);

    public void OnFavouriteClick(PointerData? click)
    {
        favourite.Enabled = !favourite.Enabled;
        SdkService.TraceData("c_like", new() { ["like"] = favourite.Enabled.ToString(), ["game_id"] = Id, ["src"] = "lobby" });
        switchFavorite?.Invoke(themeId, favourite.Enabled);
    }

    string Id => themeId.ToString(CultureInfo.InvariantCulture);
}
