namespace Beaconry.Core;

/// <summary>The address of each window and asset that code opens by name.</summary>
public sealed class PathConfig
{
    public Dictionary<PathName, string> map = [];

    /// <summary>Rooms that are not built yet have no address: what leads to them stays hidden.</summary>
    public bool Has(PathName name) => map.ContainsKey(name);

    public string GetPath(PathName name) => map[name];
}
