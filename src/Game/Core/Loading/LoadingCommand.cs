namespace Beaconry.Core;

/// <summary>
/// Leads from one screen to another behind a loading window: cover, loading window, download, target.
/// The owner follows through the callbacks and may break off at any time by setting <see cref="broken"/>;
/// it also cancels a running download and then releases, for a cancelled download calls nobody back.
/// </summary>
public sealed class LoadingCommand : ICommand
{
    public Action? loadingDownloaded;
    public Action<UIWindow>? loadingLoaded;
    public Action<long>? startDownload;
    public Action? downloadComplete;
    public Action<UIWindow>? loadComplete;
    public Action<string>? loadFailed;

    /// <summary>The loading window is gone. Like <see cref="loadingDownloaded"/> it outlives a release.</summary>
    public Action? fadeOutClosed;

    /// <summary>Empty for the common loading window.</summary>
    public string loadingWindowPath = "";
    public string targetWindowPath = "";

    public bool autoLoadLoading = true;
    public bool autoLoadTarget = true;
    public bool autoRelease = true;
    public bool broken;

    UIWindow? loadingBaseWindow, loadingWindow;

    // Answers to an earlier run may still come after the next one has begun.
    int run;

    static IUIManager windows => GameCenter.UIManager;

    public void Execute()
    {
        broken = false;
        LoadLoadingBase();
    }

    /// <summary>As <see cref="Execute"/>, but a sequence that is broken already stays so.</summary>
    public void LoadLoadingBase()
    {
        run++;
        Open(PathName.LoadingBaseWindow.Address(), window =>
        {
            loadingBaseWindow = window;
            LoadLoadingContent();
        });
    }

    void LoadLoadingContent()
    {
        if (loadingWindowPath == "")
            loadingWindowPath = PathName.LoadingWindow.Address();
        GameCenter.AssetManager.CheckAndDownload(loadingWindowPath, complete: Step(() =>
        {
            loadingDownloaded?.Invoke();
            if (autoLoadLoading)
                OpenLoadingWindow();
        }), failed: OnLoadFailed(run));
    }

    public void OpenLoadingWindow()
    {
        Action open = Step(() => Open(loadingWindowPath, window =>
        {
            CloseBase();
            loadingWindow = window;
            loadingLoaded?.Invoke(window);
            SetProgress(0);
            LoadTarget();
        }));
        if (loadingBaseWindow is LoadingBaseWindow cover)
            cover.WhenCovered(open);
        else
            open();
    }

    void LoadTarget()
    {
        GameCenter.AssetManager.CheckAndDownload(targetWindowPath,
            Step<long>(size => startDownload?.Invoke(size)),
            Step<float>(SetProgress),
            Step(() =>
            {
                SetProgress(1);
                downloadComplete?.Invoke();
                if (autoLoadTarget)
                    OpenTarget();
            }),
            Step<string>(message =>
            {
                SdkService.LogError(message);
                loadFailed?.Invoke(message);
            }));
    }

    void OpenTarget()
    {
        Open(targetWindowPath, window =>
        {
            loadComplete?.Invoke(window);
            if (autoRelease)
                Release();
        });
    }

    /// <summary>Ends the sequence and closes its windows.</summary>
    public void Release()
    {
        loadingLoaded = null;
        startDownload = null;
        downloadComplete = null;
        loadComplete = null;
        loadFailed = null;
        CloseBase();
        UIWindow? closing = loadingWindow;
        loadingWindow = null;
        closing?.Close(() =>
        {
            fadeOutClosed?.Invoke();
            fadeOutClosed = null;
        });
        Game.Current.Assets.ReleaseUnused();
    }

    void CloseBase()
    {
        if (loadingBaseWindow != null)
            windows.CloseWindow(loadingBaseWindow._url);
        loadingBaseWindow = null;
    }

    void SetProgress(float percent) => (loadingWindow?.ValueInput.GetValueOrDefault(0) as Action<float>)?.Invoke(percent);

    // A window that opens for a broken sequence is closed again, unless the present run waits for it too.
    void Open(string path, Action<UIWindow> opened)
    {
        int mine = run;
        windows.OpenWindow(path, callback: window =>
        {
            if (mine == run && !broken)
            {
                opened(window);
                return;
            }
            if (mine != run && (path == loadingWindowPath || path == targetWindowPath))
                return;
            windows.CloseWindow(path);
            if (mine == run)
                Release();
        }, failed: OnLoadFailed(mine));
    }

    Action<string> OnLoadFailed(int mine) => message =>
    {
        if (mine != run)
            return;
        if (broken)
        {
            loadingWindow?.fadeOut = false;
            Release();
            return;
        }
        SdkService.LogError(message);
        loadFailed?.Invoke(message);
    };

    Action Step(Action step)
    {
        Action<bool> guarded = Step<bool>(_ => step());
        return () => guarded(true);
    }

    Action<T> Step<T>(Action<T> step)
    {
        int mine = run;
        return value =>
        {
            if (mine != run)
                return;
            if (broken)
                Release();
            else
                step(value);
        };
    }
}
