namespace Beaconry.Slots.Entities;

/// <summary>Which symbols turn into which, step by step, in machines that transform them.</summary>
public sealed class DisplayInfo(msg.DisplayInfo sent)
{
    public Dictionary<int, TransMap> TransMaps { get; } = sent.TransMaps.ToDictionary(step => step.Key, step => new TransMap(step.Value));
}

public sealed class TransMap(msg.TransMap sent)
{
    public Dictionary<int, int> transMap { get; } = new(sent.TransMap_);
}
