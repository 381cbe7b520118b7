namespace Engine;

/// <summary>A load under way or done. It may be done already in the frame that started it.</summary>
public sealed class Loading<T> : ILoading
{
    readonly Action<Loading<T>>? released;
    readonly Func<float>? progress;
    Action<Loading<T>>? done;

    internal Loading(Action<Loading<T>>? released = null, Func<float>? progress = null)
    {
        this.released = released;
        this.progress = progress;
    }

    public bool IsDone { get; private set; }
    public T? Result { get; private set; }

    /// <summary>Why it failed, one fault a line; null when it did not.</summary>
    public string? Error { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : progress?.Invoke() ?? 0;

    internal bool IsReleased { get; private set; }

    /// <summary>Raised once, on the game's thread; a listener that comes late is called at once. Not after <see cref="Release"/>.</summary>
    public event Action<Loading<T>>? Done
    {
        add
        {
            if (IsDone)
                value?.Invoke(this);
            else
                done += value;
        }
        remove => done -= value;
    }

    /// <summary>Gives this load back, or cancels it. Twice counts once.</summary>
    public void Release()
    {
        if (IsReleased)
            return;
        IsReleased = true;
        done = null;
        released?.Invoke(this);
    }

    internal void Finish(T? result, string? error = null)
    {
        if (IsReleased || IsDone)
            return;
        (Result, Error, IsDone) = (result, error, true);
        Action<Loading<T>>? listeners = done;
        done = null;
        listeners?.Invoke(this);
    }

    void ILoading.Finish(object? result, string? error)
    {
        if (error == null && result is not T)
            error = $"error: {result?.GetType().Name ?? "nothing"} was loaded, not {typeof(T).Name}";
        Finish(error == null ? (T?)result : default, error);
    }
}

/// <summary>A load of any type.</summary>
interface ILoading
{
    void Finish(object? result, string? error);
    void Release();
}
