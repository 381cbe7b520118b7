namespace Beaconry.Core;

/// <summary>The address of each window and asset that code opens by name.</summary>
public sealed class PathConfig
{
    public Dictionary<PathName, string> map = [];

    public string GetPath(PathName name) => map[name];
}
