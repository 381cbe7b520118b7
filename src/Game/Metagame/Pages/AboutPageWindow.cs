/*
 * Fills the page with the account id and version when it opens, and wires its buttons for as long
 * as it stays open. OnWindowOpen reads the account once into a field, which OnCopy later puts on
 * the clipboard. The other handlers pass straight on to the window manager, the SDK service or the
 * host.
 */
using Beaconry.Lobby;
using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>Version, account and where to ask for help.</summary>
public sealed class AboutPageWindow : UIWindow
{
    const float UprightScale = 0.7f;

    [Needed] public GameButton btnClose = null!, btnCopy = null!, btnContact = null!, btnTerms = null!, btnPrivacy = null!;
    [Needed] public Label txtVersion = null!, txtPlayerId = null!;

    /// <summary>Shown for a while after the account was copied.</summary>
    [Needed] public Node copied = null!;
    public float copyShowTime = 2;
    public string privacyUrl = "", TermUrl = "";

    string account = "";

    protected override void OnWindowOpen()
    {
        // Without a current theme the page keeps its scale; a portrait theme sets width and height
        // to 0.7.
        if (Services.slotService.CurThemeTable is { } theme && LoadSlots.StartupOf(theme.ID).IsPortrait)
            Node.Scale = new(UprightScale, UprightScale, 1);
        btnClose.pointClick += OnClose;
        btnCopy.pointClick += OnCopy;
        btnContact.pointClick += OnContact;
        btnTerms.pointClick += OnTerms;
        btnPrivacy.pointClick += OnPrivacy;
        copied.Active = false;
        account = Services.sdkService.GetSessionLtid() ?? "";
        txtPlayerId.Text = $"UID: {account}";
        txtVersion.Text = $"Version {Game.Host.Version}";
    }

    /// <summary>
    /// Assigning null drops whatever handlers are attached, so opening the same window again does
    /// not stack a second set.
    /// </summary>
    protected override void OnWindowClose() =>
        btnClose.pointClick = btnCopy.pointClick = btnContact.pointClick = btnTerms.pointClick = btnPrivacy.pointClick = null;

    void OnClose(PointerData? press) => WindowMotion.Leave(Node, () => GameCenter.UIManager.CloseWindow(PathName.AboutPageWindow.Address()));
    void OnContact(PointerData? press) => Services.sdkService.ShowConversation();
    void OnTerms(PointerData? press) => Game.Host.Open(TermUrl);
    void OnPrivacy(PointerData? press) => Game.Host.Open(privacyUrl);

    void OnCopy(PointerData? press)
    {
        Game.Host.Clipboard = account;
        Show(true);
        Utilities.DelayCall(this, copyShowTime, () => Show(false));

        void Show(bool on)
        {
            copied.Active = on;
            // Disabled while the notice shows, so a second press cannot start an overlapping
            // timer.
            btnCopy.enable = !on;
        }
    }
}
