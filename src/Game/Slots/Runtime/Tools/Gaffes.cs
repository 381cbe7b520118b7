namespace Beaconry.Slots.Runtime;

/// <summary>The forced outcomes that are prepared for each machine.</summary>
public sealed class DebugGaffeAssetSet
{
    public List<GaffeAsset> list = [];
}

public sealed class GaffeAsset
{
    public int themeID;
    public GaffeSetting gaffeList = null!;
}

public sealed class GaffeSetting
{
    public List<GaffeQueue> gaffe = [];
}

/// <summary>Spins that the server plays one after the other.</summary>
public sealed class GaffeQueue
{
    public string name = "";
    public List<GaffeSpin> gaffeList = [];
}

public sealed class GaffeSpin
{
    /// <summary>Where each reel stops; left out, the server decides.</summary>
    public List<Debug.ReelStripInfo> reelStripInfos = [];

    /// <summary>A note for whoever reads the file.</summary>
    public string featureName = "";
    public List<Pick> picks = [];

    /// <summary>Whatever else the machine understands.</summary>
    public List<JsonInfo> jsonInfos = [];
}

/// <summary>Options of one tier of a pick bonus, in the order in which they open.</summary>
public sealed class Pick
{
    public int optionID;
    public List<int> subOptionIDs = [];
}
