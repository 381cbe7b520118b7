/*
 * Sorts log4net's events by level onto the three channels of the engine's console.
 */
using log4net.Appender;
using log4net.Core;

namespace Beaconry.Framework.Logging;

/// <summary>Writes to the engine's console.</summary>
public sealed class LumbraDefaultLogAppender : AppenderSkeleton
{
    static readonly int ErrorLevel = Level.Error.Value, WarnLevel = Level.Warn.Value;

    readonly Log console = Game.Current.Log;

    protected override void Append(LoggingEvent loggingEvent)
    {
        if (loggingEvent.Level is not { } level)
            return;
        try
        {
            string text = RenderLoggingEvent(loggingEvent);
            // Tested from the highest down, so a level between two named ones falls to the lower;
            // Fatal goes out as an error.
            if (level.Value >= ErrorLevel)
                console.Error(text);
            else if (level.Value >= WarnLevel)
                console.Warning(text);
            else
                console.Info(text);
        }
        catch (Exception e)
        {
            // LumbraConsoleLogHooker knows this exception by "Appender.Append(" in its trace.
            console.Exception(e);
        }
    }
}
