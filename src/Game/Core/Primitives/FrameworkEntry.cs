/*
 * Keeps one module for each exact type in a list that belongs to the current game. GetModule makes
 * and initializes a module on first request, and the frame calls and the shutdown then pass
 * through the list in that order.
 */
namespace Beaconry.Core;

/// <summary>A part of the framework that is ticked once per frame.</summary>
public abstract class FrameworkModule
{
    public virtual void Init() { }
    public virtual void Update(float elapseTime, float realElapseTime) { }
    public virtual void LateUpdate() { }
    public virtual void Shutdown() { }
}

/// <summary>The framework's modules, in the order in which they were first asked for.</summary>
public static class FrameworkEntry
{
    static List<FrameworkModule> frameworkModules => Game.Current.One<List<FrameworkModule>>();

    public static T GetModule<T>() where T : FrameworkModule, new()
    {
        // Compares exact types, so a listed subclass of T does not count as T.
        foreach (FrameworkModule known in frameworkModules)
            if (known.GetType() == typeof(T))
                return (T)known;

        T module = new();
        // Listed before Init, so that an Init which asks for its own type gets this module and not
        // a second one.
        frameworkModules.Add(module);
        module.Init();
        return module;
    }

    public static void Update(float elapseTime, float realElapseTime)
    {
        foreach (FrameworkModule module in frameworkModules)
            module.Update(elapseTime, realElapseTime);
    }

    public static void LateUpdate()
    {
        foreach (FrameworkModule module in frameworkModules)
            module.LateUpdate();
    }

    public static void ShutDown()
    {
        foreach (FrameworkModule module in frameworkModules)
            module.Shutdown();
        // Once the list is empty, the next GetModule makes and initializes a new module.
        frameworkModules.Clear();
    }
}
