namespace Beaconry.Core;

/// <summary>Opens and closes windows by address. There is one instance of each address.</summary>
public interface IUIManager
{
    Canvas canvas { get; set; }

    /// <summary>Where the canvas keeps its reference size and match.</summary>
    Canvas canvasScaler { get; }

    Node GetLayer(UILayer layer);

    /// <summary>Loads a window without opening it. Its creation hooks run, its open hooks do not.</summary>
    void LoadWindow(string url);

    /// <summary>
    /// Opens a window, which gets <paramref name="args"/>. The callback runs within the call when the window
    /// is loaded, also when it is open already. With <paramref name="showMask"/> nothing below it takes input.
    /// </summary>
    void OpenWindow(string url, bool showMask = false, Action<UIWindow>? callback = null,
        Action<string>? failed = null, params object?[] args);

    bool IsWindowOpened(string url);

    void CloseWindow(string url);

    void CloseLayerWindows(UILayer layer);

    void CloseWindowExpect(IReadOnlyList<string> expect);

    void CloseLayerWindowExpect(UILayer layer, IReadOnlyList<string> expect);

    UIWindow? GetOpenedWindow(string url);

    /// <summary>The screen as it was last drawn. Each orientation has one picture, which ends with the next call.</summary>
    Texture GetScreenShot(bool horizontal = true);
}
