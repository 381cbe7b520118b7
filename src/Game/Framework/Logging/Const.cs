/*
 * Names the logging configuration and holds the XML that RuntimeInitializer falls back to when
 * neither the data folder nor the assembly has a file of that name.
 */
namespace Beaconry.Framework.Logging;

public static class Const
{
    public const string ConfigName = "quillfern";
    public const string ConfigSuffix = ".xml";

    /// <summary>Everything goes to the console.</summary>
    public const string DefaultConfig = """
        <log4net>
          <appender name="lumbraConsole" type="LumbraDefaultLogAppender">
            <layout type="PatternLayout">
              <conversionPattern value="[%level][%logger] %message" />
            </layout>
          </appender>
          <root>
            <level value="DEBUG" />
            <appender-ref ref="lumbraConsole" />
          </root>
        </log4net>
        """;
}
