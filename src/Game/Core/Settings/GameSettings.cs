namespace Beaconry.Core;

/// <summary>The settings that start-up loads before anything else. The object made last is the one in force.</summary>
public sealed class GameSettings : Meditor
{
    public SlotsStartupSettings startupSettings = null!;
    public PathConfig pathConfig = null!;
    public GameModuleConfig gameModuleConfig = null!;

    public GameSettings() => Live<GameSettings>.One = this;

    public static GameSettings self => Live<GameSettings>.Needed;

    public static PathConfig PathConfig => self.pathConfig;
    public static SlotsStartupSettings StartupSettings => self.startupSettings;
    public static GameModuleConfig GameModuleConfig => self.gameModuleConfig;
}
