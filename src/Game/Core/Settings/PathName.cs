using System.Globalization;

namespace Beaconry.Core;

/// <summary>Everything that is opened by address. Content files may name entries by number, so the numbers stay.</summary>
public enum PathName
{
    None = 0,
    GMPanel = 1,
    DebugGaffePanel = 2,
    TablePath = 4,
    LoadingBaseWindow = 14,
    PreloadingWindow = 16,
    LoadingWindow = 17,
    loadingWindowFromSlotsToLobby = 18,
    LobbyWindow = 19,
    LobbyIcon = 20,
    GameUIForLandscape = 21,
    GameUIForPortrait = 22,
    WinCelebration = 23,
    SlotsPath = 24,
    SlotsLoadingPath = 25,
    SlotsRuleWindow = 26,
    AboutPageWindow = 27,
    EventsWindow = 28,
    UITopInfoWindow = 30,
    GameUIPopups = 50,
    LevelUpLitPopup = 51,
    GameUnlockLitPopup = 52,
    GameUnlockFullScreenPopup = 53,
    LevelUpRewardPopup = 54,
    StoreWindow = 80,
    DailyMissionWindowLandscape = 101,
    DailyMissionWindowPortrait = 102,
    ThreeDailyBonusWindow = 103,
    DailyMissionCompleteWindow = 104,
    PushYourLuckWindow = 105,
    GameTutorialWindow = 106,
    HighRollerWindow = 107,
    WelcomBonusWindow = 108,
    HighRollerPortraitWindow = 109,
    ProfileWindow = 110,
    NewsFadeWindow = 111,
    DancePartyWindow = 112,
    QuestWindow = 113,
    QuestUnlockPopup = 114,
    QuestRewardPopup = 115,
    ThreeDailyStaticWindow = 116,
    PushYourLuckPopWindow = 117,
    FirstPurchaseWindow = 118,
    FaceBookPopWindow = 119,
    FaceBookRewardWindow = 120,
}

public static class PathNameExtensions
{
    /// <summary>Where the thing lies, as <see cref="PathConfig"/> has it.</summary>
    public static string Address(this PathName name) => GameSettings.PathConfig.GetPath(name);

    /// <summary>For what each machine has of its own.</summary>
    public static string Address(this PathName name, int themeId) => string.Format(CultureInfo.InvariantCulture, name.Address(), themeId);
}
