/*
 * Show sets the texts and stores two callbacks; a button runs its own, then hands CloseWindow to
 * the leaving motion, and closing forgets both callbacks and the published input.
 */
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>A question with two answers. Who opens it finds <see cref="Show"/> as its first value input.</summary>
public sealed class AnswerWindow : UIWindow
{
    public Label titleTxt = null!, contentTxt = null!, trueBtnTxt = null!, falseBtnTxt = null!;

    Action? trueCall, falseCall;

    protected override void OnWindowOpen() =>
        ValueInput[0] = new Action<string, string, string, string, Action?, Action?>(Show);

    protected override void OnWindowClose()
    {
        // Otherwise the closed window would keep the callers' objects reachable through their
        // callbacks.
        trueCall = falseCall = null;
        ValueInput.Clear();
    }

    public void Show(string title, string content, string trueBtnName, string falseBtnName, Action? trueCallback, Action? falseCallback)
    {
        (titleTxt.Text, contentTxt.Text, trueBtnTxt.Text, falseBtnTxt.Text) = (title, content, trueBtnName, falseBtnName);
        (trueCall, falseCall) = (trueCallback, falseCallback);
    }

    public void OnTrueBtn()
    {
        // Null is allowed: the button then only closes the window.
        trueCall?.Invoke();
        WindowMotion.Leave(Node, CloseWindow);
    }

    public void OnFalseBtn()
    {
        falseCall?.Invoke();
        WindowMotion.Leave(Node, CloseWindow);
    }
}
