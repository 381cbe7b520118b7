using System.Globalization;

namespace Beaconry.Framework.Logging;

/// <summary>Passes the engine's exceptions and failed assertions on to the loggers "Exception" and "Assert".</summary>
public static class LumbraConsoleLogHooker
{
    public static void Init() => Game.Current.Log.Written += LogHandler;

    public static void LogHandler(string condition, string stackTrace, LogLevel type)
    {
        // An appender that fails reports an exception itself, which must not come back to it.
        if (type is not (LogLevel.Exception or LogLevel.Assert) || stackTrace.Contains("Appender.Append("))
            return;
        Loggers loggers = Game.Current.One<Loggers>();
        string time = Game.Current.Clock.Now.ToString("[yyyy-MM-dd HH:mm:ss]", CultureInfo.InvariantCulture);
        if (type == LogLevel.Exception)
            loggers.Exception.Value?.Error($"{time}{condition}{Environment.NewLine}{stackTrace}");
        else
            loggers.Assert.Value?.Error(time + condition + stackTrace);
    }

    sealed class Loggers
    {
        public readonly Lazy<ILogger?> Exception = LoggerManager.Later("Exception");
        public readonly Lazy<ILogger?> Assert = LoggerManager.Later("Assert");
    }
}
