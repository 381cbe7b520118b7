namespace Beaconry.Lobby;

/// <summary>The coins that spray out of the win meter while it rolls.</summary>
public sealed class WinMeterEffController : Component
{
    public Speaker? audioSource;

    /// <summary>By ratio of win to bet, from the smallest: the jets, and whether they are heard.</summary>
    public OrderedDictionary<float, Particles> efObjs = [];
    public OrderedDictionary<float, bool> playAudio = [];
}
