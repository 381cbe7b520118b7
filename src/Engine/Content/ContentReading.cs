using System.Reflection;

namespace Engine;

/// <summary>
/// The reading of one file: binds values to types, hands out assets, gathers errors. It goes over the file twice:
/// on a worker thread everything is checked and assets begin to load, then the game's thread makes the objects.
/// It may be kept to make more objects of the same values later.
/// </summary>
public sealed class ContentReading
{
    readonly Dictionary<(ContentValue, Type), Plan> plans = [];
    readonly AssetLoad load;
    ReadOnlyMemory<byte>? bytes;

    internal ContentReading(AssetLoad load, ContentFiles files, ContentClasses classes, IHost host)
    {
        this.load = load;
        Files = files;
        Classes = classes;
        Host = host;
    }

    internal ContentFiles Files { get; }
    internal ContentClasses Classes { get; }
    internal IHost Host { get; }
    /// <summary>The nodes that values may name; only a template has some.</summary>
    internal TemplateReferences? References { get; set; }
    internal List<AssetNeed> Needs { get; } = [];

    /// <summary>Whether the objects are being made, on the game's thread.</summary>
    internal bool IsMaking { get; set; }

    /// <summary>The address of the file with its arguments.</summary>
    public string Address => load.Address.Key;

    /// <summary>The class that a reader is asked for.</summary>
    public Type Target { get; internal set; } = typeof(object);

    /// <summary>The file itself, where it is no text to be parsed: a picture, a font, a recording.</summary>
    public ReadOnlyMemory<byte> Bytes => bytes ??= load.ReadFile();

    /// <summary>Stands before each message, such as "Panel/Amount: ".</summary>
    public string Context { get; set; } = "";

    /// <summary>
    /// Turns a value into an object of the type, or reports why it can't and gives null. In
    /// <see cref="IContentReader.Prepare"/> it gives null also for what only the game's thread can make:
    /// components' records, assets, nodes. Each call makes a new object, later ones too.
    /// </summary>
    public object? Bind(ContentValue value, Type type) => Make(PlanFor(value, type, ""));

    public T? Bind<T>(ContentValue value) => Bind(value, typeof(T)) is T made ? made : default;

    internal object? Make(Plan plan) => IsMaking || plan.Anywhere ? plan.Make() : null;

    internal Plan PlanFor(ContentValue value, Type type, string what)
    {
        if (!plans.TryGetValue((value, type), out Plan? plan))
            plans[(value, type)] = plan = Binder.PlanFor(value, type, what, this);
        return plan;
    }

    /// <summary>An asset named by a value. In <see cref="IContentReader.Prepare"/> it starts loading and gives null.</summary>
    public T? Asset<T>(ContentValue address) where T : class => Asset<T>(address, address.Text);

    /// <param name="at">The value that errors speak of.</param>
    /// <param name="address">What the value means by itself or together with others.</param>
    public T? Asset<T>(ContentValue at, string address) where T : class => Need(at, address, typeof(T))?.Asset as T;

    internal AssetNeed? Need(ContentValue at, string address, Type type)
    {
        if (address == "" || at.Fault != null)
        {
            if (at.Fault != null)
                Error(at, at.Fault);
            return null;
        }
        return load.Need(at, Engine.Address.Parse(address), type, this);
    }

    /// <summary>The class of a name that a file mentions, by its short name, or null with an error.</summary>
    public Type? Class(ContentValue at, string name, Type kind) => Classes.Find(name, kind, out string problem) ?? Fail(at, problem);

    Type? Fail(ContentValue at, string problem)
    {
        Error(at, problem);
        return null;
    }

    /// <param name="known">Names that exist; the message proposes the nearest one to the value's text.</param>
    public void Error(ContentValue at, string message, IEnumerable<string>? known = null) =>
        Error(at.Place, known == null ? message : message + Nearest.Hint(at.Text, known));

    internal void Error(ContentPlace at, string message)
    {
        ContentError error = new(at, Context + message);
        if (load.IsDone)
            Game.Current.Log.Error(error.ToString());
        else
            load.Errors.Add(error);
    }

    public void Warning(ContentValue at, string message) => load.Errors.Add(new(at.Place, Context + message, IsWarning: true));
}

/// <summary>A checked value, ready to become an object.</summary>
/// <param name="Anywhere">Can be made on any thread, and needs nothing that is still loading.</param>
sealed record Plan(Func<object?> Make, bool Anywhere = false)
{
    public static readonly Plan Nothing = new(() => null, true);
    public static Plan Of(object? constant) => new(() => constant, true);
}

/// <summary>The classes that content files may name.</summary>
sealed class ContentClasses(IReadOnlyList<Assembly> assemblies)
{
    readonly Dictionary<string, List<Type>> byName = Collect(assemblies);

    static Dictionary<string, List<Type>> Collect(IReadOnlyList<Assembly> assemblies)
    {
        Dictionary<string, List<Type>> found = [];
        foreach (Type type in assemblies.SelectMany(assembly => assembly.GetTypes()))
        {
            if (type.Name.Contains('<') || type.IsGenericTypeDefinition)
                continue;
            if (!found.TryGetValue(type.Name, out List<Type>? list))
                found[type.Name] = list = [];
            list.Add(type);
        }
        return found;
    }

    /// <summary>By its short name; with its namespace where two classes share one.</summary>
    public Type? Find(string name, Type kind, out string problem)
    {
        int dot = name.LastIndexOf('.');
        List<Type> fitting = byName.GetValueOrDefault(name[(dot + 1)..], [])
            .FindAll(type => kind.IsAssignableFrom(type) && (dot < 0 || type.FullName == name || type.FullName!.EndsWith("." + name)));
        problem = "";
        if (fitting.Count == 1)
            return fitting[0];
        string wanted = kind == typeof(object) ? "class" : kind.Name.ToLowerInvariant() is "component" ? "component" : kind.Name;
        problem = fitting.Count > 1
            ? $"\"{name}\" may be {string.Join(" or ", fitting.Select(type => type.FullName))}: write the namespace too"
            : $"there is no {wanted} \"{name}\"{Nearest.Hint(name, NamesOf(kind))}";
        return null;
    }

    IEnumerable<string> NamesOf(Type kind) => byName.Values.SelectMany(types => types)
        .Where(type => kind.IsAssignableFrom(type) && !type.IsAbstract)
        .Select(type => type.Name);
}
