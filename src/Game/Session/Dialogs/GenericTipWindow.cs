using System.Collections;
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>
/// The one message dialog of the game. It lies in the first scene, so it works before any window can be opened.
/// A callback runs after the dialog has gone. A new showing takes the dialog over, and with it the callbacks.
/// </summary>
public sealed class GenericTipWindow : Meditor
{
    public enum TitleType
    {
        Red,
        Blue,
    }

    public enum IconType
    {
        None,
        Wifi,
        Cart,
    }

    const float UprightScale = 0.7f;

    public Node view = null!;
    public Label title = null!;

    /// <summary>The text beside a picture, and the one without.</summary>
    public Label tip = null!, centerTip = null!;
    public Node blueTitle = null!, redTitle = null!;
    public Node oneBtn = null!, twoBtn = null!;
    public GameButton okBtn = null!, cancelBtn = null!, okBtnOneLayout = null!;
    public Label okBtnTxt = null!, cancelBtnTxt = null!, okBtnTxtOneLayout = null!;
    public Node cartIcon = null!, wifiIcon = null!;
    public ClipPlayer ani = null!;
    public Clip intro = null!, outro = null!;

    int showing;

    public static GenericTipWindow Instance => Live<GenericTipWindow>.Needed;

    public static bool IsShown => Live<GenericTipWindow>.One is { view.Active: true };

    protected override void OnCreated()
    {
        Live<GenericTipWindow>.One = this;
        view.Active = false;
    }

    /// <summary>There is one button unless cancelling has a callback.</summary>
    public static void Show(TitleType titleType, IconType iconType, string titleTxt, string tipTxt,
        string okBtnText, Action? okBtnCb, string cancelBtnText, Action? cancelBtnCb)
    {
        SdkService.TraceData("c_generic_popup", new() { ["title"] = titleTxt, ["body"] = tipTxt });
        Instance.Open(titleType, iconType, titleTxt, tipTxt, okBtnText, okBtnCb, cancelBtnText, cancelBtnCb);
    }

    public static void Show(string title, string tip, string btnName, Action? cb) =>
        Show(TitleType.Red, IconType.None, title, tip, btnName, cb, "", null);

    public static void Show(string title, string tipTxt, string okTxt, string cancelTxt, Action? cb, Action? cancelCb) =>
        Show(TitleType.Red, IconType.None, title, tipTxt, okTxt, cb, cancelTxt, cancelCb);

    public static void ShowConnectionLost(string btnName, Action? cb) => Show(TitleType.Red, IconType.Wifi,
        "CONNECTION LOST", "The internet connection was lost\nPlease try again", btnName, cb, "", null);

    /// <summary>Shows a message once the present one was answered, if there is one: for those who can't do without the answer.</summary>
    public static void ShowInTurn(Action show)
    {
        Instance.StartRoutine(Steps());

        IEnumerator Steps()
        {
            while (IsShown)
                yield return null;
            show();
        }
    }

    public static void Close(Action? cb = null) => Instance.Leave(cb);

    void Open(TitleType titleType, IconType iconType, string titleTxt, string tipTxt,
        string okBtnText, Action? okBtnCb, string cancelBtnText, Action? cancelBtnCb)
    {
        showing++;
        SetUsable(true);
        float scale = Game.Host.Screen.X > Game.Host.Screen.Y ? 1 : UprightScale;
        view.Scale = new(scale, scale, 1);

        blueTitle.Active = titleType == TitleType.Blue;
        redTitle.Active = titleType == TitleType.Red;
        cartIcon.Active = iconType == IconType.Cart;
        wifiIcon.Active = iconType == IconType.Wifi;
        centerTip.Node.Active = iconType == IconType.None;
        tip.Node.Active = iconType != IconType.None;

        title.Text = titleTxt;
        tip.Text = centerTip.Text = tipTxt;
        okBtnTxt.Text = okBtnTxtOneLayout.Text = okBtnText;
        cancelBtnTxt.Text = cancelBtnText;
        oneBtn.Active = cancelBtnCb == null;
        twoBtn.Active = cancelBtnCb != null;
        okBtn.pointClick = okBtnOneLayout.pointClick = _ => Answer(okBtnCb);
        cancelBtn.pointClick = _ => Answer(cancelBtnCb);

        view.Active = true;
        ani.Stop();
        ani.Play(intro);
        GameCenter.CommonAudio.PlayEffect(titleType == TitleType.Red ? "Generic_Alert" : "GenericPopUp");
    }

    void Answer(Action? cb)
    {
        SetUsable(false);
        Leave(cb);
    }

    void SetUsable(bool usable) => okBtn.enable = cancelBtn.enable = okBtnOneLayout.enable = usable;

    void Leave(Action? cb)
    {
        ani.Stop();
        ani.Play(outro);
        int leaving = showing;
        Utilities.DelayCall(this, outro.Length, () =>
        {
            // Another message may have come up meanwhile: it stays.
            if (leaving == showing)
            {
                ani.Stop();
                view.Active = false;
            }
            cb?.Invoke();
        });
    }
}
