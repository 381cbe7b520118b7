namespace Beaconry.Core;

/// <summary>The settings that start-up loads before anything else. The object made last is the one in force.</summary>
public sealed class GameSettings : Meditor
{
    public SlotsStartupSettings startupSettings = null!;
    public PathConfig pathConfig = null!;
    public GameModuleConfig gameModuleConfig = null!;

    public GameSettings() => Game.Current.One<Live>().Settings = this;

    public static GameSettings self => Game.Current.One<Live>().Settings
        ?? throw new InvalidOperationException("The game settings are not loaded yet.");

    public static PathConfig PathConfig => self.pathConfig;
    public static SlotsStartupSettings StartupSettings => self.startupSettings;
    public static GameModuleConfig GameModuleConfig => self.gameModuleConfig;

    sealed class Live
    {
        public GameSettings? Settings;
    }
}
