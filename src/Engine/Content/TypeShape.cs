using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The public members of a class that can be set: what content files may author and what a clone copies.
/// The class is the only list of its fields.
/// </summary>
internal sealed class TypeShape
{
    static readonly ConcurrentDictionary<Type, TypeShape> known = new();

    readonly Dictionary<string, Member> byName = [];
    readonly Dictionary<string, Member?> byLetters = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Base class first, then in written order.</summary>
    public IReadOnlyList<Member> Members { get; }

    /// <summary>Those without which the class can't work.</summary>
    public IReadOnlyList<Member> Needed { get; }

    /// <summary>Takes every authored value for which there is no member.</summary>
    public Member? Others { get; }

    TypeShape(Type type)
    {
        var members = new List<Member>();
        Collect(type, type, members);
        Members = members;
        Needed = members.FindAll(member => member.Info.IsDefined(typeof(NeededAttribute)));
        Others = members.Find(member => member.Info.IsDefined(typeof(OtherMembersAttribute)));
        foreach (Member member in members)
        {
            byName[member.Name] = member;
            byLetters[member.Name] = byLetters.ContainsKey(member.Name) ? null : member;
        }
    }

    public static TypeShape Of(Type type) => known.GetOrAdd(type, static type => new(type));

    /// <summary>By its name; another case will do where that is unique.</summary>
    public Member? Find(string name) => byName.GetValueOrDefault(name) ?? byLetters.GetValueOrDefault(name);

    static void Collect(Type shaped, Type? type, List<Member> into)
    {
        if (type == null || type == typeof(object) || type == typeof(ValueType))
            return;
        Collect(shaped, type.BaseType, into);
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        foreach (MemberInfo info in type.GetMembers(own).OrderBy(member => member.MetadataToken))
        {
            bool settable = info switch
            {
                FieldInfo field => !field.IsInitOnly && !field.IsLiteral,
                PropertyInfo property => property.CanRead && property.SetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0,
                _ => false,
            };
            if (!settable)
                continue;
            into.RemoveAll(member => member.Name == info.Name);
            into.Add(new(info, shaped));
        }
    }

    internal sealed class Member(MemberInfo info, Type owner)
    {
        // Reflection's own accessors: fast after the first calls, while compiled expressions cost more than a whole load.
        readonly FieldInfo? field = info as FieldInfo;
        readonly MethodInvoker? get = info is PropertyInfo property ? MethodInvoker.Create(property.GetMethod!) : null;
        readonly MethodInvoker? set = info is PropertyInfo property ? MethodInvoker.Create(property.SetMethod!) : null;

        public MemberInfo Info => info;
        public string Name => info.Name;

        /// <summary>With its class, as messages say it.</summary>
        public string FullName { get; } = $"{Binder.Name(owner)}.{info.Name}";
        public Type Type { get; } = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;

        public object? Get(object owner) => field != null ? field.GetValue(owner) : get!.Invoke(owner);

        public void Set(object owner, object? value)
        {
            if (field != null)
                field.SetValue(owner, value);
            else
                set!.Invoke(owner, value);
        }
    }
}
