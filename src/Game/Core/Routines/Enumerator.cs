using System.Collections;

namespace Beaconry.Core;

/// <summary>A routine that can be held between two steps.</summary>
public sealed class Enumerator(IEnumerator target) : IEnumerator, IDisposable
{
    /// <summary>Called when the routine ends by itself, also when one of its steps fails.</summary>
    public Action? complete;
    public bool pause;

    public object? Current => pause ? null : target.Current;

    public bool MoveNext()
    {
        bool goesOn = false;
        try
        {
            return goesOn = pause || target.MoveNext();
        }
        finally
        {
            if (!goesOn)
                complete?.Invoke();
        }
    }

    public void Reset() => target.Reset();

    public void Dispose() => (target as IDisposable)?.Dispose();
}
