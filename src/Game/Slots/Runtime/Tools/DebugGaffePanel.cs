/*
 * Shows one entry for each prepared queue of the current theme and passes the chosen one to the
 * debug service. ChangeTheme finds the theme's settings and ListQueues builds the entries, each a
 * DebugGaffeScrollItem that sends its own queue when clicked. The outcome comes back as an event,
 * not as a return value, and Finish closes the window if it succeeded. The listeners last from
 * opening to closing.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>Lists the forced outcomes that are prepared for the machine at hand. Choosing one forces the next spins.</summary>
public sealed class DebugGaffePanel : UIWindow
{
    /// <summary>Inactive; each entry is a copy of it.</summary>
    public Node scrollItemTemplate = null!;
    public Node? scrollContent;
    public Label btnClearText = null!;
    public Node? uiView;
    public DebugGaffeAssetSet? debugGaffeAssetSet;

    readonly Subscriptions heard = new();
    GaffeSetting? setting;
    int curThemeID;

    protected override void OnWindowOpen()
    {
        heard.App(EventName.ENTER_THEME_RESPONSE_SUCCEED, OnEnterThemeSucceed);
        heard.App(EventName.DEBUG_COMMANDSET, OnCommandSet);
        heard.App(EventName.DEBUG_SETS, OnSets);
        // Called directly as well, since the machine may have been entered before the window began
        // to listen.
        ChangeTheme();
    }

    protected override void OnWindowClose() => heard.End();

    public void ClearThemeStatus() => Services.debugService.ClearThemeStatus();

    /// <summary>Forces the last spin once more.</summary>
    public void OnSetLastStep() => Services.debugService.ExecuteGaffeDebug(DebugEnter._lastgaffe);
    public void OnClickClose() => CloseWindow();
    public void OnCloseDebug() => CloseWindow();

    void OnEnterThemeSucceed()
    {
        Game.Log.Info("DebugGaffePanel OnEnterThemeSucceed");
        ChangeTheme();
    }

    void ChangeTheme()
    {
        int theme = Services.debugService.themeID;
        // Opening and the enter event both lead here: if both report theme 7, the second call
        // returns without building the list again.
        if (theme == 0 || theme == curThemeID)
            return;
        curThemeID = theme;
        if (debugGaffeAssetSet?.list.Find(asset => asset.themeID == theme) is not { } prepared)
            return;
        setting = prepared.gaffeList;
        btnClearText.Text = $"ClearThemeStatus: {theme}";
        ListQueues();
    }

    void ListQueues()
    {
        if (scrollContent == null)
        {
            Game.Log.Error("scrollContent null");
            return;
        }
        // Without this, entries of the former theme would stay among the new ones.
        scrollContent.DestroyChildren();
        foreach (GaffeQueue queue in setting!.gaffe)
        {
            Node item = scrollItemTemplate.Clone(scrollContent);
            // The copy is still inactive like its template, so its label is filled before it
            // shows.
            item.Get<DebugGaffeScrollItem>()!.gaffeQueue = queue;
            item.Active = true;
        }
    }

    void OnCommandSet(bool succeeded) => Finish(succeeded, succeeded ? "ThemeStatus清除成功" : "ThemeStatus清除失败");
    void OnSets(bool succeeded) => Finish(succeeded, succeeded ? "GaffeStop设置成功" : "GaffeStop设置失败");

    /// <summary>
    /// After a failure the window stays open, so another entry can be tried.
    /// </summary>
    void Finish(bool succeeded, string line)
    {
        Game.Log.Info(line);
        if (succeeded)
            CloseWindow();
    }
}

/// <summary>One forced outcome in the list.</summary>
public sealed class DebugGaffeScrollItem : Component
{
    public Label itemText = null!;

    GaffeQueue? queue;

    internal GaffeQueue? gaffeQueue
    {
        get => queue;
        // The label follows the queue; a null queue or a null name gives an empty text.
        set
        {
            queue = value;
            itemText.Text = value?.name ?? "";
        }
    }

    public void OnClick()
    {
        // An entry without a queue only logs the click, and nothing reaches the debug service.
        if (queue == null)
        {
            Game.Log.Info("onClick error,gaffeQueue null");
            return;
        }
        Game.Log.Info($"onClick name={queue.name}");
        Services.debugService.ExecuteGaffeDebug(queue);
    }
}
