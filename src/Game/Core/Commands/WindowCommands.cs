/*
 * Commands that turn a key, a path name, an address or a window into the path that the UI manager
 * opens or closes. The plain and Mono variants share a static Run, which takes the address field
 * by reference and so can overwrite it. If no path results, an error is logged and nothing is
 * opened or closed.
 */
namespace Beaconry.Core;

/// <summary>Opens a window by a name in <see cref="GlobalDynamicValues"/>, a path name or an address, whichever comes first.</summary>
public sealed class OpenWindow : ICommand
{
    public string addressKey = "";
    public PathName pathName;
    public string address = "";
    public Action<UIWindow>? callback;

    public void Execute() => Run(addressKey, pathName, ref address, callback);

    internal static void Run(string addressKey, PathName pathName, ref string address, Action<UIWindow>? callback)
    {
        // The looked-up value replaces the command's own address and stays there after the call.
        if (addressKey != "")
            address = GlobalDynamicValues.Get<string>(addressKey);
        // A key rules out pathName even if its value is empty: that case ends in the error.
        // Without a key, pathName wins over address unless it is None.
        string path = addressKey == "" && pathName != PathName.None ? pathName.Address() : address;
        if (path == "")
            Session.SdkService.LogError("Call OpenWindow Failed.");
        else
            GameCenter.UIManager.OpenWindow(path, callback: callback);
    }
}

/// <inheritdoc cref="OpenWindow"/>
public sealed class OpenWindowMono : Meditor, ICommand
{
    public string addressKey = "";
    public string address = "";
    public PathName pathName;
    public Action<UIWindow>? callback;

    public void Execute() => OpenWindow.Run(addressKey, pathName, ref address, callback);
}

/// <summary>Closes a window, or what is open at an address.</summary>
public sealed class CloseWindow : ICommand
{
    public UIWindow? window;
    public string addressKey = "";
    public string address = "";

    public void Execute() => Run(window, addressKey, ref address);

    internal static void Run(UIWindow? window, string addressKey, ref string address)
    {
        // A given window takes precedence, so the key is then not looked up and address stays as
        // it was.
        if (window == null && addressKey != "")
            address = GlobalDynamicValues.Get<string>(addressKey);
        string path = window?._url ?? address;
        if (window == null && path == "")
            Session.SdkService.LogError("Call CloseWindow Failed.");
        else
            GameCenter.UIManager.CloseWindow(path);
    }
}

/// <inheritdoc cref="CloseWindow"/>
public sealed class CloseWindowMono : Meditor, ICommand
{
    public UIWindow? window;
    public string addressKey = "";
    public string address = "";

    public void Execute() => CloseWindow.Run(window, addressKey, ref address);
}

/// <summary>Closes windows, but none whose class is named.</summary>
public sealed class CloseAllWindow : ICommand
{
    public List<UIWindow> windows = [];
    /// <summary>
    /// Compared by exact class, so a window of a derived class is still closed. Null spares none.
    /// </summary>
    public List<Type>? excepts;

    public void Execute()
    {
        // Walks a copy, so the list may change while windows close.
        foreach (UIWindow window in windows.ToArray())
            if (excepts == null || !excepts.Contains(window.GetType()))
                GameCenter.UIManager.CloseWindow(window._url);
    }
}
