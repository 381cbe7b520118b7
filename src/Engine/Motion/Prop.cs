using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>One animatable value of a class, for tweens and clips. See <see cref="Props"/> for the engine's own.</summary>
public abstract class Prop(string name, Type target)
{
    public string Name => name;
    public Type Target => target;

    public abstract Type ValueType { get; }

    // Up to four numbers in a vector: the running parts of all tweens are alike and can be used again.
    internal abstract Vector4 Read(object from);
    internal abstract void Write(object to, Vector4 value);
    internal abstract Vector4 Pack(object value);

    public override string ToString() => name;
}

/// <typeparam name="V">float, a vector or <see cref="Color"/>. Other numbers go through <see cref="Tween.Run"/>.</typeparam>
public sealed class Prop<T, V>(string name, Func<T, V> get, Action<T, V> set) : Prop(name, typeof(T)) where T : class
{
    static readonly bool isSupported = typeof(V) == typeof(float) || typeof(V) == typeof(Vector2) || typeof(V) == typeof(Vector3)
        || typeof(V) == typeof(Vector4) || typeof(V) == typeof(Color);

    public override Type ValueType { get; } = isSupported ? typeof(V)
        : throw new NotSupportedException($"{name}: a {typeof(V).Name} can't be animated as a property");

    public V Get(T target) => get(target);
    public void Set(T target, V value) => set(target, value);

    internal override Vector4 Read(object from) => Pack(get((T)from));

    internal override void Write(object to, Vector4 value) => set((T)to, Unsafe.As<Vector4, V>(ref value));

    internal override Vector4 Pack(object value) => Pack((V)value);

    internal static Vector4 Pack(V value)
    {
        Vector4 packed = default;
        Unsafe.As<Vector4, V>(ref packed) = value;
        return packed;
    }
}
