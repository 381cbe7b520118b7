namespace Beaconry.Core;

/// <summary>A payload for events that carry several named values, one of them the main one.</summary>
public sealed class DicData
{
    readonly Dictionary<string, object?> datas = [];
    object? _data;

    public DicData(object? data = null) => _data = data;

    public object? Data => _data;

    public void SetData(string key, object? value)
    {
        datas[key] = value;
        if (key == "Data")
            _data = value;
    }

    public object? GetData(string key) => datas[key];
}
