/*
 * Builds the lobby's machine tiles, runs their jackpot counters and culls those outside the
 * viewport. LoadIcons sorts the themes and loads at most five; when these have arrived or failed,
 * OnFirstPage leads to ShowFirstPage, directly or by way of the tutorial window, and only there
 * does loading of the rest begin. loadedIcons is the shared state: AddIcon keeps it in theme
 * order, while the counters, the culling and the guide read it. iconsAlready is one of two flags
 * that CheckIfAllAlready needs before the lobby reports ready.
 */
using System.Numerics;
using Beaconry.Metagame;
using Beaconry.Slots.Runtime;

namespace Beaconry.Lobby;

// The tiles come in two stages: a first page, with which the lobby can be used, and all others behind it.
public sealed partial class LobbyWindow
{
    const int FirstPage = 5;
    const float TileShare = 0.925f;

    public ScrollView scrollRect = null!;
    public Layout layoutGroup = null!;

    /// <summary>Holds the tiles.</summary>
    public Fader slotsContent = null!;

    /// <summary>The templates of the tiles, by theme.</summary>
    readonly Dictionary<int, Node> prefabCachePool = [];
    readonly List<LobbyIcon> loadedIcons = [];

    // There, or not to be had.
    int iconLoaded;
    bool jackpotCounter;

    void LoadIcons()
    {
        iconsAlready = false;
        iconLoaded = 0;
        prefabCachePool.Clear();
        foreach (LobbyIcon old in loadedIcons)
            old.Node.Destroy();
        loadedIcons.Clear();

        List<ThemeTable> themes = [.. Services.slotService.ThemesTable.list.Order()];
        Game.Log.Info($"The lobby has {themes.Count} machines");
        // With three themes this is 3 and the second list is empty; a plain 5 would slice past the
        // end.
        int first = Math.Min(FirstPage, themes.Count);
        LoadIcons(themes[..first], () => OnFirstPage(themes[first..]));
    }

    void LoadIcons(List<ThemeTable> themes, Action done)
    {
        if (themes.Count == 0)
            done();
        // iconLoaded runs on across both stages, so the target is relative: of 12 themes the first
        // call waits for 5, the second for 5 + 7 = 12.
        int wanted = iconLoaded + themes.Count;
        foreach (ThemeTable theme in themes)
        {
            string address = PathName.LobbyIcon.Address(theme.ID);
            loader.Load(address,
                template =>
                {
                    prefabCachePool[theme.ID] = template;
                    AddIcon(theme);
                    Count();
                },
                error =>
                {
                    Game.Log.Warning($"{address} {error}");
                    // A failure counts too; otherwise one missing template would hold back done,
                    // and with it the lobby.
                    Count();
                });
        }

        void Count()
        {
            if (++iconLoaded == wanted)
                done();
        }
    }

    void AddIcon(ThemeTable theme)
    {
        Node template = prefabCachePool[theme.ID], tile = template.Clone(slotsContent.Node);
        tile.Scale = Vector3.One;
        tile.LocalPosition = Vector3.Zero;
        tile.Size = template.Size * TileShare;

        LobbyIcon icon = tile.Get<LobbyIcon>()!;
        icon.themeId = theme.ID;
        icon.SetData(theme);
        icon.callback = OnThemeBtn;
        icon.switchFavorite = OnSwitchFavourite;

        // Templates arrive in any order; the tiles stand in theirs.
        int before = loadedIcons.FindIndex(other => other.tbl!.CompareTo(theme) > 0);
        // A result of -1 means that no tile sorts after this one, so it goes last; 3 joins 1, 2, 5
        // at index 2.
        loadedIcons.Insert(before < 0 ? loadedIcons.Count : before, icon);
        tile.Index = loadedIcons.IndexOf(icon);
    }

    void OnFirstPage(List<ThemeTable> others)
    {
        Game.Log.Info("First Page SlotsItem Loaded");
        if (!Modules.GameGuideOpen)
        {
            ShowFirstPage(others);
            return;
        }
        // A tutorial window that fails to open leads on as well, so it can't keep the lobby from
        // becoming ready.
        Windows.OpenWindow(PathName.GameTutorialWindow.Address(), callback: _ => ShowFirstPage(others), failed: _ => ShowFirstPage(others));
    }

    void ShowFirstPage(List<ThemeTable> others)
    {
        layoutGroup.Apply();
        JackpotCounterInit();
        ShowGuid();
        // Set before the check, which returns unless the popups are done too; whichever comes last
        // completes the lobby.
        iconsAlready = true;
        CheckIfAllAlready();

        LoadIcons(others, () =>
        {
            // Runs again because the tiles of the second stage were not in the list at the first
            // call.
            JackpotCounterInit();
            PrepareLoadingScreens();
        });
    }

    /// <summary>A tap on a tile leads to its machine's world without a dark moment between.</summary>
    void PrepareLoadingScreens()
    {
        foreach (LobbyIcon icon in loadedIcons)
        {
            if (!icon.isLocked)
                Windows.LoadWindow(PathName.SlotsLoadingPath.Address(icon.themeId));
        }
    }

    /// <summary>Points at the third machine.</summary>
    void ShowGuid()
    {
        if (Services.tutorialService.CheckTutorialEffected(WelcomeTaken) && loadedIcons.Count >= 3 && loadedIcons[2].pan_rect is { } target)
            TutorialEventData.Show(1, 101, target.WorldPosition, target);
    }

    /// <summary>Draws only what can be seen.</summary>
    void Cull(Vector2 share)
    {
        Rect view = scrollRect.Viewport.Rect;
        foreach (LobbyIcon icon in loadedIcons)
        {
            float center = scrollRect.Viewport.ToLocal(icon.Node.ToWorld(new(icon.Node.Rect.Center, 0))).X, half = icon.Node.Rect.Width / 2;
            // Allows half a tile's width on both sides: in a view from 0 to 1000, a tile 200 wide
            // is drawn while its center lies between -100 and 1100.
            bool isSeen = center > view.X - half && center < view.Right + half;
            icon.graphic.Enabled = isSeen;
            if (!isSeen)
                icon.isPlaying = false;
            else if (icon is { isPlayAnim: true, isPlaying: false, graphic: SkeletonView figure })
            {
                icon.isPlaying = true;
                figure.Play(icon.animName);
            }
        }
    }

    // ---- jackpots ----

    void JackpotCounterInit()
    {
        jackpotCounter = true;
        foreach (LobbyIcon icon in loadedIcons)
        {
            SlotsLobbySet? set = lobbyProgressiveSettings.map.GetValueOrDefault(icon.themeId);
            icon.jackpotObj?.Active = set != null;
            if (set == null)
                continue;
            icon.jackpotTxt?.SetTo(set.startup + (ulong)Game.Dice.Float(0, set.initMax - set.startup));
            icon.jackpotPerSecAdd = set.perSecondAdd;
        }
    }

    protected override void OnFrame()
    {
        ShowLuck();
        if (!jackpotCounter)
            return;
        foreach (LobbyIcon icon in loadedIcons)
        {
            if (icon.jackpotPerSecAdd == 0 || icon.jackpotTxt == null)
                continue;
            // Only whole coins reach the label. At 1.5 a second and 0.25 seconds a frame the rest
            // grows to 0.375, 0.75, 1.125; then 1 is added and 0.125 kept.
            icon.JackpotRest += Game.Clock.Delta * icon.jackpotPerSecAdd;
            if (icon.JackpotRest < 1)
                continue;
            ulong whole = (ulong)icon.JackpotRest;
            icon.JackpotRest -= whole;
            icon.jackpotTxt.SetTo(icon.jackpotTxt.TargetValue + whole);
        }
    }
}
