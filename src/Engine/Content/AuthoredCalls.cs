using System.Reflection;
using System.Text;

namespace Engine;

/// <summary>Reads callbacks: lists of calls such as "#Panel/Amount.Show(3)".</summary>
static class AuthoredCalls
{
    public static Plan PlanFor(ContentValue value, Type type, string what, ContentReading reading)
    {
        MethodInfo raised = type.GetMethod("Invoke")!;
        List<ContentValue> written = value.Kind == ContentKind.List ? value.Items : [value];
        if (raised.ReturnType != typeof(void) || written.Exists(call => call.Kind != ContentKind.Text))
        {
            reading.Error(value, $"{what} wants calls [\"#Path.Method()\"], not {value}");
            return Plan.Nothing;
        }

        Type[] given = [.. raised.GetParameters().Select(parameter => parameter.ParameterType)];
        List<Func<Delegate?>> calls = [];
        foreach (ContentValue call in written)
        {
            if (PlanCall(call, type, given, reading) is { } make)
                calls.Add(make);
        }
        return new(() =>
        {
            Delegate? all = null;
            foreach (Func<Delegate?> make in calls)
                all = Delegate.Combine(all, make());
            return all;
        });
    }

    static Func<Delegate?>? PlanCall(ContentValue call, Type type, Type[] given, ContentReading reading)
    {
        int bracket = call.Text.IndexOf('(');
        int dot = (bracket < 0 ? call.Text : call.Text[..bracket]).LastIndexOf('.');
        if (!call.IsReference || dot < 0 || bracket >= 0 && !call.Text.EndsWith(')'))
        {
            reading.Error(call, $"{call} is no call; write \"#Path.Method()\"");
            return null;
        }
        if (reading.References == null)
        {
            reading.Error(call, $"{call} calls a node, but only templates have nodes");
            return null;
        }
        if (reading.References.Targets(call, call.Text[1..dot]) is not { } targets)
            return null;

        string name = call.Text[(dot + 1)..(bracket < 0 ? call.Text.Length : bracket)];
        List<ContentValue>? constants = bracket < 0 ? null : ArgumentsOf(call, call.Text[(bracket + 1)..^1]);
        foreach ((Type target, Func<object?> made) in targets)
        {
            List<MethodInfo> methods = MethodsOf(target).FindAll(method => NameOf(method) == name);
            if (methods.Count == 0)
                continue;
            MethodInfo? method = constants == null
                ? methods.Find(method => Takes(method, given)) ?? methods.Find(method => method.GetParameters().All(parameter => parameter.HasDefaultValue))
                : methods.Find(method => constants.Count <= method.GetParameters().Length && method.GetParameters().Skip(constants.Count).All(parameter => parameter.HasDefaultValue));
            if (method == null)
            {
                string wanted = string.Join(" or ", methods.Select(method => $"({string.Join(", ", method.GetParameters().Select(parameter => Plain(parameter.ParameterType)))})"));
                reading.Error(call, $"{target.Name}.{name} takes {wanted}, not ({string.Join(", ", constants?.Select(constant => constant.ToString()) ?? given.Select(Plain))})");
                return null;
            }

            ParameterInfo[] parameters = method.GetParameters();
            bool passes = constants == null && parameters.Length == given.Length && Takes(method, given);
            Plan[] plans = passes ? [] : [.. parameters.Select((parameter, i) => i < constants?.Count
                ? reading.PlanFor(constants[i], parameter.ParameterType, $"{target.Name}.{name}({parameter.Name})")
                : Plan.Of(parameter.DefaultValue))];
            return () => made() is { } owner ? AuthoredCall.Make(type, given, owner, method, passes ? null : Array.ConvertAll(plans, plan => plan.Make())) : null;
        }
        IEnumerable<string> known = targets.SelectMany(target => MethodsOf(target.Type)).Select(NameOf);
        reading.Error(call, $"{(targets.Count == 1 ? targets[0].Type.Name : $"\"{call.Text[..dot]}\"")} has no method \"{name}\"{Nearest.Hint(name, known)}");
        return null;
    }

    /// <summary>Public methods, and properties that are set like a method with one argument.</summary>
    static List<MethodInfo> MethodsOf(Type type) =>
        [.. type.GetMethods(BindingFlags.Public | BindingFlags.Instance).Where(method =>
            !method.IsGenericMethodDefinition && method.DeclaringType != typeof(object) && (!method.IsSpecialName || method.Name.StartsWith("set_")))];

    static string NameOf(MethodInfo method) => method.IsSpecialName ? method.Name[4..] : method.Name;

    static bool Takes(MethodInfo method, Type[] given)
    {
        ParameterInfo[] parameters = method.GetParameters();
        if (parameters.Length != given.Length)
            return false;
        for (int i = 0; i < given.Length; i++)
        {
            if (!parameters[i].ParameterType.IsAssignableFrom(given[i]))
                return false;
        }
        return true;
    }

    static string Plain(Type type) => type == typeof(float) ? "number" : type == typeof(string) ? "text" : Binder.Name(type);

    /// <summary>Constants between the brackets, as they would stand in a list; names need no quotes.</summary>
    static List<ContentValue> ArgumentsOf(ContentValue call, string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return [];
        ContentText list = ContentText.Parse("", Encoding.UTF8.GetBytes($"[{text}]"));
        if (list.Root == null)
            return [.. text.Split(',').Select(part => Constant(part.Trim().Trim('\'')))];
        return list.Root.Items.ConvertAll(Copy);

        ContentValue Constant(string part)
        {
            ContentText word = ContentText.Parse("", Encoding.UTF8.GetBytes(part));
            return word.Root != null ? Copy(word.Root) : new() { Kind = ContentKind.Text, Text = part, Place = call.Place, Origin = call.Origin };
        }

        ContentValue Copy(Written written) => new()
        {
            Kind = written.Kind, Text = written.Text, Place = call.Place, Origin = call.Origin, Items = written.Items.ConvertAll(Copy),
        };
    }
}

/// <summary>One call that a file wired to an event.</summary>
sealed class AuthoredCall : IAuthoredCall
{
    readonly Type type;
    readonly Type[] given;
    readonly object owner;
    readonly MethodInfo method;
    readonly object?[]? constants;
    readonly MethodInvoker? invoker;
    readonly Delegate? direct;

    AuthoredCall(Type type, Type[] given, object owner, MethodInfo method, object?[]? constants)
    {
        (this.type, this.given, this.owner, this.method, this.constants) = (type, given, owner, method, constants);
        // Without constants the method is called as it is; anything else goes through reflection's invoker.
        bool isDirect = method.ReturnType == typeof(void) && constants is null or [] && given.All(part => !part.IsByRef);
        if (isDirect && constants != null)
            direct = method.CreateDelegate<Action>(owner);
        else if (isDirect && given.Length is > 0 and <= 2 && method.GetParameters().Zip(given).All(pair => pair.First.ParameterType.IsValueType == pair.Second.IsValueType))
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

    public Delegate CopyFor(Func<object, object> inCopy) =>
        Make(type, given, inCopy(owner), method, constants == null ? null : Array.ConvertAll(constants, constant => constant is Node or Component ? inCopy(constant) : constant));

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
