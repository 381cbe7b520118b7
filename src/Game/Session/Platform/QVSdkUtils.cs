/*
 * Fetches the run's id and the crash-report settings from the platform, and writes the kit's log
 * lines. The two getters go through the wrapper of the shared instance; Log uses only the game's
 * own log.
 */
namespace Beaconry.Session;

public sealed class QVSdkUtils
{
    const string tag = "qv";

    readonly BaseSdkUtilsWrapper wrapper = new QVSdkUtilsAndroid();

    static BaseSdkUtilsWrapper Wrapper => Game.Current.One<QVSdkUtils>().wrapper;

    /// <summary>The id of this run in the platform's events.</summary>
    public static string GetSeID() => Wrapper.GetSeID();

    /// <summary>Settings of the crash reports, as JSON; empty for none.</summary>
    public static string getBuglyData() => Wrapper.getBuglyData();

    public static void Log(QVLogType type, string msg) => Log(type, tag, msg);

    /// <summary>
    /// Only QVWarn is written as a warning; the other types, QVError included, are written as info.
    /// </summary>
    public static void Log(QVLogType type, string tag, string msg)
    {
        string line = $"[{tag}] {msg}";
        if (type == QVLogType.QVWarn)
            Game.Current.Log.Warning(line);
        else
            Game.Current.Log.Info(line);
    }
}

abstract class BaseSdkUtilsWrapper
{
    public abstract string GetSeID();
    public abstract string getBuglyData();
}

sealed class QVSdkUtilsAndroid : BaseSdkUtilsWrapper
{
    readonly PlatformClass utils = new("com.quorvane.sdk.lumbra3d.QVSdkUtilsWrapper");

    /// <summary>
    /// A null from the platform becomes an empty text, so callers need no null check.
    /// </summary>
    public override string GetSeID() => utils.Ask<string>("getQVSeid") ?? "";
    public override string getBuglyData() => utils.Ask<string>("getBuglyData") ?? "";
}
