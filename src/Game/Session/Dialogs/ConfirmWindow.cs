/*
 * Both forms of Show go through Open, which brings the node up and picks the buttons, and then
 * they replace the click handlers of the buttons in use. A click runs its callback first and then
 * starts the leaving motion, which is given Close to switch the node off.
 */
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>A plain question in the first scene, with one or two buttons.</summary>
public sealed class ConfirmWindow : Meditor
{
    public Label titleTxt = null!, contentTxt = null!;
    public GameButton okBtn = null!, cancelBtn = null!, confirmBtn = null!;
    public Label okBtnTxt = null!, cancelBtnTxt = null!, confirmBtnTxt = null!;

    /// <summary>Null in a scene without.</summary>
    public static ConfirmWindow? Self => Live<ConfirmWindow>.One.IfAlive();

    protected override void OnCreated()
    {
        Live<ConfirmWindow>.One = this;
        Node.Scale = System.Numerics.Vector3.One;
        Close();
    }

    public void Show(string title, string content, string okTxt, string cancelTxt, Action? okCb, Action? cancelCb)
    {
        Open(two: true);
        (titleTxt.Text, contentTxt.Text, okBtnTxt.Text, cancelBtnTxt.Text) = (title, content, okTxt, cancelTxt);
        // Without a callback this button gets no handler, so a click neither calls anything nor
        // closes the dialog; the cancel button closes it even when its callback is null.
        okBtn.pointClick = okCb == null ? null : _ => CallAndClose(okCb);
        cancelBtn.pointClick = _ => CallAndClose(cancelCb);
    }

    /// <summary>An empty title or text keeps the one of the last time.</summary>
    public void Show(string title, string content, string btnName, Action? cb)
    {
        Open(two: false);
        if (title != "")
            titleTxt.Text = title;
        if (content != "")
            contentTxt.Text = content;
        // Unlike title and text, an empty name does not keep the last one but falls back to a
        // fixed word.
        confirmBtnTxt.Text = btnName == "" ? "CONFIRM" : btnName;
        confirmBtn.pointClick = _ => CallAndClose(cb);
    }

    public void Close() => Node.Active = false;

    void Open(bool two)
    {
        Node.Active = true;
        Node.ToFront();
        okBtn.SetActive(two);
        cancelBtn.SetActive(two);
        confirmBtn.SetActive(!two);
    }

    void CallAndClose(Action? call)
    {
        call?.Invoke();
        WindowMotion.Leave(Node, Close);
    }
}
