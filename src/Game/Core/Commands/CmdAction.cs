namespace Beaconry.Core;

/// <summary>Is done at once. Base of the commands that are not.</summary>
public class CmdAction : IActionCommand
{
    public object? param { get; set; }
    public Action<IActionCommand>? complete { get; set; }

    public virtual void Execute() => complete?.Invoke(this);
}

/// <summary><see cref="CmdAction"/> as a component of a template.</summary>
public class CmdActionMono : Meditor, IActionCommand
{
    public object? param { get; set; }
    public Action<IActionCommand>? complete { get; set; }

    public virtual void Execute() => complete?.Invoke(this);
}

public sealed class CmdActionSimple : ICommand
{
    public Action? Complete { get; set; }

    public void Execute() => Complete?.Invoke();
}

/// <summary>Makes one command of three: one takes the parameter, one runs, one tells that it is done.</summary>
public sealed class CmdActionComplexMono : Meditor, IActionCommand
{
    public IActionCommand? paramTarget;
    public IActionCommand? callTarget;
    public IActionCommand? callbackTarget;

    public object? param
    {
        get => paramTarget?.param;
        set => paramTarget?.param = value;
    }

    public Action<IActionCommand>? complete
    {
        get => callbackTarget?.complete;
        set => callbackTarget?.complete = value;
    }

    public void Execute() => callTarget?.Execute();
}
