/*
 * Checks how logging is configured and where its lines end up. Configure optionally writes a
 * quillfern.xml into the host's data folder, then initializes the library, installs the logger
 * provider and hooks the game's own log, in that order. Loggers are afterwards fetched by name
 * from the static LoggerManager. Output is observed either through the Written event, collected in
 * console, or by reading the log file from disk.
 */
using Beaconry.Framework.Logging;

namespace Beaconry.Tests.Framework;

public sealed class LoggingTests : IDisposable
{
    readonly HeadlessHost host = new();
    readonly Game game;
    readonly List<(string Text, LogLevel Level)> console = [];

    public LoggingTests()
    {
        game = new Game(host, "");
        // The Written event still delivers lines with this switched off, which is what the tests
        // rely on.
        game.Log.Console = false;
        game.Log.Written += (text, _, level) => console.Add((text, level));
    }

    public void Dispose()
    {
        game.Dispose();
        // The folder exists only if something was written, and Directory.Delete throws when it is
        // missing.
        if (Directory.Exists(host.DataFolder))
            Directory.Delete(host.DataFolder, true);
    }

    void Configure(string? own = null)
    {
        // Null writes no file, so the default configuration applies.
        if (own != null)
        {
            Directory.CreateDirectory(host.DataFolder);
            File.WriteAllText(Path.Combine(host.DataFolder, "quillfern.xml"), own);
        }
        RuntimeInitializer.InitQuillfern();
        LoggerManager.SetCurrentLoggerProvider(new QuillfernLoggerProvider());
        LumbraConsoleLogHooker.Init();
    }

    /// <summary>
    /// The root level is WARN, so lower levels are dropped, and the short layout keeps the expected
    /// lines free of times and logger names.
    /// </summary>
    static string Appender(string type, string layout = """<layout type="PatternLayout"><conversionPattern value="%level %message" /></layout>""") =>
        $"""<log4net><appender name="a" type="{type}">{layout}</appender><root><level value="WARN" /><appender-ref ref="a" /></root></log4net>""";

    [Fact]
    public void Everything_goes_to_the_console_by_default()
    {
        Configure();
        // Without a file of one's own, configuring logs one warning itself; it is cleared so that
        // the comparison below sees only the four calls.
        Assert.Equal(LogLevel.Warning, Assert.Single(console).Level);
        console.Clear();
        ILogger log = LoggerManager.GetLogger("ABItem")!;
        log.Debug("d");
        log.InfoFormat("{0} of {1}", 1, 2.5);
        log.Warn("w");
        log.Fatal("f");
        Assert.Equal(
        [
            ("[DEBUG][ABItem] d", LogLevel.Log), ("[INFO][ABItem] 1 of 2.5", LogLevel.Log),
            ("[WARN][ABItem] w", LogLevel.Warning), ("[FATAL][ABItem] f", LogLevel.Error),
        ], console);
    }

    [Fact]
    public void The_players_own_file_may_write_a_log_file()
    {
        Configure(Appender("LumbraDefaultLogFileAppender"));
        Assert.Equal(("Use application config from read&write path .", LogLevel.Log), Assert.Single(console));
        LoggerManager.GetLogger("X")!.Info("too low");
        LoggerManager.GetLogger("X")!.Error("kept");
        // This goes to the game's log and not to a logger. It reaches the file through the hook,
        // as a line of level ERROR.
        game.Log.Exception(new TimeoutException("boom"));
        LoggerManager.Shutdown();

        string[] lines = File.ReadAllLines(Path.Combine(host.DataFolder, "GameLogs", LumbraDefaultLogFileAppender.CurrentLogName!));
        Assert.StartsWith("LumbraVersion : ", lines[0]);
        Assert.Contains(" ,app verison : 1.0.0 , platform : ", lines[0]);
        // The header takes the first line, and "too low" falls under the WARN threshold, so "kept"
        // comes second.
        Assert.Equal("ERROR kept", lines[1]);
        Assert.Matches(@"^ERROR \[\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\]TimeoutException: boom$", lines[2]);
    }

    /// <summary>
    /// One type is no appender at all, the other is a genuine one from log4net; both are turned
    /// down with a warning that names the type.
    /// </summary>
    [Theory]
    [InlineData("System.IO.StringWriter")]
    [InlineData("log4net.Appender.RollingFileAppender, log4net")]
    public void A_file_makes_only_what_is_meant_for_it(string type)
    {
        Configure(Appender(type));
        Assert.Contains(console, line => line.Level == LogLevel.Warning && line.Text.Contains(type));
        // Nothing is asserted here: the call only has to return without throwing.
        LoggerManager.GetLogger("X")!.Error("heard by nobody");
    }

    [Fact]
    public void A_broken_file_leaves_logging_off()
    {
        // A DOCTYPE inside the root element is malformed XML. The exception leaves Configure, and
        // no provider is in place afterwards, so GetLogger returns null.
        Assert.ThrowsAny<System.Xml.XmlException>(() => Configure("<log4net><!DOCTYPE x>"));
        Assert.Null(LoggerManager.GetLogger("X"));
        Assert.Throws<NullReferenceException>(() => LoggerManager.SetCurrentLoggerProvider(null!));
    }
}
