/*
 * Sorts the machine tiles and gathers changes of favourites. A press on the sort bar slides the
 * tiles out, sorts them while they can't be seen and slides them in from the other side. Sort sets
 * the option in the shared ThemesTable, has the table sorted and then puts the loaded tiles in
 * order.
 */
using System.Globalization;
using System.Numerics;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;
using SortOptions = Beaconry.Slots.Runtime.ThemesTable.ThemesSortOptions;

namespace Beaconry.Lobby;

/// <summary>How one button of the sort bar stands while a certain option is chosen.</summary>
public sealed class SortAcitvateIcon
{
    /// <summary>Where the two pictures of the button stand.</summary>
    public float normalPosX, activePosX;
    public Node normalIcon = null!, activeIcon = null!;

    /// <summary>The highlighted one is shown.</summary>
    public bool isShow;
}

public sealed partial class LobbyWindow
{
    /// <summary>How far the tiles leave, upwards or downwards.</summary>
    const float SortWay = 2000;
    const float FavouriteDelay = 2;

    /// <summary>One for each <see cref="SortOptions"/>, in their order.</summary>
    public List<GameButton> sortBtns = [];
    /// <summary>
    /// Shapes the way in only; the way out has a fixed ease. As it stands here it is a straight
    /// line.
    /// </summary>
    public Curve resortMoveCurve = new([new(0, 0), new(1, 1)]);
    /// <summary>
    /// Needs an entry for every option that can be chosen, as ShowSortActivate looks it up without
    /// a check.
    /// </summary>
    public Dictionary<SortOptions, List<SortAcitvateIcon>> sortCurActivateDic = [];

    /// <summary>
    /// Serves both as index into sortBtns and as the number of the option, which is why the buttons
    /// must follow the order of the options.
    /// </summary>
    int curSortOptionIdx;
    /// <summary>
    /// True from the press until the tiles are back at rest, so a second press can't start from a
    /// position in mid-slide.
    /// </summary>
    bool sorting;
    Routine? coroutine;

    static ThemesTable Themes => Services.slotService.ThemesTable;

    void InitOptions()
    {
        curSortOptionIdx = (int)Themes.SortOption;
        foreach (GameButton button in sortBtns)
            button.pointClick = _ => OnSelectSortOption(button);
        ShowSortActivate(Themes.SortOption);
    }

    void ShowSortActivate(SortOptions option)
    {
        foreach (SortAcitvateIcon icon in sortCurActivateDic[option])
        {
            Tween move = Tween.To(icon.normalIcon, Props.LocalX, icon.normalPosX, 0.2f).Ease(Ease.Linear);
            if (!icon.isShow)
            {
                icon.activeIcon.Active = false;
                continue;
            }
            // The highlighted picture is put in place at once but shown only when the plain one
            // has finished its slide.
            icon.activeIcon.LocalPosition = new(icon.activePosX, icon.activeIcon.LocalPosition.Y, 0);
            move.OnDone(() => icon.activeIcon.Active = true);
        }
    }

    public void OnSelectSortOption(GameButton button)
    {
        int chosen = sortBtns.IndexOf(button);
        if (chosen == curSortOptionIdx || sorting)
            return;
        sorting = true;
        // Going from option 1 to 3 gives 1: the tiles leave towards +2000, are set to -2000 and
        // come back to rest. Going back gives the reverse.
        int direction = chosen < curSortOptionIdx ? -1 : 1;
        curSortOptionIdx = chosen;

        GameCenter.CommonAudio.PlayEffect("Swoosh");
        Node tiles = slotsContent.Node;
        float rest = tiles.LocalPosition.Y;
        // Fading is even while the way grows with the square: at v = 0.5 the tiles are half faded
        // but only 500 of 2000 away.
        Tween.Run(0.5f, v => Show((float)(1 - v), (float)(v * v) * direction * SortWay)).Ease(Ease.InCirc).For(this).OnDone(() =>
        {
            SdkService.TraceData("c_l_sort", new() { ["sort_id"] = chosen.ToString(CultureInfo.InvariantCulture) });
            // The tiles are fully transparent now, so neither the new order nor the jump to the
            // other side is seen.
            Sort((SortOptions)chosen);
            scrollRect.Share = new Vector2(0, scrollRect.Share.Y);
            ShowSortActivate(Themes.SortOption);
            Show(0, -direction * SortWay);
            Tween.Run(0.5f, v => Show((float)v, (float)(1 - v) * -direction * SortWay)).Ease(resortMoveCurve).For(this).OnDone(() =>
            {
                // Sets the exact end, even if the curve doesn't finish at 1.
                Show(1, 0);
                sorting = false;
            });
        });

        void Show(float alpha, float away)
        {
            slotsContent.Alpha = alpha;
            tiles.LocalPosition = tiles.LocalPosition with { Y = rest + away };
        }
    }

    /// <summary>
    /// These sort at once, without the slide.
    /// </summary>
    public void SortByLastPlayed() => Sort(SortOptions.Recent);
    public void SortByFavourite() => Sort(SortOptions.Favorite);
    public void SortByHot() => Sort(SortOptions.Hot);
    public void SortByNew() => Sort(SortOptions.New);
    public void SortByUnlockLevel() => Sort(SortOptions.Level);

    void Sort(SortOptions option)
    {
        // The option has to be set before the table is sorted by it.
        Themes.SortOption = option;
        Themes.SortThemesList();
        SortSlotsIcons();
    }

    void SortSlotsIcons()
    {
        // Expects that each loaded tile has been given its table by SetData.
        loadedIcons.Sort((a, b) => a.tbl!.CompareTo(b.tbl));
        // Bringing the tiles to the front one after the other leaves their nodes in the order of
        // the list.
        foreach (LobbyIcon icon in loadedIcons)
            icon.Node.ToFront();
    }

    /// <summary>The server hears of several changes at once, when the player has paused.</summary>
    public void OnSwitchFavourite(int themeId, bool favourite)
    {
        Themes.GetTable(themeId)?.Favourite = favourite;
        // Keeps the last choice for each machine, so pressing a heart twice leaves one entry.
        Services.slotService.favouriteSelect[themeId] = favourite;
        // Each change starts the wait again: presses at 0, 1 and 2.5 seconds lead to one request
        // at 4.5.
        coroutine?.Stop();
        coroutine = GameCoroutine.DelayCall(() =>
        {
            coroutine = null;
            Services.slotService.MarkFavouriteRequest();
        }, FavouriteDelay);
    }
}
