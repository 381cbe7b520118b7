namespace Beaconry.Core;

/// <summary>A value that several parties share and may change.</summary>
public class StructReferenceObject<T>(T obj) where T : struct
{
    public T obj = obj;
}

/// <summary>A flag that one party sets and another waits for.</summary>
public sealed class ReferenceBoolean(bool obj) : StructReferenceObject<bool>(obj);
