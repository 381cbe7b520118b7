/*
 * Turns a content value and the type that is wanted into a Plan. PlanFor tries the kinds of types
 * in a fixed order, and the first that fits decides, so moving a test can change how a type is
 * read. Lists, maps and records ask the reading for plans of their parts, which takes care of
 * nesting. Faults are reported while planning and mostly give Plan.Nothing, so that neighbouring
 * values are still checked. Objects are created when the plan is made, since the assets they need
 * are there only then.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Decides by a field's type how its value is read. Checks come first, objects are made later from the plan.</summary>
static class Binder
{
    /// <summary>
    /// Concurrent, because assets are prepared on several worker threads at once. Types without a
    /// reader are kept too, as null.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Type?> readers = new();

    public static Plan PlanFor(ContentValue value, Type type, string what, ContentReading reading)
    {
        if (value.Fault != null)
        {
            reading.Error(value, value.Fault);
            return Plan.Nothing;
        }
        // For an int? a null is a proper value; anything else is read as an int.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return value.Kind == ContentKind.Null ? Plan.Nothing : reading.PlanFor(value, inner, what);
        // A null leaves a reference empty, while a null for a plain value type goes on to the
        // checks below.
        if (value.Kind == ContentKind.Null && !type.IsValueType)
            return Plan.Nothing;

        if (type == typeof(object))
            return Anything(value, what, reading);
        if (PlainValues.Knows(type))
            return PlainValues.TryRead(value, type, out object? plain, out string wanted) ? Plan.Of(plain) : Misfit(value, what, wanted, reading);
        if (type.IsEnum)
            return EnumValue(value, type, what, reading);
        if (typeof(Delegate).IsAssignableFrom(type))
            return AuthoredCalls.PlanFor(value, type, what, reading);
        if (type == typeof(Type))
            return reading.Class(value, value.Text, typeof(object)) is { } named ? Plan.Of(named) : Plan.Nothing;
        // Collection interfaces are left to the list and map cases, because a reference given for
        // a list may be a pattern that stands for several nodes.
        if (value.IsReference && (type == typeof(Node) || typeof(Component).IsAssignableFrom(type) || type.IsInterface && !IsCollection(type)))
            return Reference(value, type, what, reading);

        // Text given for a class is the address of an asset and is handled further down. A struct
        // can't be an asset, so its reader gets the text itself.
        if (ReaderOf(type) is { } reader && (value.Kind != ContentKind.Text || type.IsValueType))
            return Read(reader, value, type, reading);
        if (ListItem(type) is { } item)
            return List(value, type, item, what, reading);
        if (MapParts(type) is var (key, element))
            return Map(value, type, key, element, what, reading);
        // This must come after the plain types, enums and delegates, which are written as text as
        // well but are no addresses.
        if (value.Kind == ContentKind.Text && !type.IsValueType)
            return Asset(value, type, reading);
        if (value.Kind == ContentKind.Object && type != typeof(Node) && !typeof(Component).IsAssignableFrom(type))
            return Record(value, type, reading);
        string wants = type == typeof(Node) ? "a node (\"#Path\") or a template's address"
            : type.IsValueType ? $"{{...}} with the members of {Name(type)}"
            : Name(type);
        return Misfit(value, what, wants, reading);
    }

    static Plan Misfit(ContentValue value, string what, string wanted, ContentReading reading)
    {
        reading.Error(value, $"{(what == "" ? "this" : what)} wants {wanted}, not {value}");
        return Plan.Nothing;
    }

    /// <summary>A class's name as content writes it.</summary>
    public static string Name(Type type) => type.IsGenericType ? type.Name[..type.Name.IndexOf('`')] : type.Name;

    static Plan Anything(ContentValue value, string what, ContentReading reading)
    {
        if (value.IsReference)
            return Reference(value, typeof(object), what, reading);
        switch (value.Kind)
        {
            case ContentKind.Bool:
                return Plan.Of(value.IsTrue);
            case ContentKind.Number:
                // The smallest type that holds the number is taken: 5 becomes an int, 5000000000 a
                // long, and what is no whole number goes to PlainValues.
                if (int.TryParse(value.Text, out int small))
                    return Plan.Of(small);
                return Plan.Of(long.TryParse(value.Text, out long large) ? large : PlainValues.Number(value.Text));
            case ContentKind.Text:
                return Plan.Of(value.Text);
            case ContentKind.List:
                return reading.PlanFor(value, typeof(List<object?>), what);
            default:
                // An object that names its class becomes a record, any other a map from names to
                // values.
                return value["type"] is { Kind: ContentKind.Text }
                    ? Record(value, typeof(object), reading)
                    : reading.PlanFor(value, typeof(Dictionary<string, object?>), what);
        }
    }

    static Plan EnumValue(ContentValue value, Type type, string what, ContentReading reading)
    {
        if (value.Kind == ContentKind.List)
        {
            // Flags are joined bit by bit: names with the values 1 and 4 give 5. An item that
            // could not be read has been reported and counts as 0. The plans can be made right
            // here, as they hold finished values.
            List<Plan> flags = value.Items.ConvertAll(item => EnumValue(item, type, what, reading));
            return Plan.Of(Enum.ToObject(type, flags.Aggregate(0L, (sum, flag) => sum | Convert.ToInt64(flag.Make() ?? 0))));
        }
        if (value.Kind == ContentKind.Number && long.TryParse(value.Text, out long number))
            return Plan.Of(Enum.ToObject(type, number));
        if (value.Kind != ContentKind.Text)
            return Misfit(value, what, $"a name of {Name(type)}", reading);
        // The exact spelling is tried first, so that names which differ only in case can still be
        // told apart.
        if (Enum.TryParse(type, value.Text, out object? exact) || Enum.TryParse(type, value.Text, true, out exact))
            return Plan.Of(exact);
        reading.Error(value, $"{Name(type)} has no \"{value.Text}\"", Enum.GetNames(type));
        return Plan.Nothing;
    }

    static Plan Reference(ContentValue value, Type type, string what, ContentReading reading)
    {
        if (reading.References != null)
            return reading.References.One(value, type);
        reading.Error(value, $"{(what == "" ? "this" : what)} names the node \"{value.Text}\", but only templates have nodes");
        return Plan.Nothing;
    }

    static Plan Asset(ContentValue value, Type type, ContentReading reading)
    {
        // A component stands for the template that has it on its topmost node.
        bool isComponent = typeof(Component).IsAssignableFrom(type);
        if (reading.Need(value, value.Text, isComponent ? typeof(Node) : type) is not { } need)
            return Plan.Nothing;
        // The asset is put into the need shortly before this plan is made, so it has to be fetched
        // inside the plan and not now.
        if (!isComponent)
            return new(() => need.Asset);

        // Kept for the message below, since the reading's context may be another one by the time
        // the plan is made.
        string context = reading.Context;
        return new(() =>
        {
            Component? found = (need.Asset as Node)?.Components.FirstOrDefault(type.IsInstanceOfType);
            // Without the asset itself nothing is reported here; this error is for a template that
            // was made but lacks the component.
            if (found == null && need.Asset != null)
                reading.Error(value.Place, $"{context}the topmost node of \"{value.Text}\" has no {Name(type)}");
            return found;
        });
    }

    static Type? ReaderOf(Type type) => readers.GetOrAdd(type, static type => type.GetCustomAttribute<ReadByAttribute>()?.Reader);

    /// <summary>
    /// Runs the reader's Prepare at once and leaves its Read to the plan. Both use the same
    /// instance, so what Prepare keeps in fields is there for Read. The reading is shared with
    /// nested readers, hence its target, making state and context are put back after Prepare;
    /// otherwise the outer reader would go on with those of the inner one.
    /// </summary>
    public static Plan Read(Type readerType, ContentValue value, Type type, ContentReading reading)
    {
        var reader = (IContentReader)Activator.CreateInstance(readerType)!;
        (Type outer, bool wasMaking) = (reading.Target, reading.IsMaking);
        (reading.Target, reading.IsMaking) = (type, false);
        string context = reading.Context;
        reader.Prepare(value, reading);
        (reading.Target, reading.IsMaking, reading.Context) = (outer, wasMaking, context);
        // Other values have been read since Prepare, so target and context are set again for this
        // one.
        return new(() =>
        {
            (reading.Target, reading.Context) = (type, context);
            object? made = reader.Read(value, reading);
            reading.Target = outer;
            return made;
        });
    }

    // ---- lists and maps ----

    static bool IsCollection(Type type) => ListItem(type) != null || MapParts(type) != null;

    static Type? ListItem(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        if (type == typeof(string) || !type.IsGenericType || type.GetGenericArguments() is not [var item])
            return null;
        // The first test finds List and the interfaces it has, such as IReadOnlyList; the second
        // finds other collections, such as HashSet.
        return type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) || typeof(ICollection<>).MakeGenericType(item).IsAssignableFrom(type) ? item : null;
    }

    static (Type Key, Type Value)? MapParts(Type type)
    {
        if (!type.IsGenericType || type.GetGenericArguments() is not [var key, var value])
            return null;
        // A map's own type must have the non-generic IDictionary, because Map fills it through
        // that; an interface that Dictionary fits will do as well.
        return typeof(IDictionary).IsAssignableFrom(type) || type.IsAssignableFrom(typeof(Dictionary<,>).MakeGenericType(key, value)) ? (key, value) : null;
    }

    static Plan List(ContentValue value, Type type, Type item, string what, ContentReading reading)
    {
        // A single reference with a star counts as a list of what it matches, so the brackets may
        // be left out.
        bool isPattern = value.IsReference && value.Text.Contains('*');
        if (value.Kind != ContentKind.List && !isPattern)
            return Misfit(value, what, "a list [...]", reading);

        List<Plan> plans = [];
        foreach (ContentValue part in isPattern ? [value] : value.Items)
        {
            // A pattern can add several plans, so the index in messages counts plans and not
            // written items: after a pattern with three matches the next item is [3].
            if (part.IsReference && part.Text.Contains('*') && reading.References != null)
                plans.AddRange(reading.References.All(part, item));
            else
                plans.Add(reading.PlanFor(part, item, what == "" ? "" : $"{what}[{plans.Count}]"));
        }

        // An interface can't be created, so a List stands in for it.
        Type made = type.IsArray || type.IsInterface ? typeof(List<>).MakeGenericType(item) : type;
        bool isList = typeof(IList).IsAssignableFrom(made);
        // Collections such as HashSet lack the non-generic IList, so their Add is called through
        // reflection.
        MethodInfo? add = isList ? null : typeof(ICollection<>).MakeGenericType(item).GetMethod("Add");
        // Stands in for null in a list of value types, so that an item without a value keeps its
        // place: 0 in a list of int.
        object? none = item.IsValueType ? Activator.CreateInstance(item) : null;
        return new(() =>
        {
            if (type.IsArray)
            {
                var array = Array.CreateInstance(item, plans.Count);
                for (int i = 0; i < plans.Count; i++)
                    array.SetValue(plans[i].Make() ?? none, i);
                return array;
            }
            object list = Activator.CreateInstance(made)!;
            foreach (Plan plan in plans)
            {
                if (isList)
                    ((IList)list).Add(plan.Make() ?? none);
                else
                    add!.Invoke(list, [plan.Make() ?? none]);
            }
            return list;
        }, plans.TrueForAll(plan => plan.Anywhere));
    }

    static Plan Map(ContentValue value, Type type, Type key, Type element, string what, ContentReading reading)
    {
        if (value.Kind != ContentKind.Object)
            return Misfit(value, what, "{...}", reading);

        List<(Plan Key, Plan Value)> plans = [];
        string keys = $"a key of {what}";
        foreach ((string name, ContentValue member) in value.Members)
        {
            // A key passes the same checks as any other value, so a map can have an enum for its
            // keys, and a wrong name is reported where it is written.
            ContentValue keyText = new() { Kind = ContentKind.Text, Text = name, Place = member.NamePlace, Origin = member.Origin, IsArgument = true };
            plans.Add((reading.PlanFor(keyText, key, keys), reading.PlanFor(member, element, what == "" ? "" : $"{what}.{name}")));
        }

        Type made = type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(key, element) : type;
        object? none = element.IsValueType ? Activator.CreateInstance(element) : null;
        return new(() =>
        {
            var map = (IDictionary)Activator.CreateInstance(made)!;
            foreach ((Plan keyPlan, Plan valuePlan) in plans)
            {
                // An entry whose key could not be read is left out. When two names give the same
                // key, the later one wins.
                if (keyPlan.Make() is { } madeKey)
                    map[madeKey] = valuePlan.Make() ?? none;
            }
            return map;
        }, plans.TrueForAll(plan => plan.Key.Anywhere && plan.Value.Anywhere));
    }

    // ---- records: plain classes and structs ----

    public static Plan Record(ContentValue value, Type type, ContentReading reading)
    {
        // "type" names the class to make, unless the expected class can be made itself and has a
        // member called "type"; then it is set like any other member.
        bool mayBeNamed = type.IsAbstract || type == typeof(object) || TypeShape.Of(type).Find("type") == null;
        ContentValue? mark = mayBeNamed && value["type"] is { Kind: ContentKind.Text } named ? named : null;
        if (mark != null)
        {
            if (reading.Class(mark, mark.Text, type) is not { } exact)
                return Plan.Nothing;
            type = exact;
        }
        if (type.IsAbstract || type == typeof(object))
        {
            reading.Error(value, $"nothing tells which {(type == typeof(object) ? "class" : Name(type))} this is; begin it with \"type\": \"...\"");
            return Plan.Nothing;
        }
        // Structs are let through, since they can be created without a declared constructor.
        if (!type.IsValueType && type.GetConstructor([]) == null)
        {
            reading.Error(value, $"{Name(type)} can't be written in a file: it has no public constructor without parameters");
            return Plan.Nothing;
        }

        // The mark has done its work above, and the class has no field for it, so it is passed
        // over here.
        Action<object> fill = Members(value, type, reading, name => mark != null && name == "type", out bool anywhere);
        bool isPart = reading.References != null;
        return new(() =>
        {
            // A struct is boxed here, and the members are set in that same box, so the values are
            // not lost in a copy.
            object made = Activator.CreateInstance(type)!;
            fill(made);
            if (isPart && !type.IsValueType)
                Authored.Mark(made);
            return made;
        }, anywhere && (type.IsValueType || type.Assembly == typeof(Game).Assembly));
    }

    /// <summary>Checks the members of an object and gives what sets them.</summary>
    public static Action<object> Members(ContentValue value, Type type, ContentReading reading, Predicate<string> isOther, out bool anywhere)
    {
        // The members are matched and planned now, so that wrong names are found before anything
        // is made; the action that is returned sets them in the order in which they were written.
        var shape = TypeShape.Of(type);
        List<(TypeShape.Member Member, Plan Plan, ContentPlace At)> plans = [];
        List<(string Name, Plan Plan)> others = [];
        foreach ((string name, ContentValue member) in value.Members)
        {
            if (isOther(name))
                continue;
            if (shape.Find(name) is { } known)
                plans.Add((known, reading.PlanFor(member, known.Type, known.FullName), member.Place));
            else if (shape.Others != null)
                others.Add((name, reading.PlanFor(member, typeof(object), $"{Name(type)}.{name}")));
            else
                reading.Error(member.NamePlace, $"{Name(type)} has no field \"{name}\"{Nearest.Hint(name, shape.Members.Select(member => member.Name))}");
        }
        foreach (TypeShape.Member needed in shape.Needed)
        {
            // A needed member counts as empty when it is absent or written as "", [] or {}. The
            // number 0 has a text, so it passes.
            ContentValue? given = value.Members.FirstOrDefault(member => shape.Find(member.Key) == needed).Value;
            if (given == null || given is { Text: "", Items.Count: 0, Members.Count: 0 })
                reading.Error(given ?? value, $"{Name(type)} needs \"{needed.Name}\"");
        }
        anywhere = plans.TrueForAll(plan => plan.Plan.Anywhere) && others.Count == 0;
        return made =>
        {
            foreach ((TypeShape.Member member, Plan plan, ContentPlace at) in plans)
            {
                object? part = plan.Make();
                // A plain value type can't take null, so the member keeps what the constructor
                // gave it. References and types such as int? do get the null, which clears a value
                // from the constructor.
                if (part == null && member.Type.IsValueType && Nullable.GetUnderlyingType(member.Type) == null)
                    continue;
                try
                {
                    member.Set(made, part);
                }
                catch (Exception e)
                {
                    // A setter that throws is reported at the place of its value, and the
                    // remaining members are still set. Reflection wraps such exceptions, so the
                    // inner message is preferred.
                    reading.Error(at, $"{Name(type)}.{member.Name} refuses its value: {(e.InnerException ?? e).Message}");
                }
            }
            if (others.Count > 0)
            {
                // The map is fetched and not created, so the class has to make it in its
                // constructor or initializer.
                var map = (IDictionary)shape.Others!.Get(made)!;
                foreach ((string name, Plan plan) in others)
                    map[name] = plan.Make();
            }
        };
    }
}
