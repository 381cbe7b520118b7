/*
 * Turns the game's log calls into log4net calls. Each public method only picks a level and passes
 * on to one of the two Write methods, of which the formatting one ends in the plain one.
 */
using System.Globalization;
using log4net.Core;

namespace Beaconry.Framework.Logging;

public sealed class QuillfernLoggerWrap(log4net.Core.ILogger _mInnerLogger) : ILogger
{
    public void Debug(object? message) => Write(Level.Debug, message);
    public void Info(object? message) => Write(Level.Info, message);
    public void InfoFormat(string format, params object?[] args) => Write(Level.Info, format, args);
    public void Warn(object? message) => Write(Level.Warn, message);
    public void Error(object? message) => Write(Level.Error, message);
    public void Fatal(object? message) => Write(Level.Fatal, message);

    public void DebugFormat(string format, params object?[] args) => Write(Level.Debug, format, args);
    public void WarnFormat(string format, params object?[] args) => Write(Level.Warn, format, args);
    public void Error(object? message, Exception exception) => Write(Level.Error, message, exception);
    public void ErrorFormat(string format, params object?[] args) => Write(Level.Error, format, args);
    public void Fatal(object? message, Exception exception) => Write(Level.Fatal, message, exception);
    public void FatalFormat(string format, params object?[] args) => Write(Level.Fatal, format, args);

    /// <summary>
    /// log4net takes the given type as the border between logging code and its caller, so a layout
    /// that prints locations names the code that called this wrapper.
    /// </summary>
    void Write(Level level, object? message, Exception? exception = null) =>
        _mInnerLogger.Log(typeof(QuillfernLoggerWrap), level, message, exception);

    void Write(Level level, string format, object?[] args)
    {
        // Asked first, so that a disabled level costs no formatting. The invariant culture writes
        // 1.5 alike on all machines.
        if (_mInnerLogger.IsEnabledFor(level))
            Write(level, string.Format(CultureInfo.InvariantCulture, format, args));
    }
}
