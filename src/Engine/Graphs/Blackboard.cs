using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Named values that the tasks of a graph, templates and other code share.</summary>
public sealed class Blackboard : Component
{
    /// <summary>In a template every member is a variable: "Blackboard": { "view": "#Stage/View", "count": 3 }.</summary>
    [OtherMembers]
    public Dictionary<string, object?> Values { get; set; } = [];

    /// <summary>The variable's value, or the default when it is missing or of another kind.</summary>
    public T? Get<T>(string name) => TryGet(name, out T value) ? value : default;

    /// <summary>Also finds a component on a node that a variable holds, and numbers in any size.</summary>
    public bool TryGet<T>(string name, out T value)
    {
        bool found = TryGet(name, typeof(T), out object? held);
        value = found ? (T)held! : default!;
        return found;
    }

    public void Set<T>(string name, T value) => Values[name] = value;

    internal bool TryGet(string name, Type type, out object? value)
    {
        if (!Values.TryGetValue(name, out value) || value == null)
            return false;
        if (type.IsInstanceOfType(value))
            return true;
        value = Convert(value, type);
        if (value == null)
            return false;
        // A list that was written in a file is one list from now on, which tasks may change.
        if (value is IList)
            Values[name] = value;
        return true;
    }

    /// <summary>Constants as a file writes them, for the parameters of a method.</summary>
    internal static bool TryConvert(string[] written, ParameterInfo[] parameters, out object?[] arguments)
    {
        arguments = new object?[parameters.Length];
        if (written.Length > parameters.Length)
            return false;
        for (int i = 0; i < parameters.Length; i++)
        {
            Type type = parameters[i].ParameterType;
            if (i >= written.Length)
                arguments[i] = parameters[i].DefaultValue;
            else if (type == typeof(string))
                arguments[i] = written[i];
            else if (type == typeof(bool) && bool.TryParse(written[i], out bool isTrue))
                arguments[i] = isTrue;
            else if (double.TryParse(written[i], CultureInfo.InvariantCulture, out double number))
                arguments[i] = Convert(number, type);
            else
                arguments[i] = Convert(written[i], type);
            if (arguments[i] == null && (i < written.Length || !parameters[i].HasDefaultValue))
                return false;
        }
        return true;
    }

    /// <summary>Files don't say the kind of a variable: it follows from what asks for it.</summary>
    static object? Convert(object value, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        switch (value)
        {
            case Node node:
                return node.Components.FirstOrDefault(type.IsInstanceOfType);
            case Component component when type == typeof(Node):
                return component.Node;
            case Component component:
                return component.Node.Components.FirstOrDefault(type.IsInstanceOfType);
            case string text when type.IsEnum:
                return Enum.TryParse(type, text, ignoreCase: true, out object? parsed) ? parsed : null;
            case IConvertible number when type.IsEnum && value is not string:
                return Enum.ToObject(type, number.ToInt64(null));
            case IConvertible number when IsNumber(number.GetTypeCode()) && IsNumber(Type.GetTypeCode(type)):
                return ConvertNumber(number, type);
            case IEnumerable items when type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>):
                return ConvertList(items, type);
            default:
                return null;
        }
    }

    static bool IsNumber(TypeCode code) => code is >= TypeCode.SByte and <= TypeCode.Decimal;

    static object? ConvertNumber(IConvertible number, Type type)
    {
        try
        {
            return number.ToType(type, null);
        }
        catch (OverflowException)
        {
            return null;
        }
    }

    static IList? ConvertList(IEnumerable items, Type type)
    {
        Type itemType = type.GetGenericArguments()[0];
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (object? item in items)
        {
            object? converted = item == null || itemType.IsInstanceOfType(item) ? item : Convert(item, itemType);
            if (converted == null && item != null)
                return null;
            list.Add(converted);
        }
        return list;
    }
}
