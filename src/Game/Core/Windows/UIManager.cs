/*
 * Opens, hides and destroys windows, which stay in a map under their address from cloning until
 * Destroy. OpenWindow shows a loaded window at once or loads it first; CloseWindow hides it, then
 * destroys it, keeps it, or leaves it to the countdown in OnFrame. A list of addresses decides
 * where the screen mask stands, and SettleMask applies it. Hooks and callbacks of windows can call
 * back into this class, so the open flag and the mask list change before they run.
 */
using System.Numerics;

namespace Beaconry.Core;

public sealed class UIManager : Component, IUIManager
{
    /// <summary>The root canvas. Its first eight children are the layers.</summary>
    public Canvas _canvas = null!;

    readonly Dictionary<string, UIWindow> map = [];
    readonly AssetLoader loader = new();
    /// <summary>
    /// Closed windows that wait for destruction while their _cacheTimeCount runs down.
    /// </summary>
    readonly List<UIWindow> cacheWindows = [];

    // The addresses that asked for the mask, open or still loading; the last one has it.
    readonly List<string> maskTargets = [];

    Texture? _rtH, _rtV;

    public Canvas canvas
    {
        get => _canvas;
        set => _canvas = value;
    }

    public Canvas canvasScaler => _canvas;

    /// <summary>
    /// The enum's value is the child's index, Scene 0 to Cursor 7, so the canvas children must keep
    /// the enum's order.
    /// </summary>
    public Node GetLayer(UILayer layer) => _canvas.Node.Children[(int)layer];

    public bool IsWindowOpened(string url) => GetOpenedWindow(url) != null;

    public UIWindow? GetOpenedWindow(string url) =>
        map.TryGetValue(url, out UIWindow? window) && window.isOpened ? window : null;

    public void LoadWindow(string url)
    {
        if (map.ContainsKey(url))
            return;
        loader.Load(url, template =>
        {
            // Asked again because another request may have made the window during the load; a
            // second clone would push the first out of the map.
            if (!map.ContainsKey(url))
                Make(url, template).Node.Active = false;
        });
    }

    public void OpenWindow(string url, bool showMask = false, Action<UIWindow>? callback = null,
        Action<string>? failed = null, params object?[] args)
    {
        Game.Current.Log.Info($"打开窗口：{url}");
        if (showMask)
        {
            // Removing first moves a repeated address to the end, where the mask goes.
            maskTargets.Remove(url);
            maskTargets.Add(url);
        }

        if (map.TryGetValue(url, out UIWindow? window))
        {
            // Left in this list, the window would be destroyed by the countdown while open.
            cacheWindows.Remove(window);
            window.args = args;
            Open(window);
            return;
        }

        // Settled here for the load alone: for a loaded but closed window, SettleMask would drop
        // the address just added.
        if (showMask)
            SettleMask();
        loader.Load(url,
            template =>
            {
                if (template.Get<UIWindow>() == null)
                {
                    loader.Unload(url);
                    Fail($"{url} has no UIWindow at its root");
                    return;
                }
                // Two requests may load the same address at once. The later one finds the window
                // made and, if it is open, leaves its args alone and just runs the callback.
                bool present = map.TryGetValue(url, out UIWindow? window);
                window ??= Make(url, template);
                if (!present || !window.isOpened)
                {
                    cacheWindows.Remove(window);
                    window.args = args;
                }
                Open(window);
            }, Fail);

        void Open(UIWindow window)
        {
            try
            {
                if (!window.isOpened)
                    Show(window);
                callback?.Invoke(window);
            }
            finally
            {
                // Runs even when the callback throws. If the callback closed the window, its
                // address is gone and CloseWindow has dealt with the mask, perhaps with a fade
                // that settling again would cut short.
                if (maskTargets.Contains(url))
                    SettleMask();
            }
        }

        void Fail(string error)
        {
            // The mask is settled before the callback, which may open another window, as
            // UIPopupMrg does with its next popup.
            if (maskTargets.Remove(url))
                SettleMask();
            failed?.Invoke(error);
            Session.SdkService.LogError($"窗口打开失败：{error}");
        }
    }

    UIWindow Make(string url, Node template)
    {
        UIWindow window = template.Clone(GetLayer(template.Get<UIWindow>()!.uiLayer)).Get<UIWindow>()!;
        window._url = url;
        return map[url] = window;
    }

    void Show(UIWindow window)
    {
        // Set before the hooks, so that opening the same window from within them does not run Show
        // again.
        window.isOpened = true;
        window.Node.Active = true;
        window.Node.ToFront();
        Run(window.WindowOpen, window);
    }

    void Hide(UIWindow window)
    {
        // Cleared before the hooks, so that an OpenWindow among them really shows the window
        // again.
        window.isOpened = false;
        Run(window.WindowClose, window);
        window.Node.Active = window.isOpened; // its own hook may have opened it again
    }

    // A window whose own code fails must not keep others from opening, or the mask from going.
    void Run(Action hooks, UIWindow window)
    {
        try
        {
            hooks();
        }
        catch (Exception e)
        {
            Game.Log.Exception(e, window.Node);
        }
    }

    public void CloseWindow(string url)
    {
        if (!map.TryGetValue(url, out UIWindow? window))
        {
            Game.Current.Log.Info($"不存在页面：{url}");
            return;
        }
        Game.Current.Log.Info($"关闭窗口：{url}");
        // Taken off before Hide, so that an address which the close hooks add by reopening the
        // window stays on the list.
        bool masked = maskTargets.Remove(url);

        Hide(window);
        // Fades when no other window wants the mask; otherwise it moves to the last one that does.
        // The list is looked at again after the fade.
        if (masked && window.fadeOut && maskTargets.Count == 0)
            ScreenMaskWindow.FadeOut(SettleMask);
        else if (masked)
            SettleMask();

        // A negative cache time keeps the window loaded, 0 destroys it now, and 5 destroys it
        // after about five seconds unless it is reopened.
        if (window.isOpened || window.dontDestroy || window.cacheTime < 0)
            return;
        if (window.cacheTime == 0)
        {
            Destroy(window);
            return;
        }
        window._cacheTimeCount = window.cacheTime;
        if (!cacheWindows.Contains(window))
            cacheWindows.Add(window);
    }

    public void CloseLayerWindows(UILayer layer) => CloseAll(window => window.uiLayer == layer);

    public void CloseWindowExpect(IReadOnlyList<string> expect) => CloseAll(window => !expect.Contains(window._url));

    public void CloseLayerWindowExpect(UILayer layer, IReadOnlyList<string> expect) =>
        CloseAll(window => window.uiLayer == layer && !expect.Contains(window._url));

    void CloseAll(Func<UIWindow, bool> which)
    {
        // Copied first, since closing can take windows out of the map during the walk.
        foreach (UIWindow window in map.Values.Where(which).ToArray())
            CloseWindow(window._url);
    }

    /// <summary>Closes and destroys every window, whatever its cache time.</summary>
    public void Clear()
    {
        cacheWindows.Clear();
        bool masked = maskTargets.Count > 0;
        maskTargets.Clear();
        foreach (UIWindow window in map.Values.ToArray())
        {
            Hide(window);
            Destroy(window);
        }
        if (masked)
            SettleMask();
    }

    void Destroy(UIWindow window)
    {
        map.Remove(window._url);
        window.Node.Destroy();
        loader.Unload(window._url);
    }

    // At most one window goes per frame; those behind it wait.
    protected override void OnFrame()
    {
        for (int i = 0; i < cacheWindows.Count; i++)
        {
            UIWindow window = cacheWindows[i];
            // A window destroyed further up ends the walk, so the counts behind it stand still for
            // that frame.
            if (window._cacheTimeCount > 0)
                window._cacheTimeCount -= Game.Current.Clock.Delta;
            if (window._cacheTimeCount > 0)
                continue;
            cacheWindows.RemoveAt(i);
            Destroy(window);
            return;
        }
    }

    /// <summary>
    /// Puts the mask where the windows want it: over all layers while the last masked window loads,
    /// right beneath it once it is open, and away when there is none. Not called for windows without it:
    /// others use the mask too.
    /// </summary>
    void SettleMask()
    {
        // Drops windows that are loaded but closed; an address missing from the map is still
        // loading and stays.
        maskTargets.RemoveAll(url => map.TryGetValue(url, out UIWindow? window) && !window.isOpened);
        if (maskTargets.Count == 0)
        {
            ScreenMaskWindow.SetParent(GetLayer(UILayer.Cursor));
            ScreenMaskWindow.Close();
        }
        else if (map.TryGetValue(maskTargets[^1], out UIWindow? window))
            ScreenMaskWindow.PutBeneath(window.Node, window.fadeIn);
        else
        {
            // Over the layers, but not over messages of the first scene, which the player must be able to answer.
            ScreenMaskWindow.Show();
            // The parent comes first, as the index counts among its children: 7 + 1 = 8 is the
            // place after the eight layers.
            ScreenMaskWindow.SetParent(_canvas.Node);
            ScreenMaskWindow.Self?.Node.Index = (int)UILayer.Cursor + 1;
        }
    }

    public Texture GetScreenShot(bool horizontal = true)
    {
        Game.Log.Info("GetScreenShot");
        // The reference lets the assignment below store the new picture in the field whose old one
        // was freed.
        ref Texture? shot = ref horizontal ? ref _rtH : ref _rtV;
        if (shot != null)
            Game.Host.Free(shot);
        Vector2 size = Game.Host.Screen;
        return shot = Game.Host.Capture((int)size.X, (int)size.Y);
    }
}
