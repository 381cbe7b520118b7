/*
 * Registers itself as the live GameCenter when created and then serves as the static way to the
 * managers. Each static property reads the instance's field anew through self, so replacing a
 * field takes effect at the next read. The fields are not filled here and must be set before use.
 */
namespace Beaconry.Core;

/// <summary>The root of the scene. Gives everyone the managers that the first scene holds.</summary>
public sealed class GameCenter : Component
{
    public IAssetManager assetManager = null!;
    public IAudioManager audioManager = null!;
    public IUIManager uiManager = null!;
    public UIPopupMrg uiPopupMgr = null!;
    public CommonAudioCtrl commonAudio = null!;
    public DialogStringSettings dialogStringSettings = null!;
    public Session.UIPaymentController? uiPaymentCtrl;
    public Session.UIAccountController? uiAccountCtrl;

    public static GameCenter self => Live<GameCenter>.Needed;

    public static IAssetManager AssetManager => self.assetManager;
    public static IAudioManager AudioManager => self.audioManager;
    public static IUIManager UIManager => self.uiManager;
    public static UIPopupMrg PopupMgr => self.uiPopupMgr;
    public static CommonAudioCtrl CommonAudio => self.commonAudio;
    public static DialogStringSettings DialogStringSettings => self.dialogStringSettings;
    /// <summary>
    /// This controller and the next are optional, so callers must be ready for null.
    /// </summary>
    public static Session.UIPaymentController? UIPaymentCtrl => self.uiPaymentCtrl.IfAlive();
    public static Session.UIAccountController? UIAccountCtrl => self.uiAccountCtrl.IfAlive();

    /// <summary>
    /// Must run before the static properties are used, since they all go through self.
    /// </summary>
    protected override void OnCreated() => Live<GameCenter>.One = this;
}
