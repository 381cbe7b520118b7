namespace Beaconry.Core;

/// <summary>How machines start, by theme. Theme 0 stands for all that have no entry.</summary>
public sealed class SlotsStartupSettings
{
    public Dictionary<int, SlotsStartup> map = [];
}

public sealed class SlotsStartup
{
    public bool IsPortrait;
}
