/*
 * Ties one method of an object to an event, as a delegate of the event's own type. Make binds a
 * new instance to the Run method for the event's number of values. That method passes the values
 * to a typed delegate where one could be made, and otherwise calls through reflection. CopyFor
 * makes the same call again for a copied owner.
 */
using System.Reflection;

namespace Engine;

/// <summary>One call that a file wired to an event.</summary>
sealed class AuthoredCall : IAuthoredCall
{
    readonly Type type;
    readonly Type[] given;
    readonly object owner;
    readonly MethodInfo method;
    /// <summary>
    /// Null means that the event's own values are passed on; an array holds the arguments to use in
    /// their place.
    /// </summary>
    readonly object?[]? constants;
    readonly MethodInvoker? invoker;
    readonly Delegate? direct;

    AuthoredCall(Type type, Type[] given, object owner, MethodInfo method, object?[]? constants)
    {
        (this.type, this.given, this.owner, this.method, this.constants) = (type, given, owner, method, constants);
        // Without constants the method is called as it is; anything else goes through reflection's invoker.
        bool isDirect = method.ReturnType == typeof(void) && constants is null or [] && given.All(part => !part.IsByRef);
        // Constants can only be an empty array here, so a plain Action fits, and Run1 and Run2
        // leave out the event's values. The next case compares value types because a delegate
        // can't box: an int for an object parameter has to go through the invoker.
        if (isDirect && constants != null)
            direct = method.CreateDelegate<Action>(owner);
        else if (isDirect && given.Length is > 0 and <= 2
            && method.GetParameters().Zip(given).All(pair => pair.First.ParameterType.IsValueType == pair.Second.IsValueType))
            direct = method.CreateDelegate((given.Length == 1 ? typeof(Action<>) : typeof(Action<,>)).MakeGenericType(given), owner);
        else if (isDirect && given.Length == 0)
            direct = method.CreateDelegate<Action>(owner);
        else
            invoker = MethodInvoker.Create(method);
    }

    public static Delegate Make(Type type, Type[] given, object owner, MethodInfo method, object?[]? constants)
    {
        var call = new AuthoredCall(type, given, owner, method, constants);
        MethodInfo run = typeof(AuthoredCall).GetMethod("Run" + given.Length, BindingFlags.Instance | BindingFlags.NonPublic)
            ?? throw new NotSupportedException($"Events with {given.Length} values can't be wired in files");
        return Delegate.CreateDelegate(type, call, given.Length == 0 ? run : run.MakeGenericMethod(given));
    }

    public Delegate CopyFor(Func<object, object> inCopy)
    {
        // Nodes and components among the constants are exchanged like the owner, or the copy would
        // act on the nodes it was copied from; other constants are shared.
        object?[]? copied = constants == null ? null
            : Array.ConvertAll(constants, constant => constant is Node or Component ? inCopy(constant) : constant);
        return Make(type, given, inCopy(owner), method, copied);
    }

    void Run0()
    {
        if (direct is Action call)
            call();
        else
            Invoke([]);
    }

    void Run1<T>(T value)
    {
        if (direct is Action<T> passing)
            passing(value);
        else if (direct is Action call)
            call();
        else
            Invoke([value]);
    }

    void Run2<T1, T2>(T1 first, T2 second)
    {
        if (direct is Action<T1, T2> passing)
            passing(first, second);
        else if (direct is Action call)
            call();
        else
            Invoke([first, second]);
    }

    void Run3<T1, T2, T3>(T1 first, T2 second, T3 third) => Invoke([first, second, third]);

    void Invoke(object?[] values) => invoker!.Invoke(owner, (constants ?? values).AsSpan());
}
