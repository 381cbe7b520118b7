using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>Says that this version is too old to go on.</summary>
public sealed class ForceUpdateWindow : Meditor
{
    public Node view = null!;
    public Label title = null!, tip = null!;
    public GameButton btn = null!;
    public Label btnTxt = null!;

    /// <summary>What the update brings; its line is hidden when there is nothing.</summary>
    public Label coinNum = null!;

    public static ForceUpdateWindow Instance => Live<ForceUpdateWindow>.Needed;

    protected override void OnCreated()
    {
        Live<ForceUpdateWindow>.One = this;
        view.Active = false;
    }

    public static void Show(string title, string tip, string btnTxt, ulong coins, Action cb)
    {
        ForceUpdateWindow window = Instance;
        (window.title.Text, window.tip.Text, window.btnTxt.Text) = (title, tip, btnTxt);
        window.coinNum.Text = Utilities.GetNumberStr(coins);
        window.coinNum.Node.Parent!.Active = coins > 0;
        window.btn.pointClick = _ => cb();
        window.view.Active = true;
    }

    public static void Close() => WindowMotion.Leave(Instance.view, () => Instance.view.Active = false);
}
