using System.Globalization;
using log4net.Appender;
using log4net.Core;

namespace Beaconry.Framework.Logging;

/// <summary>Writes a file of its own for each run, into "GameLogs" in the data folder.</summary>
public sealed class LumbraDefaultLogFileAppender : AppenderSkeleton
{
    readonly Lock mLockObj = new();
    readonly Log console = Game.Current.Log;
    readonly StreamWriter mWriter;

    public LumbraDefaultLogFileAppender()
    {
        string name = Game.Current.Clock.Now.ToString("yyyy_MM_dd-HH_mm_ss", CultureInfo.InvariantCulture) + ".log";
        Game.Current.One<Latest>().Name = name;
        string folder = Path.Combine(Game.Current.Host.DataFolder, "GameLogs");
        Directory.CreateDirectory(folder);
        mWriter = new StreamWriter(Path.Combine(folder, name)) { AutoFlush = true };
        mWriter.WriteLine($"LumbraVersion : {typeof(Game).Assembly.GetName().Version} ,app verison : {Game.Current.Host.Version} , "
            + $"platform : {Environment.OSVersion.Platform} ,isdevelopbuild : {IsDevelopmentBuild} .");
    }

    /// <summary>The file opened last.</summary>
    public static string? CurrentLogName => Game.Current.One<Latest>().Name;

#if DEBUG
    const bool IsDevelopmentBuild = true;
#else
    const bool IsDevelopmentBuild = false;
#endif

    protected override void Append(LoggingEvent loggingEvent)
    {
        try
        {
            string text = RenderLoggingEvent(loggingEvent);
            lock (mLockObj)
                mWriter.WriteLine(text);
        }
        catch (Exception e)
        {
            console.Exception(e);
        }
    }

    protected override void OnClose()
    {
        base.OnClose();
        lock (mLockObj)
            mWriter.Dispose();
    }

    sealed class Latest
    {
        public string? Name;
    }
}
