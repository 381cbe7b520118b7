/*
 * Holds one on/off flag per feature, all on until something sets them otherwise;
 * GameSettings.GameModuleConfig gives the object in force.
 */
namespace Beaconry.Core;

/// <summary>Switches of whole features.</summary>
public sealed class GameModuleConfig
{
    public bool DailyMissionOpen = true;
    public bool ShopOpen = true;
    public bool HighRollingOpen = true;
    public bool GameGuideOpen = true;
    public bool PushYourLuckOpen = true;
    public bool ScratchCardOpen = true;
    public bool HourBonusOpen = true;
    public bool DancePartyOpen = true;
    public bool QuestOpen = true;
}
