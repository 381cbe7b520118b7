/*
 * Joins the game's logging interface to log4net: each request wraps the hierarchy's logger of that
 * name anew, and shutdown closes the hierarchy's appenders.
 */
using log4net.Repository.Hierarchy;

namespace Beaconry.Framework.Logging;

/// <summary>Hands out the loggers that <see cref="RuntimeInitializer"/> configured.</summary>
public sealed class QuillfernLoggerProvider : ILoggerProvider
{
    readonly Hierarchy loggers = Game.Current.One<Hierarchy>();

    public string Name => "QuillfernForLumbra";

    public ILogger GetLogger(string name) => new QuillfernLoggerWrap(loggers.GetLogger(name));

    public void Shutdown() => loggers.Shutdown();
}
