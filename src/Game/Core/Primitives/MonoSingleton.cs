using Beaconry.Framework.Logging;

namespace Beaconry.Core;

/// <summary>A component of which a game has one: that of the scene, or one made on first use.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    /// <summary>Null once it was destroyed or the game quits.</summary>
    public static T? Instance
    {
        get
        {
            State state = Game.Current.One<State>();
            if (state.ShuttingDown)
            {
                LoggerManager.GetLogger(typeof(T).Name)?.Warn(
                    $"[Singleton] Instance '{typeof(T).FullName}' already destroyed. Returning null.");
                return null;
            }
            return state.Instance ??= Game.Current.Find<T>()
                ?? new Node($"{typeof(T).FullName} (Singleton)").Add<T>();
        }
    }

    protected override void OnDestroyed() => Game.Current.One<State>().ShuttingDown = true;

    sealed class State
    {
        public T? Instance;
        public bool ShuttingDown;

        public State() => Game.Current.Quitting += () => ShuttingDown = true;
    }
}
