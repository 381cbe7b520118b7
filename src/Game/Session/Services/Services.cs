/*
 * Gives static access to the game's services, which live in a Registry taken from Game.Current and
 * not in static fields. Each property goes through Live, and Live calls Filled, so the first
 * access to one service constructs them all, in a fixed order. A new service needs a property, a
 * Registry field and a line in Filled.
 */
using Beaconry.Metagame;
using Beaconry.Slots.Runtime;

namespace Beaconry.Session;

/// <summary>
/// Every service of the game, and the few values that the server sets for all of it. The services are made together
/// on first use; replies reach them in the order in which they stand here.
/// </summary>
public static partial class Services
{
    public static TokenService tokenService => Live.tokenService;
    public static PlayerService playerService => Live.playerService;
    public static SlotsService slotService => Live.slotService;
    public static DebugService debugService => Live.debugService;
    public static GMService gmService => Live.gmService;
    public static DailyMissionService dailyMissionService => Live.dailyMissionService;
    public static HarvestService harvestService => Live.harvestService;
    public static ThreeDailyBonusService threeDailyService => Live.threeDailyService;
    public static PushYourLuckService pushYourLuckService => Live.pushYourLuckService;
    public static ConfigDataService configDataService => Live.configDataService;
    public static LevelRewardService levelRewardService => Live.levelRewardService;
    public static TutorialService tutorialService => Live.tutorialService;
    public static HighRollerService highRollerService => Live.highRollerService;
    public static ProfileService profileService => Live.profileService;
    public static ActivityService activityService => Live.activityService;
    public static DancingPartyServices dancingPartyServices => Live.dancingPartyServices;
    public static QuestService questService => Live.questService;
    public static SdkService sdkService => Live.sdkService;
    public static StoreService storeService => Live.storeService;

    /// <summary>
    /// Runs on each access. After the first one, Filled costs just the test of its flag.
    /// </summary>
    static Registry Live => Game.Current.One<Registry>().Filled();

    sealed class Registry
    {
        /// <summary>
        /// These fields are null until Filled reaches their line, although their types deny it. A
        /// constructor may therefore use only the services made before its own.
        /// </summary>
        public TokenService tokenService = null!;
        public PlayerService playerService = null!;
        public SlotsService slotService = null!;
        public DebugService debugService = null!;
        public GMService gmService = null!;
        public DailyMissionService dailyMissionService = null!;
        public HarvestService harvestService = null!;
        public ThreeDailyBonusService threeDailyService = null!;
        public PushYourLuckService pushYourLuckService = null!;
        public ConfigDataService configDataService = null!;
        public LevelRewardService levelRewardService = null!;
        public TutorialService tutorialService = null!;
        public HighRollerService highRollerService = null!;
        public ProfileService profileService = null!;
        public ActivityService activityService = null!;
        public DancingPartyServices dancingPartyServices = null!;
        public QuestService questService = null!;
        public SdkService sdkService = null!;
        public StoreService storeService = null!;
        bool isFilled;

        // Not the constructor: a service that is being made may already ask for those before it.
        public Registry Filled()
        {
            if (isFilled)
                return this;
            // Set before the first constructor runs, because a constructor that reads a property
            // here enters Filled again. It then gets the half-filled registry back at once; with
            // the flag set at the end, the calls would recurse without end. While playerService is
            // being made, for example, tokenService is ready but slotService is still null.
            isFilled = true;
            // TokenService adds its NetEvent listener in its constructor, so the place of a line
            // here also settles when a service starts to listen. Moving a line can change both who
            // handles a reply first and what a constructor finds ready.
            tokenService = new();
            playerService = new();
            slotService = new();
            debugService = new();
            gmService = new();
            dailyMissionService = new();
            harvestService = new();
            threeDailyService = new();
            pushYourLuckService = new();
            configDataService = new();
            levelRewardService = new();
            tutorialService = new();
            highRollerService = new();
            profileService = new();
            activityService = new();
            dancingPartyServices = new();
            questService = new();
            sdkService = new();
            storeService = new();
            return this;
        }
    }
}
