namespace Beaconry.Core;

/// <summary>A part of a window that opens and closes with it.</summary>
public abstract class UIPanel : Meditor
{
    public void Open() => OnOpen();
    public void Close() => OnClose();

    protected virtual void OnOpen() { }
    protected virtual void OnClose() { }
}
