/*
 * Shows a row of rewards at a world position: ShowItemToolTips switches on the prepared item of
 * each listed type, sets its amount and spaces the items evenly around X 0. The items are reused,
 * so each call hides them all before it picks the ones it needs. The delay field holds the step
 * that is pending, either the hide after a second or the switch-off after the closing clip.
 */
using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Lists rewards with their amounts beside whatever gives them, and goes after a second.</summary>
public sealed class RewardItemTooltips : Component
{
    const float ItemWidth = 100, Margin = 250;

    /// <summary>By type of reward.</summary>
    public Dictionary<int, TooltipsItem> tooltipsItemMap = [];

    /// <summary>With the clips "tooltips_show" and "tooltips_close".</summary>
    public ClipPlayer? toolTipsAnim;

    Routine? delay;

    public sealed class TooltipsItem
    {
        [Needed] public Node trans = null!;
        public Graphic? icon;
        [Needed] public TextRolling text = null!;
    }

    public readonly record struct TooltipsItemData(int type, int value);

    public bool isOpened { get; private set; }

    public void ShowItemToolTips(Vector3 position, IReadOnlyList<TooltipsItemData> datas)
    {
        isOpened = true;
        // A step still pending from the last showing would otherwise close this one early.
        delay?.Stop();
        Node.Active = true;
        toolTipsAnim?.Play("tooltips_show");
        Node.WorldPosition = position;
        // Three rewards give 2 * 100 + 250 = 450.
        Node.Size = Node.Size with { X = (datas.Count - 1) * ItemWidth + Margin };
        foreach (TooltipsItem item in tooltipsItemMap.Values)
            item.trans.Active = false;
        for (int i = 0; i < datas.Count; i++)
        {
            if (!tooltipsItemMap.TryGetValue(datas[i].type, out TooltipsItem? item))
                continue;
            item.trans.Active = true;
            item.text.SetTo(datas[i].value);
            // Three rewards stand at -100, 0 and 100. A type without an item leaves its place
            // empty.
            item.trans.AnchoredPosition = item.trans.AnchoredPosition with { X = i * ItemWidth - (datas.Count - 1) * ItemWidth * 0.5f };
        }
        delay = DelayCall(HideItemToolTips, 1);
    }

    public void HideItemToolTips()
    {
        isOpened = false;
        delay?.Stop();
        if (toolTipsAnim == null)
            return;
        toolTipsAnim.Play("tooltips_close");
        delay = DelayCall(() =>
        {
            delay = null;
            Node.Active = false;
        }, toolTipsAnim.Length("tooltips_close"));
    }

    public Routine DelayCall(Action callback, float time) => Utilities.DelayCall(this, time, callback);
}
