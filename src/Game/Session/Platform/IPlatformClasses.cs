namespace Beaconry.Session;

/// <summary>
/// The platform's kit: classes with static methods, called by name. Results of longer work come later, from another
/// thread, to the callback that was set for the class.
/// </summary>
public interface IPlatformClasses
{
    object? CallStatic(string type, string method, params object?[] arguments);
}

/// <summary>What the kit calls back, from any thread, with one JSON text a result.</summary>
public interface IPlatformCallback
{
    void onCommonResult(string result);
}

/// <summary>One class of the kit.</summary>
sealed class PlatformClass(string name)
{
    public void Call(string method, params object?[] arguments) => Platform.Classes.CallStatic(name, method, arguments);

    /// <summary>The default where the kit gives nothing.</summary>
    public T? Ask<T>(string method) => Platform.Classes.CallStatic(name, method) is T answer ? answer : default;
}

/// <summary>Holds the kit of the running game.</summary>
public sealed class Platform
{
    IPlatformClasses? classes;

    /// <summary>The stand-in of this machine, unless a test sets another one.</summary>
    public static IPlatformClasses Classes
    {
        get
        {
            Platform platform = Game.Current.One<Platform>();
            return platform.classes ??= Game.Current.One<PlatformStandIn>();
        }
        set => Game.Current.One<Platform>().classes = value;
    }
}
