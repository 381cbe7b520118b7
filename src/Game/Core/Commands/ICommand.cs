namespace Beaconry.Core;

public interface ICommand
{
    void Execute();
}

public interface ICommand<in T>
{
    void Execute(T a);
}

public interface ICommand<in T1, in T2>
{
    void Execute(T1 a, T2 b);
}

public interface ICommand<in T1, in T2, in T3>
{
    void Execute(T1 a, T2 b, T3 c);
}

public interface ICommand<in T1, in T2, in T3, in T4>
{
    void Execute(T1 a, T2 b, T3 c, T4 d);
}

/// <summary>A command that takes its time and calls <see cref="complete"/> with itself when it is done.</summary>
public interface IActionCommand : ICommand
{
    object? param { get; set; }
    Action<IActionCommand>? complete { get; set; }
}
