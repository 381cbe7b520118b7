using System.Collections;

namespace Beaconry.Core;

/// <summary>A routine that can be held between two steps.</summary>
public sealed class Enumerator(IEnumerator target) : IEnumerator
{
    public Action? complete;
    public bool pause;

    public object? Current => pause ? null : target.Current;

    public bool MoveNext()
    {
        if (pause || target.MoveNext())
            return true;
        complete?.Invoke();
        return false;
    }

    public void Reset() => target.Reset();
}
