namespace Beaconry.Core;

/// <summary>
/// A window that covers a change of screens. Its value inputs: 0 takes the progress from 0 to 1, 1 shows or hides
/// the back button, 2 is put there by the opener and runs when the button is pressed.
/// </summary>
public abstract class LoadingScreen : UIWindow
{
    /// <summary>Little of what lies behind it can be seen yet.</summary>
    public bool Covers { get; private set; }

    protected override void OnWindowOpen()
    {
        Covers = true;
        ValueInput[0] = (Action<float>)SetProgress;
        ValueInput[1] = (Action<bool>)ShowBackBtn;
        SetProgress(0);
    }

    protected override void OnWindowClose() => ValueInput.Clear();

    public abstract void SetProgress(float p);

    public virtual void ShowBackBtn(bool show) { }

    public virtual void OnBackClick(PointerData? data)
    {
        if (ValueInput.GetValueOrDefault(2) is Action back)
            back();
    }

    public override void Close(Action? complete = null)
    {
        if (!fadeOut)
        {
            CloseWindow();
            complete?.Invoke();
            return;
        }

        List<Graphic> graphics = Node.GetAllBelow<Graphic>();
        if (graphics.Count == 0)
        {
            Session.SdkService.LogError(" graphics is Null  or  graphics Length = 0");
            return;
        }
        float[] alphas = [.. graphics.Select(graphic => graphic.Alpha)];
        Tween.Run(1, share => SetAlphas(1 - (float)share)).Ease(Ease.Linear).For(this).OnDone(() =>
        {
            CloseWindow();
            SetAlphas(1);
            complete?.Invoke();
        });

        void SetAlphas(float share)
        {
            Covers = share > 0.3f;
            for (int i = 0; i < alphas.Length; i++)
                graphics[i].Alpha = alphas[i] * share;
        }
    }
}
