using System.Collections.Concurrent;
using System.Linq.Expressions;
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

    /// <summary>Base class first, then in written order.</summary>
    public IReadOnlyList<Member> Members { get; }

    TypeShape(Type type)
    {
        var members = new List<Member>();
        Collect(type, members);
        Members = members;
        foreach (Member member in members)
            byName[member.Name] = member;
    }

    public static TypeShape Of(Type type) => known.GetOrAdd(type, static type => new(type));

    public Member? Find(string name) => byName.GetValueOrDefault(name);

    static void Collect(Type? type, List<Member> into)
    {
        if (type == null || type == typeof(object) || type == typeof(ValueType))
            return;
        Collect(type.BaseType, into);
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
            into.Add(new(info));
        }
    }

    internal sealed class Member
    {
        readonly Lazy<Func<object, object?>> get;
        readonly Lazy<Action<object, object?>> set;

        public Member(MemberInfo info)
        {
            Info = info;
            Type = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;
            get = new(MakeGetter);
            set = new(MakeSetter);
        }

        public MemberInfo Info { get; }
        public string Name => Info.Name;
        public Type Type { get; }
        public object? Get(object owner) => get.Value(owner);
        public void Set(object owner, object? value) => set.Value(owner, value);

        Func<object, object?> MakeGetter()
        {
            ParameterExpression owner = Expression.Parameter(typeof(object));
            Expression read = Expression.MakeMemberAccess(Expression.Convert(owner, Info.DeclaringType!), Info);
            return Expression.Lambda<Func<object, object?>>(Expression.Convert(read, typeof(object)), owner).Compile();
        }

        Action<object, object?> MakeSetter()
        {
            // A boxed struct is changed in its box, which compiled code would copy first.
            if (Info.DeclaringType!.IsValueType)
                return Info is FieldInfo field ? field.SetValue : (owner, value) => ((PropertyInfo)Info).SetValue(owner, value);
            ParameterExpression owner = Expression.Parameter(typeof(object)), value = Expression.Parameter(typeof(object));
            Expression place = Expression.MakeMemberAccess(Expression.Convert(owner, Info.DeclaringType), Info);
            return Expression.Lambda<Action<object, object?>>(Expression.Assign(place, Expression.Convert(value, Type)), owner, value).Compile();
        }
    }
}
