namespace Beaconry.Framework.Logging;

/// <summary>Named loggers for libraries. There are none until a provider is set: callers must bear null.</summary>
public static class LoggerManager
{
    static Holder holder => Game.Current.One<Holder>();

    public static void SetCurrentLoggerProvider(ILoggerProvider provider) =>
        holder.Provider = provider
            ?? throw new NullReferenceException("The current logger provider that you want to set is null!");

    public static ILogger? GetLogger(string name) => holder.GetLogger(name);

    /// <summary>
    /// A logger that is looked up when it is first needed, from any thread. The answer stays,
    /// also when it was that there is none.
    /// </summary>
    public static Lazy<ILogger?> Later(string name)
    {
        Holder loggers = holder;
        return new(() => loggers.GetLogger(name));
    }

    public static void Shutdown() => holder.Provider?.Shutdown();

    sealed class Holder
    {
        public ILoggerProvider? Provider;

        public ILogger? GetLogger(string name) => Provider?.GetLogger(name);
    }
}
