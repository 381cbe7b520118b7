/*
 * Lets code log by name without knowing the library that writes; LoggerManager holds the provider
 * and asks it for loggers.
 */
namespace Beaconry.Framework.Logging;

public interface ILogger
{
    void Debug(object? message);
    void Info(object? message);
    void InfoFormat(string format, params object?[] args);
    void Warn(object? message);
    void Error(object? message);
    void Fatal(object? message);
}

public interface ILoggerProvider
{
    ILogger? GetLogger(string name);

    /// <summary>Writes out and closes what is open.</summary>
    void Shutdown();
}
