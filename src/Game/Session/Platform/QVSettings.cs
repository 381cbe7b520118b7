namespace Beaconry.Session;

/// <summary>What of the platform's kit is switched on. The first billing that is on serves the store.</summary>
public sealed class QVSettings
{
    /// <summary>Debug mode.</summary>
    public bool environment;
    public bool androidGoogleIabEnabled = true;
    public bool androidAmazonIabEnabled;
    public bool androidHuaweiIabEnabled;
    public bool androidMycardEnabled;
    public bool androidAdyenEnabled;

    public static QVSettings Instance => Game.Current.One<QVSettings>();
}
