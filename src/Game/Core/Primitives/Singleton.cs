namespace Beaconry.Core;

/// <summary>Holds the one object of a class; the class itself decides when to make it.</summary>
public abstract class Singleton<T> where T : class
{
    protected static T? _instance
    {
        get => Game.Current.One<Holder>().Instance;
        set => Game.Current.One<Holder>().Instance = value;
    }

    sealed class Holder
    {
        public T? Instance;
    }
}
