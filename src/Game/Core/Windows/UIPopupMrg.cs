namespace Beaconry.Core;

/// <summary>Shows popups one after another.</summary>
public sealed class UIPopupMrg : Component
{
    Queue<PopupViewInfo> popupViewList = [];
    PopupViewInfo? show_view;

    protected override void OnEnabled() => popupViewList = [];

    /// <summary>
    /// Queues a popup. Once open, the window's value input 0 gets <paramref name="param"/>, and then the callback runs.
    /// </summary>
    public void openPopupView(string url, object? param = null, Action<UIWindow>? callback = null)
    {
        popupViewList.Enqueue(new(url, param, callback));
        show();
    }

    public void show()
    {
        if (show_view != null)
            return;
        if (!popupViewList.TryDequeue(out PopupViewInfo? next))
        {
            GlobalDispatcher.Dispatch(EventName.POPUPVIEW_CLEAR);
            return;
        }
        show_view = next;
        GameCenter.UIManager.OpenWindow(next.URL, true, window =>
        {
            (window.ValueInput[0] as Action<object?>)?.Invoke(next.Param);
            next.Callback?.Invoke(window);
        }, _ => MessageHander(next.URL));
    }

    /// <summary>The popup shown is over: shows the next one.</summary>
    public void MessageHander(string view_name)
    {
        show_view = null;
        show();
    }

    sealed record PopupViewInfo(string URL, object? Param, Action<UIWindow>? Callback);
}
