/*
 * Turns the calls written for an event into a plan that makes one combined delegate. PlanCall cuts
 * each text into target, method and arguments, finds the possible targets through the reading's
 * references, chooses an overload and plans its arguments. Faults are reported during this
 * planning. The functions that it returns run later, when the plan is made, and build the
 * delegates with AuthoredCall.Make.
 */
using System.Reflection;
using System.Text;

namespace Engine;

/// <summary>Reads callbacks: lists of calls such as "#Panel/Amount.Show(3)".</summary>
static class AuthoredCalls
{
    public static Plan PlanFor(ContentValue value, Type type, string what, ContentReading reading)
    {
        MethodInfo raised = type.GetMethod("Invoke")!;
        // A single text counts as a list with one call.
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
            // A call with a fault is left out, and those after it are still checked.
            if (PlanCall(call, type, given, reading) is { } make)
                calls.Add(make);
        }
        return new(() =>
        {
            // Combine accepts null on either side, so a call without a target drops out, and the
            // result is null when none is left.
            Delegate? all = null;
            foreach (Func<Delegate?> make in calls)
                all = Delegate.Combine(all, make());
            return all;
        });
    }

    static Func<Delegate?>? PlanCall(ContentValue call, Type type, Type[] given, ContentReading reading)
    {
        int bracket = call.Text.IndexOf('(');
        // The dot is sought before the bracket, since arguments may hold dots too: in
        // "#Panel/Amount.Show(1.5)" the last dot of the whole text would cut the number.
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

        // "#Panel/Amount.Show(3)" gives the name "Show" and the arguments "3". Without a bracket
        // the constants stay null, which lets the event's values through; empty brackets give an
        // empty list instead.
        string name = call.Text[(dot + 1)..(bracket < 0 ? call.Text.Length : bracket)];
        List<ContentValue>? constants = bracket < 0 ? null : ArgumentsOf(call, call.Text[(bracket + 1)..^1]);
        // The first target that has a method of this name decides: when none of its overloads
        // fits, that is an error and later targets are not tried.
        foreach ((Type target, Func<object?> made) in targets)
        {
            List<MethodInfo> methods = MethodsOf(target).FindAll(method => NameOf(method) == name);
            if (methods.Count == 0)
                continue;
            // Without brackets, an overload that takes the event's values goes before one that
            // needs no arguments. With brackets the number of constants decides, and their types
            // are checked when each one is planned below.
            MethodInfo? method = constants == null
                ? methods.Find(method => Takes(method, given)) ?? methods.Find(method => CanGoWith(method, 0))
                : methods.Find(method => CanGoWith(method, constants.Count));
            if (method == null)
            {
                string wanted = string.Join(" or ", methods.Select(method => Listed(method.GetParameters().Select(parameter => Plain(parameter.ParameterType)))));
                string got = Listed(constants?.Select(constant => constant.ToString()) ?? given.Select(Plain));
                reading.Error(call, $"{target.Name}.{name} takes {wanted}, not {got}");
                return null;
            }

            ParameterInfo[] parameters = method.GetParameters();
            // When the event's values are not passed, constants fill the first parameters and
            // defaults the rest: Show(3) on a method with the parameters (int amount, bool fast =
            // true) gets 3 and true.
            bool passes = constants == null && parameters.Length == given.Length && Takes(method, given);
            Plan[] plans = passes ? [] : [.. parameters.Select((parameter, i) => i < constants?.Count
                ? reading.PlanFor(constants[i], parameter.ParameterType, $"{target.Name}.{name}({parameter.Name})")
                : Plan.Of(parameter.DefaultValue))];
            // The target is asked for only when the plan is made; if there is none, no delegate is
            // made.
            return () => made() is not { } owner ? null
                : AuthoredCall.Make(type, given, owner, method, passes ? null : Array.ConvertAll(plans, plan => plan.Make()));
        }
        string asked = targets.Count == 1 ? targets[0].Type.Name : $"\"{call.Text[..dot]}\"";
        IEnumerable<string> known = targets.SelectMany(target => MethodsOf(target.Type)).Select(NameOf);
        reading.Error(call, $"{asked} has no method \"{name}\"{Nearest.Hint(name, known)}");
        return null;
    }

    /// <summary>Public methods, and properties that are set like a method with one argument.</summary>
    static List<MethodInfo> MethodsOf(Type type) =>
        [.. type.GetMethods(BindingFlags.Public | BindingFlags.Instance).Where(method =>
            !method.IsGenericMethodDefinition && method.DeclaringType != typeof(object) && (!method.IsSpecialName || method.Name.StartsWith("set_")))];

    /// <summary>
    /// A property's setter goes by the property's name: "set_Text" is written as "Text".
    /// </summary>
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

    /// <summary>Whether the first arguments are enough, for all others have defaults.</summary>
    static bool CanGoWith(MethodInfo method, int count)
    {
        ParameterInfo[] parameters = method.GetParameters();
        return count <= parameters.Length && parameters.Skip(count).All(parameter => parameter.HasDefaultValue);
    }

    static string Listed(IEnumerable<string?> parts) => $"({string.Join(", ", parts)})";

    static string Plain(Type type) => type == typeof(float) ? "number" : type == typeof(string) ? "text" : Binder.Name(type);

    /// <summary>Constants between the brackets, as they would stand in a list; names need no quotes.</summary>
    static List<ContentValue> ArgumentsOf(ContentValue call, string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return [];
        // The text is read as a list first. If that fails, it is cut at the commas and each part
        // is read alone.
        ContentText list = ContentText.Parse("", Encoding.UTF8.GetBytes($"[{text}]"));
        if (list.Root == null)
            return [.. text.Split(',').Select(part => Constant(part.Trim().Trim('\'')))];
        return list.Root.Items.ConvertAll(Copy);

        ContentValue Constant(string part)
        {
            ContentText word = ContentText.Parse("", Encoding.UTF8.GetBytes(part));
            // A part that can't be parsed even alone is taken as text, which is how a name gets by
            // without quotes.
            return word.Root != null ? Copy(word.Root) : new() { Kind = ContentKind.Text, Text = part, Place = call.Place, Origin = call.Origin };
        }

        // Constants get the place of the whole call, because their own places count from the start
        // of the cut-out text and not of the file.
        ContentValue Copy(Written written) => new()
        {
            Kind = written.Kind, Text = written.Text, Place = call.Place, Origin = call.Origin, Items = written.Items.ConvertAll(Copy),
        };
    }
}
