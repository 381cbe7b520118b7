namespace Beaconry.Slots.Runtime;

/// <summary>Marks what a machine's own settings can hold for a feature.</summary>
public interface IFeatureAudioSettings;

/// <summary>Settings that only one family of machines has. Its tasks ask for them by their class.</summary>
public class FeatureAudioSettings : IFeatureAudioSettings
{
    /// <summary>None, and an error in the log, when they are another machine's.</summary>
    public T? As<T>() where T : class
    {
        if (this is T settings)
            return settings;
        Game.Current.Log.Error($"invalid cast from {GetType().Name} to {typeof(T).Name}");
        return null;
    }
}
