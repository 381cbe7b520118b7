namespace Beaconry.Session;

public interface IAppPopUpMeditor
{
    void Show();
    void Close();
}

/// <summary>
/// Base of all that interrupts the player. <see cref="AppPopupsMgr"/> makes it hidden, shows it when its moment has
/// come, and goes on when it closes; it ends only through <see cref="Close"/>.
/// </summary>
public class AppPopUpMeditorBase : Meditor, IAppPopUpMeditor, IComparable
{
    /// <summary>Higher ones come first. It also tells the kinds apart: of one priority there is one popup at a time.</summary>
    public int Priority;

    /// <summary>Covers everything: it keeps its place, and auto-spin waits for it.</summary>
    public bool IsFullScreen;
    public PopupType ViewPopupType;

    /// <summary>Further moments at which it may come up.</summary>
    public List<PopupType>? AdditionPopupType;

    public DateTime TimeStamp { get; private set; }
    public bool isShowing { get; protected set; }

    /// <summary>The higher priority first, of equals the one that came first.</summary>
    public int CompareTo(object? obj)
    {
        if (obj == this)
            return 0;
        var other = (AppPopUpMeditorBase)obj!;
        return other.Priority != Priority ? other.Priority.CompareTo(Priority) : TimeStamp > other.TimeStamp ? 1 : -1;
    }

    /// <summary>Takes what the popup is about, once, before it is queued.</summary>
    public virtual void InitView(object? initParam) => TimeStamp = Game.Clock.Now;

    public virtual void Show()
    {
        isShowing = true;
        GlobalDispatcher.AddListener(EventName.RETURN_TO_LOBBY, Close);
        Node.Active = true;
    }

    public virtual void Close()
    {
        if (!isShowing)
            return;
        isShowing = false;
        OnClose();
    }

    protected virtual void OnClose()
    {
        GlobalDispatcher.RmvListener(EventName.RETURN_TO_LOBBY, Close);
        Node.Active = false;
        GlobalDispatcher.Dispatch(EventName.APP_POP_UP_COMPLETE, ViewPopupType, Priority);
        Node.Destroy();
    }

    // Gone together with the queue's window, without having been closed.
    protected override void OnDestroyed() => GlobalDispatcher.RmvListener(EventName.RETURN_TO_LOBBY, Close);

    internal bool Accepts(PopupType moment) => ViewPopupType == moment || AdditionPopupType?.Contains(moment) == true;
}
