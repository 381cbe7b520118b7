namespace Beaconry.Core;

/// <summary>The one object of its class in a running game, for those who can't be handed it. It enters itself.</summary>
static class Live<T> where T : class
{
    /// <summary>Null before it was made.</summary>
    public static T? One
    {
        get => Game.Current.One<Holder>().Value;
        set => Game.Current.One<Holder>().Value = value;
    }

    public static T Needed => One ?? throw new InvalidOperationException($"There is no {typeof(T).Name} yet.");

    sealed class Holder
    {
        public T? Value;
    }
}
